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
    listening = battle.highlightsChanged.Add([this] { haveChanged = true; });
}

void BattleSquares::OnLateFrame()
{
    // Not while the computer thinks: the reach of a unit that then strikes without walking would only flash.
    if (!battle.ComputerThinks() && std::exchange(haveChanged, false))
    {
        highlights = battle.GetHighlights();
        showAtOnce = battle.selectSkill || !battle.battleStart;
        std::erase_if(strengths, [&](const auto& one) { return !highlights.contains(one.first); });
    }
    // Each comes up gently, or the reach of a foe who walks a step or two would flash as well. But whoever
    // lines up or aims sees at once where.
    constexpr float seconds = 0.25f;
    for (const auto& [cell, highlight] : highlights)
    {
        float& strength = strengths[cell];
        strength = showAtOnce ? 0 : std::min(strength + Time::FrameSeconds() / seconds, 1.f);
    }
}

void BattleSquares::Draw(Painter& painter, const Affine& place)
{
    for (const auto& [cell, highlight] : highlights)
        painter.Draw(inlays[highlight], place, Around(BattleField::GetPosWithTilemapLocation(cell), 1),
                     {1, 1, 1, showAtOnce ? 1 : strengths[cell]});
    if (pointed && battle.PosPassable(*pointed))
        painter.Draw(corners, place, Around(BattleField::GetPosWithTilemapLocation(*pointed), 1));
    if (const GameBattler* selected = battle.selectBattler; selected && selected->animator)
        painter.Draw(ring, place, Around(selected->animator->GetPosition(), 0.78f));
}
