#pragma once

#include "Routine.h"
#include "battle/OptimalAction.h"

#include <map>

class BattleField;

// Searches one unit's turn for the computer player: finds for each skill where to stand and where to aim for
// the greatest effect. The field must not change while it runs.
class ActionSearch
{
public:
    // `cells` are those that the unit can move to, its own among them.
    ActionSearch(const BattleField& field_, GameBattler& battler_, const std::vector<GridPos>& cells);

    // Fills `optimalActionList`. It waits for the next fixed step at first and after every 150 aims that
    // hit somebody.
    stage::Routine Run();
    // Where to go when there is nothing to do: as far towards the nearest opponent as the unit gets.
    GridPos Approach() const;

    // The best action of each skill that reaches anybody.
    std::vector<OptimalAction> optimalActionList;

private:
    // A cell to stand on, and its distances from the opponents.
    struct Stand
    {
        GridPos pos;
        int minDistance;
        int totalDistance;
    };
    void SortStands();
    int Crowd(GridPos pos) const;

    stage::Routine Search(GameSkillPtr skill);
    std::vector<GameBattler*> TargetsOf(const GameSkill& skill, GridPos from, GridPos aimed) const;
    bool IsBetter(const OptimalAction& action, const OptimalAction& best);
    float DamageShare(const OptimalAction& action);

    const BattleField& field;
    GameBattler& battler;
    const GameBattler* mocker = nullptr;
    std::vector<Stand> stands; // the best first
    int count = 0;             // aims that hit somebody
    // How much of each target's life the skill in question would take.
    std::map<const GameBattler*, float> damageShares;
};
