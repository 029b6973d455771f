#pragma once

#include "foundation/Listeners.h"
#include "world/events/MapFixedEvent.h"

// A crop, which is gathered in passing and grows back on its tile. While it grows, its state is the time of
// the harvest.
class MapRefreshEvent : public MapFixedEvent
{
public:
    // How long each takes to grow back, by tile.
    static inline std::map<std::string, int> mapEventRefreshDatas;

    using MapFixedEvent::MapFixedEvent;

    void OnMapStarted() override;
    bool isPassable() const override { return true; }
    bool Stops() const override { return false; }
    EventLook Look() const override;
    // Gathers the crop at once, without a story, so that the party can walk on.
    void EventTigger(Action<int> action) override;

private:
    static constexpr int interval = 1500; // steps

    // Lets it ripen if its time has come.
    void RefreshEvent() const;

    Listeners<int>::Listening timeChangeAction;
};
