#pragma once

#include "Drawn.h"
#include "foundation/GridPos.h"

#include <array>
#include <optional>
#include <vector>

class GameSkill;

// A small plan of the battle cells around the caster or the aimed cell, drawn over its whole box. Cells
// beyond its edge are left out.
class SkillScopeSquareManager : public stage::Drawn
{
public:
    static constexpr int columnCount = 11;
    static constexpr GridPos centerPos{5, 5};
    static constexpr stage::Color emptyColor{},
        casterColor = stage::Color::Hex(0x73c8df), castScopeColor = stage::Color::Hex(0xead257),
        targetScopeColor = stage::Color::Hex(0xdb7967), targetPosColor = castScopeColor;
    struct SkillScopeSquare
    {
        stage::Color fill = emptyColor;
        std::optional<stage::Color> marker;
    };

    // Where it can be aimed.
    void ShowSkillCastScope(const GameSkill& skill);
    // The cells that the skill hits: a line goes to the right at full length, any other shape lies around
    // the middle.
    void ShowSkillTargetScope(const GameSkill& skill);
    // nullptr beyond the edge; y runs down.
    SkillScopeSquare* SquareAt(GridPos pos);

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    void Fill(const std::vector<GridPos>& cells, stage::Color color);
    void Mark(GridPos pos, stage::Color color);

    std::array<SkillScopeSquare, columnCount * columnCount> squares;
};
