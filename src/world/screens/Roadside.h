#pragma once

#include "Component.h"
#include "Picture.h"
#include "world/events/Nearby.h"

#include <future>

namespace stage
{
class PictureBox;
}

// The land as whoever stands on it sees it: a stretch of road, or the deck of the boat, in the light of the
// hour, with what stands about there on the map. It hangs before the map while people talk.
class Roadside : public stage::Component
{
public:
    // From 0 to 1. As it comes up it takes the place and the hour from the party.
    void Show(float share);
    // Gets the view from where the party is now ready, unless one shows, so that no talk waits for it.
    void ReadAhead();

private:
    void OnMade() override;
    void ComeUp();
    void Place(stage::PictureBox& box, const Nearby::Thing& thing) const;

    stage::PictureBox *view = nullptr, *near = nullptr, *beyond = nullptr;
    std::string nameAhead; // of the view from where the party is
    std::shared_future<stage::PicturePtr> ahead;
    std::vector<Nearby::Thing> things;
    stage::Color byTheRoad; // the light there
    bool isAfloat = false;
};
