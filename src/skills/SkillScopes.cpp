#include "skills/SkillScopes.h"

#include "battle/BattleField.h"
#include "config/Table.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "model/GameBattler.h"

#include <algorithm>
#include <cstdlib>

template <class Type>
static void ReadType(std::string_view& cell, Type& type)
{
    std::string_view rest = cell;
    if (ReadCell(NextWord(rest), type))
        cell = rest;
}

bool ReadCell(std::string_view cell, CastingScope& value)
{
    ReadType(cell, value.type);
    const std::string_view reach = NextWord(cell), width = NextWord(cell);
    const std::size_t dash = reach.find('-');
    return ReadCell(reach.substr(0, dash), value.minDistance) &&
           ReadCell(dash == reach.npos ? reach : reach.substr(dash + 1), value.maxDistance) &&
           value.minDistance <= value.maxDistance && (width.empty() || ReadCell(width, value.lineWeight)) &&
           NextWord(cell).empty();
}

bool ReadCell(std::string_view cell, TargetScope& value)
{
    ReadType(cell, value.type);
    for (int* number : {&value.value1, &value.value2, &value.value3})
        if (const std::string_view word = NextWord(cell); !word.empty() && !ReadCell(word, *number))
            return false;
    return NextWord(cell).empty();
}

using Cells = std::vector<GridPos>;

// The cells around a centre, row by row, whose distances along x and y pass a test.
template <class Test>
static Cells Around(GridPos centre, int width, int height, Test test)
{
    Cells cells;
    for (int y = -height; y <= height; y++)
        for (int x = -width; x <= width; x++)
            if (test(std::abs(x), std::abs(y)))
                cells.push_back({centre.x + x, centre.y + y});
    return cells;
}

// Casting

int SkillData::GetMaxCastingDistance(const GameBattler* battler) const
{
    int distance = castingScope.maxDistance;
    if (battler && isAttack)
        battler->EachSkill([&](const GameSkillPtr& skill)
                           { distance += skill->skillData->changeMaxDistance; });
    return distance;
}

Cells SkillData::GetCastingScope(GridPos battlerPos, const GameBattler* battler) const
{
    const int least = castingScope.minDistance, most = GetMaxCastingDistance(battler);
    const auto within = [=](int distance)
    {
        return distance >= least && distance <= most;
    };
    switch (castingScope.type)
    {
    case CastingScopeType::Distance:
        return Around(battlerPos, most, most, [=](int x, int y) { return within(x + y); });
    case CastingScopeType::AllDirections:
        return Around(battlerPos, most, most, [=](int x, int y) { return within(x) || within(y); });
    case CastingScopeType::StraightLine:
        break;
    }

    const auto [x, y] = battlerPos;
    Cells cells;
    for (int distance = least; distance <= most; distance++)
        if (distance == 0)
            cells.push_back(battlerPos);
        else
            for (int side = -castingScope.lineWeight; side <= castingScope.lineWeight; side++)
                cells.insert(cells.end(), {{x + distance, y + side},
                                           {x - distance, y + side},
                                           {x + side, y + distance},
                                           {x + side, y - distance}});
    return cells;
}

// Targets

// 岩刚 reaches farther while he bathes in blood.
static int BloodReach(const SkillData& skill, const GameBattler* caster)
{
    return skill.index == SkillIndex::普攻岩刚 && caster && caster->GetState(StateIndex::浴血);
}

bool SkillData::IsScopeSkill() const
{
    return targetScope.value1 != 0 || targetScope.type != TargetScopeType::Distance;
}

int SkillData::GetMaxEffectDistance(const GameBattler* battler) const
{
    int distance = GetMaxCastingDistance(battler);
    if (castingScope.type == CastingScopeType::AllDirections)
        distance *= 2; // aslant each cell is two steps away
    switch (targetScope.type)
    {
    case TargetScopeType::StraightLine:
        return distance + targetScope.value3 + BloodReach(*this, battler);
    case TargetScopeType::Rectangle:
        return distance + targetScope.value1 + targetScope.value2;
    case TargetScopeType::Distance:
        return distance + targetScope.value1;
    case TargetScopeType::Cross:
        break;
    }
    return distance;
}

bool SkillData::CanAimAt(GridPos targetPos, const GameBattler* caster) const
{
    const BattleField* field = BattleField::Current();
    if (!field || targetSquareType == TargetSquareType::Defualt)
        return true;
    if (targetSquareType == TargetSquareType::Space)
        return field->PosCanMoveOn(targetPos);
    const GameBattler* aimed = field->GetBattler(targetPos);
    return aimed && (!caster || caster->CheckCanEffectBattler(targetType, *aimed));
}

Cells SkillData::GetTargetScope(const GameBattler* caster, GridPos battlerPos, GridPos targetPos,
                                bool targetSquareFlag) const
{
    if (targetSquareFlag && !CanAimAt(targetPos, caster))
        return {};
    const auto& [type, value1, value2, value3] = targetScope;
    switch (type)
    {
    case TargetScopeType::Distance:
        return Around(targetPos, value1, value1, [&](int x, int y) { return x + y <= value1; });
    case TargetScopeType::Rectangle:
        return Around(targetPos, value1, value2, [](int, int) { return true; });
    case TargetScopeType::StraightLine:
        return GetLine(caster, battlerPos, targetPos);
    case TargetScopeType::Cross:
        break;
    }
    return {};
}

Cells SkillData::GetLine(const GameBattler* caster, GridPos battlerPos, GridPos targetPos) const
{
    const int right = targetPos.x - battlerPos.x, up = targetPos.y - battlerPos.y;
    if (right == 0 && up == 0)
        return {};
    const bool along = right != 0; // the x axis
    const int forward = (along ? right : up) > 0 ? 1 : -1;

    const int nearest = targetScope.value1 > 0 ? targetScope.value1 : castingScope.minDistance;
    int farthest = GetMaxCastingDistance();
    if (targetScope.value2 < 0)
        farthest = std::max(std::abs(right), std::abs(up));
    else if (targetScope.value2 > 0)
        farthest = targetScope.value2 + BloodReach(*this, caster);

    Cells cells;
    for (int distance = nearest; distance <= farthest; distance++)
        for (int side = -targetScope.value3; side <= targetScope.value3; side++)
            cells.push_back(along ? GridPos{battlerPos.x + forward * distance, battlerPos.y + side}
                                  : GridPos{battlerPos.x + side, battlerPos.y + forward * distance});
    return cells;
}
