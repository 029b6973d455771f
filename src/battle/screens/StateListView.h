#pragma once

#include "foundation/views/View.h"

class GameBattler;
class GameState;

// A state's seal, with its stacks and the rounds that it has left. Its tooltip follows what it shows.
class StateIcon : public stage::Component
{
public:
    void ShowState(const std::shared_ptr<const GameState>& state);
    // For a small place: without the rounds, and with only the last letter of its name, or 盾 for a shield.
    void ShowBriefly(const std::shared_ptr<const GameState>& state);

private:
    void OnMade() override;
    void Bear(const std::shared_ptr<const GameState>& state);
    void Explain();

    std::weak_ptr<const GameState> gameState;
    bool isExplained = false; // its tooltip is open
};

// A unit's states and then its auras, as seals in a row or a grid. Those without an icon are left out.
class StateListView : public stage::Component
{
public:
    void ShowBattlerStates(const GameBattler& battler);
    // For the little room over a unit: brief seals of the first few that will pass or can be broken.
    // Returns how many.
    int ShowPassingStates(const GameBattler& battler);

private:
    void OnMade() override;

    CellList<StateIcon> iconList;
};
