#include "battle/BattleManager.h"
#include "battle/BattlerAnimator.h"
#include "battle/Fighting.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceBuffIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/CharacterConfig.h"
#include "dungeon/SecretPlaceData.h"
#include "model/GameActor.h"
#include "state/PartyPlace.h"
#include "story/Deeds.h"

using enum CharacterIndex;
using enum EventTriggerResult;

namespace
{

class Rounds : public Fighting
{
protected:
    // Too far away to do any harm.
    static constexpr Foe farWolf{EnemyIndex::郊狼, {200, 0}};
};

TEST_F(Rounds, CooldownsFallOnceARoundAndStatesWithTheirOwnSide)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {farWolf});
    const GameSkillPtr skill = hero.GetSkill(SkillIndex::迅灵斩);
    skill->currentCD = 2;
    Enemy().AddState(StateIndex::眩晕);
    field.EndBattlersAction();
    EXPECT_FALSE(field.isActorRound);
    EXPECT_FALSE(Enemy().CanAct());

    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(field.round, 2);
    EXPECT_EQ(skill->currentCD, 1);
    EXPECT_EQ(Enemy().currentPos, farWolf.pos);
    EXPECT_TRUE(Enemy().CanAct());
}

TEST_F(Rounds, ARoundCostsRecoversAndPoisons)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {farWolf});
    int ended = 0;
    SkillData counting;
    counting.hooks.RoundEndNotify = [&](GameSkill&, GameBattler&)
    {
        ended++;
    };
    hero.fetterSkills.emplace_back(std::make_shared<GameSkill>())->skillData = &counting;
    const GameSkillPtr art = hero.GetSkill(SkillIndex::迅灵斩);
    const int spirit = hero.GetMp();
    hero.SetRp(50);
    hero.AddState(StateIndex::中毒, 5);
    hero.AddState(StateIndex::神力符, {{AttributeType::MpRecoverBase, 7}, {AttributeType::RpRecover, 4}});
    field.ProcessAction(hero, art, {1, 0});
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(field.round, 2);
    EXPECT_EQ(hero.GetMp(), spirit - art->GetMpCost(hero) + 7);
    EXPECT_EQ(hero.GetRp(), 50 - art->RP() + 4);
    EXPECT_EQ(hero.GetHp(), hero.GetMaxHp() - 50) << "poison";
    EXPECT_EQ(ended, 1);
}

TEST_F(Rounds, NoCooldownOutlivesTheBattle)
{
    const GameSkillPtr skill = hero.GetSkill(SkillIndex::迅灵斩);
    // Values that a former battle has left, as when the window was closed in the middle of it.
    skill->currentCD = 2;
    skill->tempValue = 1;
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {farWolf});
    EXPECT_EQ(skill->currentCD, 0);
    EXPECT_EQ(skill->tempValue, 0);
    skill->currentCD = 2;
    field.Escape();
    EXPECT_EQ(skill->currentCD, 0);
}

TEST_F(Rounds, WhoWasPushedWalksOnFromThere)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {{EnemyIndex::强盗盾精英, {1, 0}}});
    field.DeselectBattler();
    field.ProcessAction(Enemy(), Enemy().GetSkill(SkillIndex::盾击), {0, 0});
    ASSERT_TRUE(WaitFor([&] { return Enemy().acted; }) && AwaitPlayer());
    field.SelectBattler(hero);
    EXPECT_EQ(hero.currentPos, (GridPos{-1, 0}));
    field.DeselectBattler();
    EXPECT_EQ(hero.currentPos, (GridPos{-1, 0}));
}

TEST_F(Rounds, WhoseTurnGoesOnMayWalkAgainButNotStrike)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {{EnemyIndex::野猪王, {1, 0}}});
    SkillData nimble;
    nimble.hooks.ActionFinishAfterAct = [](GameSkill&, GameBattler&)
    {
        return false;
    };
    hero.fetterSkills.emplace_back(std::make_shared<GameSkill>())->skillData = &nimble;
    field.ChooseSkill(hero.GetAttackSkill());
    field.OnClick({1, 0});
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(field.round, 1);
    field.ChooseSkill(hero.GetAttackSkill());
    EXPECT_FALSE(field.selectSkill);
    field.OnClick({-2, 0});
    ASSERT_TRUE(AwaitPlayer());
    EXPECT_EQ(hero.currentPos, (GridPos{-2, 0}));

    // The computer doesn't get stuck with him either.
    EXPECT_TRUE(PlayOut());
}

TEST_F(Rounds, BurnsGoOutOneByOne)
{
    constexpr int atOnce = 7; // each burns for eight rounds, and has gone out at the end of the last
    Stage({{&hero, {0, 0}}}, {farWolf});
    for (int round = 1; round < 9; round++)
    {
        Enemy().AddState(StateIndex::灼烧, 1);
        Enemy().AddState(StateIndex::灼烧, 0);
        ASSERT_TRUE(PassRound());
        Enemy().SetHp(Enemy().GetMaxHp()); // or it would burn to death
        EXPECT_EQ(Enemy().GetStateCount(StateIndex::灼烧), std::min(round, atOnce));
    }
    for (int left = atOnce - 1; left >= 0; left--)
    {
        ASSERT_TRUE(PassRound());
        EXPECT_EQ(Enemy().GetStateCount(StateIndex::灼烧), left);
    }
    EXPECT_FALSE(Enemy().GetState(StateIndex::灼烧));
}

