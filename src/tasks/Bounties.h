#pragma once

#include "tasks/GameTask.h"

// What the notices on the boards ask for, as bounties.tsv and bounty_orders.tsv have it.
class Bounties
{
public:
    // In GameTaskIndex a city's bounties follow each other in this order, from "永安城_普通敌人" on.
    enum class Kind
    {
        Minions,
        Elites,
        Leader,
        Equipment,
        Materials1,
        Materials2,
        Materials3,
        Materials4
    };
    // Nothing for a place without a board.
    static std::optional<GameTaskIndex> IndexOf(CityIndex city, Kind kind);
    // Nothing for a task that no board hands out.
    static std::optional<Kind> KindOf(GameTaskIndex taskIndex);

    // Writes the texts of a bounty or a treasure map. A new bounty draws what it wants and what it pays; one
    // from a save keeps both.
    static void FillIn(GameTask& task);
};
