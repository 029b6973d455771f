#include "battle/screens/BattleSquares.h"

#include "Object.h"
#include "Painter.h"
#include "Time.h"
#include "battle/BattlerAnimator.h"

using namespace stage;

static Rect Around(Vec2 centre, float width)
{
    return {centre.x - width / 2, centre.y - width / 4, width, width / 2};
}

void BattleSquares::OnMade()
{
    using enum BattleCrtl::Highlight;
    inlays = {{Move, Pictures::Load("UIResource/战斗/可行格")},
              {Target, Pictures::Load("UIResource/战斗/命中格")},
              {TargetScope, Pictures::Load("UIResource/战斗/可选格")},
              {Place, Pictures::Load("UIResource/战斗/布阵格")}};
    corners = Pictures::Load("UIResource/战斗/指格");
    ring = Pictures::Load("UIResource/战斗/行动环");
    // Over the ground, under the blots at the units' feet.
    Owner().position.z = -1.2f;
}

void BattleSquares::OnLateFrame()
{
    if (battle.ComputerThinks())
        return;
    highlights = battle.GetHighlights();
    // In battle a reach comes up gently: that of a foe who walks a step or two would flash.
    constexpr float seconds = 0.25f;
    auto before = std::exchange(reach, {});
    if (battle.battleStart)
        for (const GridPos cell : battle.moveSquareList)
            reach[cell] = std::min(before[cell] + Time::FrameSeconds() / seconds, 1.f);
}

void BattleSquares::Draw(Painter& painter, const Affine& place)
{
    for (const auto& [cell, highlight] : highlights)
        painter.Draw(inlays[highlight], place, Around(BattleField::GetPosWithTilemapLocation(cell), 1),
                     {1, 1, 1, reach.contains(cell) ? reach[cell] : 1});
    if (pointed && battle.PosPassable(*pointed))
        painter.Draw(corners, place, Around(BattleField::GetPosWithTilemapLocation(*pointed), 1));
    if (const GameBattler* selected = battle.selectBattler; selected && selected->animator)
        painter.Draw(ring, place, Around(selected->animator->GetPosition(), 0.78f));
}
