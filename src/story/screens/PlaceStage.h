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

// The stage on which the stories of a place, or of the road, are acted while no picture hangs before it.
// Everybody with a line in the queue stands on it: where the script has put them, or else the party on the
// left and others on the right. While it is open, the place behind it steps back and its people and signs are
// hidden. It is cleared when the story is over.
class PlaceStage : public stage::Component
{
public:
    // The box with the people and signs of the place, which is hidden while the stage is open. It must
    // outlive this component.
    explicit PlaceStage(stage::Box& bystanders_) : bystanders(bystanders_) {}

    // True: the stage doesn't open for what the party says to itself, only if somebody else speaks or a
    // script puts a puppet there.
    bool ignoresRemarks = false;
    // True: the stage closes between two lines, so that the player sees what moves in the place itself.
    bool givesWay = false;
    // Names a figure that stands on the stage from the first line on, even without a line: a row of
    // dresses.tsv, or "" for none.
    std::function<std::string()> silentFigure;
    // Called in each frame with how far the place steps back, from 0 to 1. It does so also while the party
    // chooses what to do with somebody in the street.
    Action<float> darken;
    // The opacity of the night that lies over the place while the stage is open.
    float veil = 1;
    // How bright the lamp burns. What is black in the place, as the heart of the abyss, turns grey in much
    // light.
    float lamp = 0.56f;
    // True once the fade is over, so that nothing of the place can be seen.
    bool IsOpen() const { return play == 1; }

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
