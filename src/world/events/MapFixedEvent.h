#pragma once

#include "world/events/FixedEvent.h"

#include <map>
#include <string>

// A chest, a foe or a vortex that has its place on the world map. It bars the way until it is dealt with, and
// then is gone for good.
class MapFixedEvent : public FixedEvent
{
public:
    // What has happened to each, by tile: 0 nothing, 1 it is dealt with, 2 the beaten foe has died.
    static inline std::map<std::string, int> mapEventDatas;

    MapFixedEvent(GridPos pos_, MapFixedEventType eventType_) : FixedEvent(pos_), eventType(eventType_) {}

    const MapFixedEventType eventType;
    // A foe's line-up and battle map; by chance if below 0.
    int subType = 0, battleSceneIndex = -1;

    int PosValue() const;
    // Its picture stays as it is until ReloadEvent.
    void SetPosValue(int newValue) const;

    void OnMapStarted() override;
    bool isActive() const override { return PosValue() == 0; }
    bool isPassable() const override { return false; }
    EventLook Look() const override;
    bool IsTalkedOf() const override { return Look().manner == EventLook::Manner::Whirls; }

private:
    bool IsChest() const;
    bool IsFoe() const;

    Script Play() override;
    Script OpenChest();
    Script FightFoe();
    Script FaceVortex();
};