TEST_F(Rounds, TheHeroIsHeartenedByHisThirdFriendOfFourOrMore)
{
    std::vector<Companion> party{{&hero, {0, 0}}};
    for (const auto& [who, favor] : {std::pair{洛羽, 0}, {凛月, 999}, {杨成, 300}, {戒空, 600}})
    {
        party.push_back({&Join(who), {0, static_cast<int>(party.size())}});
        CharacterConfig::GetGameCharacter(who)->favorability = favor;
    }
    const auto bonus = [](const GameActor* actor)
    {
        const GameState* state = actor->GetState(StateIndex::同心);
        return state ? state->GetExtraAttr(AttributeType::AtkAddition) : 0;
    };
    BattleCrtl& field = Stage(party, {farWolf});
    EXPECT_FLOAT_EQ(bonus(&hero), 0.05f);
    EXPECT_FLOAT_EQ(bonus(party[2].actor), 0.12f);
    field.Escape();

    party.pop_back();
    Stage(party, {farWolf});
    EXPECT_EQ(bonus(&hero), 0);
}

TEST_F(Rounds, BondsGiveTheirSkillsForOneBattleAndAssistantsCount)
{
    GameActor& spear = Join(杨成);
    Stage({{&spear, {0, 0}}}, {farWolf}).Escape();
    Stage({{&spear, {0, 0}}}, {farWolf},
          [&](BattleCrtl& field) { field.assistActorList = {nullptr, &Join(牛半山)}; });
    EXPECT_TRUE(spear.GetSkill(SkillIndex::杨成二));
    EXPECT_FALSE(spear.GetSkill(SkillIndex::杨成一));
    battle->Escape();
    EXPECT_FALSE(spear.GetSkill(SkillIndex::杨成二));
}

TEST_F(Rounds, DungeonBoonsAreLaidOnceOnThoseTheyAreFor)
{
    auto dungeon = std::make_unique<SecretPlaceData>();
    const auto state = std::make_shared<GameState>(StateIndex::游侠减伤);
    state->AddCount(1, nullptr, {}, {0.1f});
    dungeon->secretPlaceBuffs.push_back({SecretPlaceBuffIndex::游侠减伤, state});
    GameParty::SetSecretPlaceData(std::move(dungeon));

    GameActor& archer = Join(洛羽);
    Stage({{&hero, {0, 0}}, {&archer, {0, 1}}}, {farWolf});
    ASSERT_TRUE(PassRound());
    EXPECT_EQ(archer.GetStateCount(StateIndex::游侠减伤), 1);
    EXPECT_EQ(hero.GetStateCount(StateIndex::游侠减伤), 0);
}

TEST_F(Rounds, AnAuraDiesWithItsOwner)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {farWolf, {EnemyIndex::郊狼, {201, 0}}});
    Enemy().AddHalo(StateIndex::佛光, 1, TargetType::Friend);
    field.UpdateAllHalo();
    ASSERT_EQ(Enemy(1).haloStateList.size(), 1u);
    Enemy().SetHp(0);
    field.ChooseEnd();
    EXPECT_TRUE(Enemy(1).haloStateList.empty());
}

TEST_F(Rounds, TheTurnWaitsForTheFallenButNotForBodiesThatAreGone)
{
    BattleCrtl& field =
        Stage({{&hero, {0, 0}}}, {farWolf, {EnemyIndex::郊狼, {201, 0}}, {EnemyIndex::郊狼, {202, 0}}});
    for (const auto& enemy : field.enemyList)
        enemy->SetHp(0);
    // One foe has no animator, one loses it while it fades, and one has an animator without a puppet.
    Enemy(0).animator->Owner().Destroy();
    field.ChooseEnd();
    Enemy(1).animator->Owner().Destroy();
    EXPECT_FALSE(field.battleEnd);
    EXPECT_FALSE(field.TakesCommands());
    Wait(3);
    EXPECT_EQ(results, std::vector{BattleVictory});
}

TEST_F(Rounds, BothSidesGoneIsAVictory)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {farWolf});
    hero.SetHp(0);
    Enemy().SetHp(0);
    field.Escape(); // nobody is left to flee from
    field.ChooseEnd();
    field.Escape();
    Wait(3);
    EXPECT_EQ(results, std::vector{BattleVictory});
}

TEST_F(Rounds, FleeingIsADefeatAlsoBeforeTheStart)
{
    hero.combatStatistics.damage = 77;
    BattleCrtl& field = Enter(GameEventType::郊狼);
    field.Escape();
    field.Escape();
    field.BattleStart();
    EXPECT_EQ(results, std::vector{BattleFail});
    EXPECT_FALSE(field.battleStart);
    EXPECT_EQ(hero.combatStatistics.damage, 0);
    EXPECT_EQ(hero.GetHpRate(), 1);
}

TEST_F(Rounds, NobodyStrikesAfterTheEnd)
{
    // This WillEndAction never lets the battle close, so its field stays after the end.
    BattleManager::GotoBattleScene(GameEventType::郊狼, {}, {},
                                   [](EventTriggerResult, const Action<bool>&) {});
    BattleCrtl& field = Prepare();
    field.BattleStart();
    while (field.isActorRound || field.selectBattler->actionState != ActionState::InAction ||
           !field.TouchesOpponent(hero.currentPos, hero))
    {
        if (field.TakesCommands())
            field.EndBattlersAction();
        Wait(0.1f);
    }
    field.Escape();
    const int round = field.round;
    Wait(20);
    EXPECT_EQ(hero.GetHpRate(), 1);
    EXPECT_EQ(field.round, round);
}

} // namespace
