#pragma once

#include "Geometry.h"
#include "config/Names.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

struct EnemyData;
class GameEnemy;

// A line-up that a battle event fields, one entry for each enemy. Events on the map, and so saves, refer to
// a line-up by its position among those of its type (the sub type).
struct EnemyGroup
{
    std::vector<EnemyIndex> indexList;
    // The figures of the enemies, in the same order. Enemies beyond the end of this list look like their
    // kind.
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
