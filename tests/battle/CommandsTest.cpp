#include "battle/Fighting.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"

using enum ActionState;
using Highlight = BattleCrtl::Highlight;

namespace
{

// The hero and an archer; a wolf within his reach, and one far away.
class Commands : public Fighting
{
protected:
    void Walk(GridPos cell)
    {
        field.OnClick(cell);
        ASSERT_TRUE(AwaitPlayer());
    }
    void Strike(GridPos cell)
    {
        field.ChooseSkill(field.selectBattler->GetAttackSkill());
        field.OnClick(cell);
    }

    GameActor& archer = Join(CharacterIndex::洛羽, 10);
    BattleCrtl& field = Stage({{&hero, {0, 0}}, {&archer, {0, 1}}},
                              {{EnemyIndex::郊狼, {3, 0}}, {EnemyIndex::郊狼, {30, 0}}});
};

TEST_F(Commands, WalkingNeverExtendsTheReachAndCanBeTakenBack)
{
    ASSERT_EQ(field.selectBattler, &hero);
    const auto reach = field.moveSquareList;
    EXPECT_FALSE(field.GetHighlights().contains(archer.currentPos));
    Walk({-2, 0});
    Walk({1, -1});
    EXPECT_EQ(field.GetBattler({1, -1}), &hero);
    EXPECT_TRUE(hero.moved);
    EXPECT_EQ(field.moveSquareList, reach);

    field.OnClickRight();
    EXPECT_EQ(hero.currentPos, GridPos{});
    EXPECT_EQ(field.GetBattler({1, -1}), nullptr);
    EXPECT_EQ(field.shownBar, BattleCrtl::Bar::Operation);
    field.OnClickRight();
    EXPECT_EQ(field.selectBattler, nullptr);
    EXPECT_TRUE(field.GetHighlights().empty());
}

TEST_F(Commands, NothingInterruptsAWalk)
{
    field.OnClick({-3, 0});
    ASSERT_EQ(hero.actionState, Moving);
    field.SelectNext();
    field.OnClick(archer.currentPos);
    field.ChooseEnd();
    field.EndBattlersAction();
    Wait(0.1f);
    EXPECT_EQ(Toast(), "当前角色正在行动中……");
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(field.selectBattler, &hero);
    EXPECT_EQ(hero.currentPos, (GridPos{-3, 0}));

    field.SelectNext();
    EXPECT_EQ(field.selectBattler, &archer);
    EXPECT_EQ(hero.currentPos, GridPos{});
    field.SelectNext();
    EXPECT_EQ(field.selectBattler, &hero);
}

TEST_F(Commands, AnEnemyIsOnlyLookedAt)
{
    field.OnClick({3, 0});
    EXPECT_EQ(field.shownBar, BattleCrtl::Bar::Info);
    EXPECT_EQ(field.GetHighlights().at({4, 0}), Highlight::Move);
    field.OnClick({4, 0});
    EXPECT_EQ(field.selectBattler, nullptr);
    EXPECT_EQ(Enemy().currentPos, (GridPos{3, 0}));
}

TEST_F(Commands, ABlowNeedsATargetAndPassesTheTurnOn)
{
    Walk({2, 0});
    Strike({1, 0});
    EXPECT_EQ(hero.actionState, WaitForCmd);
    field.mouseMove(GridPos{3, 0});
    EXPECT_EQ(field.GetHighlights().at({3, 0}), Highlight::Target);
    EXPECT_EQ(field.GetHighlights().at({1, 0}), Highlight::TargetScope);
    field.OnClick({3, 0});
    ASSERT_TRUE(AwaitPlayer());

    EXPECT_LT(Enemy().GetHpRate(), 1);
    EXPECT_EQ(hero.actionState, Finish);
    EXPECT_EQ(hero.currentPos, (GridPos{2, 0}));
    EXPECT_EQ(field.selectBattler, &archer);
    field.OnClick({2, 0});
    EXPECT_EQ(field.moveSquareList, std::vector<GridPos>{hero.currentPos});
    EXPECT_EQ(field.shownBar, BattleCrtl::Bar::Info);
}

TEST_F(Commands, WhoeverLandsAnywhereIsOfferedOnlyWhereTheyCan)
{
    for (const auto& [who, art] : {std::pair{CharacterIndex::封玲露, SkillIndex::逐波踏浪},
                                   {CharacterIndex::杨成, SkillIndex::瞬影闪},
                                   {CharacterIndex::牛半山, SkillIndex::天崩地裂}})
    {
        GameActor& lander = Join(who, 60);
        lander.SetRp(lander.GetMaxRp());
        Stage({{&lander, {0, 0}}, {&archer, {0, 1}}}, {{EnemyIndex::郊狼, {2, 0}}});
        lander.SetRp(lander.GetMaxRp());
        battle->ChooseSkill(lander.GetSkill(art));
        ASSERT_FALSE(battle->castingSquareList.empty()) << NameOf(art);
        for (const GridPos cell : battle->castingSquareList)
            EXPECT_TRUE(battle->PosCanMoveOn(cell)) << NameOf(art) << cell.x << ", " << cell.y;
        battle->OnClick(battle->castingSquareList.front());
        ASSERT_TRUE(WaitFor([&] { return lander.acted; }));
        EXPECT_NE(lander.currentPos, GridPos{}) << NameOf(art);
    }
}

TEST_F(Commands, AnItemIsUsedUpOnlyByItsOwnUse)
{
    const auto herb = ItemIndex::止血草;
    GameParty::GainItem(herb, 2);
    field.ChooseItem(MakeItem(herb));
    ASSERT_TRUE(field.selectSkill);
    field.OnClick(hero.currentPos);
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(GameParty::GetCountOfItem(herb), 1);

    field.ChooseItem(MakeItem(herb));
    ASSERT_TRUE(field.selectSkill);
    BattleCrtl::AutoBattle() = true;
    field.AutoBattleSwitch();
    ASSERT_TRUE(WaitFor([&] { return archer.acted; }));
    EXPECT_EQ(GameParty::GetCountOfItem(herb), 1);
}

TEST_F(Commands, WhoIsOutOfControlIsLeftToTheComputer)
{
    hero.AddState(StateIndex::嘲讽, 1, &Enemy());
    field.DeselectBattler();
    field.OnClick(hero.currentPos);
    EXPECT_EQ(field.moveSquareList.size(), 1u);
    field.ChooseSkill(hero.GetAttackSkill());
    Wait(0.1f);
    EXPECT_EQ(Toast(), "当前角色不可控！");

    field.EndBattlersAction();
    EXPECT_EQ(archer.actionState, Finish);
    field.OnClick(archer.currentPos);
    ASSERT_TRUE(WaitFor([&] { return !field.isActorRound; }));
    EXPECT_GT(hero.combatStatistics.damage, 0);

    hero.AddState(StateIndex::嘲讽, 1, &Enemy());
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(field.selectBattler, &archer) << "who obeys comes first";
}

TEST_F(Commands, WhoIsOutOfControlActsAfterTheOthers)
{
    GameActor& brother = Join(CharacterIndex::萧凌云, 10);
    Stage({{&archer, {0, 1}}, {&hero, {0, 0}}, {&brother, {0, 2}}}, {{EnemyIndex::郊狼, {3, 0}}});
    hero.AddState(StateIndex::嘲讽, 1, &Enemy());
    battle->ChooseEnd();
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(battle->selectBattler, &brother);
    EXPECT_EQ(hero.actionState, Standby);
}

TEST_F(Commands, AutoBattleSwitchedOffOnTheWayGivesTheWalkerBack)
{
    BattleCrtl::AutoBattle() = true;
    field.AutoBattleSwitch();
    ASSERT_TRUE(WaitFor([&] { return hero.actionState == Moving; }));
    BattleCrtl::AutoBattle() = false;
    field.AutoBattleSwitch();
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(hero.actionState, WaitForCmd);
    EXPECT_FALSE(hero.acted);
}

TEST_F(Commands, NothingIsTakenWhileTheFallenFade)
{
    Enemy().SetHp(1);
    Walk({2, 0});
    Strike({3, 0});
    ASSERT_TRUE(WaitFor([&] { return field.aliveEnemyList.size() == 1; }));
    hero.actionState = Standby; // as one whose turn goes on
    field.OnClick(archer.currentPos);
    BattleCrtl::AutoBattle() = true;
    EXPECT_FALSE(field.AutoBattleSwitch());
    BattleCrtl::AutoBattle() = false;

    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(field.selectBattler, &hero);
    EXPECT_EQ(hero.actionState, WaitForCmd);
    EXPECT_TRUE(field.PosCanMoveOn({3, 0}));
    EXPECT_FALSE(Enemy().animator->Owner().Active());
}

} // namespace
