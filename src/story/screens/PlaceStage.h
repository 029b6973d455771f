#pragma once

#include "Component.h"
#include "foundation/Action.h"

class GameCharacter;
class PuppetStage;

namespace stage
{
class Box;
}

// Where the stories of a place, or of the road, are acted while no picture hangs before it. Whoever speaks
// steps onto it, unless the script has put them there: the party on the left, all others on the right. Night
// falls behind it, the people and signs of the place make room meanwhile, and it is cleared when the story is
// over.
class PlaceStage : public stage::Component
{
public:
    // What shows the people and signs of the place; it outlasts this.
    explicit PlaceStage(stage::Box& bystanders_) : bystanders(bystanders_) {}

    // Then words alone don't open it: a script has to put the first puppet there.
    bool waitsForPuppets = false;
    // Then it shows only while somebody speaks or acts, so that the party is seen as it walks on.
    bool opensForWalks = false;
    // Lets the place step back, from 0 to 1, also while the party turns to somebody in the street.
    Action<float> darken;
    // How thick a veil of night lies over the place meanwhile.
    float veil = 1;
    // More seen than not.
    bool IsOpen() const { return play > 0.5f; }

private:
    void OnMade() override;
    void OnFrame() override;
    void BringOn(const GameCharacter& speaker);

    stage::Box& bystanders;
    PuppetStage* puppets = nullptr;
    float play = 0, dusk = 0; // from 0 to 1
};
