#pragma once

#include "Component.h"

class GameCharacter;
class PuppetStage;

namespace stage
{
class Box;
}

// Where a place's stories are acted while no picture hangs before it. Whoever speaks steps onto it, unless
// the script has put them there: the party on the left, all others on the right. The people of the place make
// room meanwhile, and it is cleared when the story is over.
class PlaceStage : public stage::Component
{
public:
    // What shows the people of the place; it outlasts this.
    explicit PlaceStage(stage::Box& bystanders_) : bystanders(bystanders_) {}

    // Then words alone don't open it: a script has to put the first puppet there.
    bool waitsForPuppets = false;

private:
    void OnMade() override;
    void OnFrame() override;
    void BringOn(const GameCharacter& speaker);

    stage::Box& bystanders;
    PuppetStage* puppets = nullptr;
};
