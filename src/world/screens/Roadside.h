#pragma once

#include "Component.h"
#include "Picture.h"
#include "world/events/Nearby.h"

#include <future>

namespace stage
{
class PictureBox;
}

// The backdrop for talks on the road: a stretch of the road, or the deck of the boat, in the light of the
// hour, with what stands nearby on the map. It covers the map while people talk.
class Roadside : public stage::Component
{
public:
    // `share` is its opacity, 0 to 1. When it begins to show, it takes the place and the hour from the
    // party.
    void Show(float share);
    // Reads the view for the party's tile in the background, so that talks needn't wait. Does nothing
    // while a view shows.
    void ReadAhead();

private:
    void OnMade() override;
    void ComeUp();
    void Place(stage::PictureBox& box, const Nearby::Thing& thing) const;

    stage::PictureBox *view = nullptr, *near = nullptr, *beyond = nullptr;
    std::string nameAhead; // of the view from where the party is
    std::shared_future<stage::PicturePtr> ahead;
    std::vector<Nearby::Thing> things;
    stage::Color byTheRoad; // the tint of things beside the road
    bool isAfloat = false;
};
