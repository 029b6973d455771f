#pragma once

#include "Component.h"
#include "foundation/Action.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class GameCharacter;
class PuppetStage;

namespace stage
{
class Box;
}

// Where the stories of a place, or of the road, are acted while no picture hangs before it. Nobody speaks or
// is spoken to who isn't there: whoever has a line in the queue stands on it, where the script has put them,
// or else the party on the left and all others on the right. Night falls behind it, the people and signs of
// the place make room meanwhile, and it is cleared when the story is over.
class PlaceStage : public stage::Component
{
public:
    // What shows the people and signs of the place; it outlasts this.
    explicit PlaceStage(stage::Box& bystanders_) : bystanders(bystanders_) {}

    // Then what the party says to itself doesn't open it: it has to meet somebody, or a script to put the
    // first puppet there.
    bool ignoresRemarks = false;
    // Something stirs in the place itself that wants to be seen: between two lines it shuts for that.
    bool givesWay = false;
    // Who is there as well when the party begins to speak: a row of dresses.tsv, or "".
    std::function<std::string()> awaits;
    // Lets the place step back, from 0 to 1, also while the party turns to somebody in the street.
    Action<float> darken;
    // How thick a veil of night lies over the place meanwhile.
    float veil = 1;
    // How bright the lamp burns. What is black in the place, as the heart of the abyss, turns grey in much
    // light.
    float lamp = 0.56f;
    // More seen than not.
    bool IsOpen() const { return play > 0.5f; }

private:
    void OnMade() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void BringOn(const std::vector<const GameCharacter*>& speakers);
    std::optional<float> FreePlace(float ownSide) const;

    stage::Box& bystanders;
    PuppetStage* puppets = nullptr;
    float play = 0, dusk = 0; // from 0 to 1
    bool pictureHung = false;
};
