#include "ui/characters/SkillScopeSquareManager.h"

#include "Box.h"
#include "Painter.h"
#include "skills/GameSkill.h"

using namespace stage;

void SkillScopeSquareManager::ShowSkillCastScope(const GameSkill& skill)
{
    squares.fill({});
    Fill(skill.skillData->GetCastingScope(centerPos, nullptr), castScopeColor);
    Mark(centerPos, casterColor);
}

void SkillScopeSquareManager::ShowSkillTargetScope(const GameSkill& skill)
{
    squares.fill({});
    GridPos aimed = centerPos;
    if (skill.skillData->targetScope.type == TargetScopeType::StraightLine)
    {
        for (const GridPos cell : skill.skillData->GetCastingScope(centerPos, nullptr))
            if (cell.x > aimed.x)
                aimed = cell;
        Mark(centerPos, casterColor);
    }
    Fill(skill.skillData->GetTargetScope(nullptr, centerPos, aimed, false), targetScopeColor);
    Mark(aimed, targetPosColor);
}

SkillScopeSquareManager::SkillScopeSquare* SkillScopeSquareManager::SquareAt(GridPos pos)
{
    const bool inside = pos.x >= 0 && pos.x < columnCount && pos.y >= 0 && pos.y < columnCount;
    return inside ? &squares[static_cast<std::size_t>(pos.x + columnCount * pos.y)] : nullptr;
}

void SkillScopeSquareManager::Fill(const std::vector<GridPos>& cells, Color color)
{
    for (const GridPos cell : cells)
        if (SkillScopeSquare* square = SquareAt(cell))
            square->fill = color;
}

void SkillScopeSquareManager::Mark(GridPos pos, Color color)
{
    if (SkillScopeSquare* square = SquareAt(pos))
        square->marker = color;
}

void SkillScopeSquareManager::Draw(Painter& painter, const Affine& place)
{
    constexpr float gap = 2;
    // On the dark of the tooltip the empty squares only glimmer.
    constexpr Color glimmer{1, 1, 1, 0.1f};
    const Rect box = Owner().Get<Box>().Local();
    const float side = box.width / columnCount;
    for (int y = 0; y < columnCount; y++)
        for (int x = 0; x < columnCount; x++)
        {
            const SkillScopeSquare& square = *SquareAt({x, y});
            const Rect to{box.x + static_cast<float>(x) * side + gap,
                          box.y + box.height - static_cast<float>(y + 1) * side + gap, side - 2 * gap,
                          side - 2 * gap};
            painter.Fill(place, to, square.fill == emptyColor ? glimmer : square.fill);
            if (square.marker)
                painter.Draw(Pictures::Load("UIResource/UI素材/棋子"), place, to, *square.marker);
        }
}
