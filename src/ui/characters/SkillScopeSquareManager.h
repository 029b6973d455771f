#pragma once

#include "Drawn.h"
#include "foundation/GridPos.h"

#include <array>
#include <optional>
#include <vector>

class GameSkill;

// A small field with the caster in its middle, drawn over its whole box. What reaches beyond it is left out.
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
    // What it hits: a line as far to the right as it goes, anything else around the middle.
    void ShowSkillTargetScope(const GameSkill& skill);
    // nullptr beyond the field; y runs down.
    SkillScopeSquare* SquareAt(GridPos pos);

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    void Fill(const std::vector<GridPos>& cells, stage::Color color);
    void Mark(GridPos pos, stage::Color color);

    std::array<SkillScopeSquare, columnCount * columnCount> squares;
};
