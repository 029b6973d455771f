#pragma once

#include "Geometry.h"
#include "config/Names.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

struct EnemyData;
class GameEnemy;

// A line-up that a battle event fields, one entry for each enemy. The events on the map keep its
// place among those of their type (the sub type), in saves too.
struct EnemyGroup
{
    std::vector<EnemyIndex> indexList;
    // Whose figures they have, in the same order; the others have their kind's.
    std::vector<std::string> looks;

    // All line-ups of a type, by sub type. Empty for types that nobody fights.
    static std::span<const EnemyGroup> GetEnemyGroups(GameEventType eventType);
    // The nearest line-up there is; one without enemies if there is none.
    static const EnemyGroup& GetEnemyGroup(GameEventType eventType, int subType);
    static int GetRandomSubType(GameEventType eventType);

    // The first of the highest grade; nullptr without enemies.
    const EnemyData* LeaderEnemy() const;
    // Fresh enemies for a battle, in order.
    std::vector<std::unique_ptr<GameEnemy>> GetEnemyList() const;
    // The leader's name, with its rank above it.
    std::string GetEnemyGroupGradeName(float gradeFontSize) const;

    static stage::Color GetEnemyColor(EnemyGrade grade);
};
