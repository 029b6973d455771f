#pragma once

#include "foundation/GridPos.h"

#include <functional>
#include <memory>

class ActionSearch;
class BattleCrtl;
class GameActor;
class GameItem;
struct OptimalAction;

namespace stage
{
class Driver;
}

// Leads the party like a player who looks at every foe's panel, with the commands that a player has.
class Captain
{
public:
    // The item that a fighter takes in place of acting; nullptr if none. With hasTime the fighter has no
    // crowd to strike now, so talismans are worth the turn as well as medicine.
    using Treatment = std::function<std::shared_ptr<GameItem>(const GameActor& fighter, bool hasTime)>;

    Captain(stage::Driver& driver_, Treatment treats_) : driver(driver_), treats(std::move(treats_)) {}

    // Both are for a battle that takes commands.

    // Has the next companion act, or ends the turn when all have.
    void Lead(BattleCrtl& battle) const;
    // Treats the next companion who needs it, or leaves the rest of the round to the computer. Only
    // companions who reach no foe count as having time; they walk towards the foes first.
    void Support(BattleCrtl& battle) const;

private:
    bool PasteOnTheWay(BattleCrtl& battle, GameActor& fighter, const std::shared_ptr<GameItem>& item) const;
    ActionSearch LookAround(BattleCrtl& battle, GameActor& fighter) const;
    void Take(BattleCrtl& battle, const std::shared_ptr<GameItem>& item) const;
    void Act(BattleCrtl& battle, const OptimalAction& action) const;
    void WalkTo(BattleCrtl& battle, GridPos cell) const;

    stage::Driver& driver;
    const Treatment treats;
};
