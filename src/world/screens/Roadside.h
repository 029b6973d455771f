#pragma once

#include "Component.h"

namespace stage
{
class PictureBox;
}

// The land as whoever stands on it sees it: a stretch of road, or the deck of the boat, in the light of the
// hour. It hangs before the map while people talk there.
class Roadside : public stage::Component
{
public:
    // From 0 to 1. As it comes up it takes the place and the hour from the party.
    void Show(float share);

private:
    void OnMade() override;
    void ComeUp();

    stage::PictureBox* view = nullptr;
};
