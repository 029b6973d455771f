#include "Bout.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/SkillConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Damage.h"

#include <gtest/gtest.h>

using enum SkillIndex;
using State = StateIndex;

namespace
{

// What a plain hit of this strength comes to, with all that skills make of it.
int Hit(GameBattler& attacker, GameBattler& target, float damage = 100, bool critical = false)
{
    const std::int64_t before = target.combatStatistics.hurt;
    GameSkill blow(普攻通用1);
    DamageInfo hit{.damage = damage, .isCritical = critical, .triggerEffect = true};
    MakeDamage(attacker, target, hit, blow);
    return static_cast<int>(target.combatStatistics.hurt - before);
}

class FoePassives : public testing::Test
{
protected:
    // A real enemy, who counts as one of its side.
    GameEnemy& Enlist(EnemyIndex kind, GridPos pos)
    {
        GameEnemy& enemy = enemies.emplace_back(kind);
        bout.aliveEnemyList.push_back(&enemy);
        bout.Place(enemy, pos, Direction::Left);
        return enemy;
    }
    void StartBattle()
    {
        for (GameEnemy& enemy : enemies)
            enemy.NotifySkills(&SkillHooks::BattlerStartNotify, enemy);
        bout.UpdateAllHalo();
    }
    void Slay(GameEnemy& enemy) { Hit(hero, enemy, 1e9f); }

    stage::Driver driver{{480, 270}};
    Errors errors{stage::LogLevel::Warning};
    Fighter hero;
    std::list<GameEnemy> enemies;
    Bout bout;
};

} // namespace

TEST_F(FoePassives, EverySkillThatAnEnemyMayHaveIsDescribed)
{
    for (const auto& [index, enemy] : EnemyConfig::GetEnemyDataDic())
        for (const auto& list : {enemy.skillIndexes, enemy.extraData.randomSkillList})
            for (const SkillIndex known : list)
                EXPECT_NE(GameSkill(known).GetDescription(), "") << NameOf(known);
}

// The owner has lost half its life, and so has its victim, who has 250 of 500 MP and no rage.
TEST_F(FoePassives, MakeHitsHeavierAndLeaveStates)
{
    const struct
    {
        SkillIndex index;
        int damage;
        std::optional<State> state;
        int count = 1;
    } cases[] = {
        {魔族血脉二, 162},
        {正道, 120},
        {魔君, 200},
        {魔功, 200},
        {异兽二, 150},
        {凶兽一, 158},
        {凶兽_试炼, 162},
        {羽魔雷, 150},
        {魔族血脉2_试炼, 115},
        {海之力_试炼, 170, State::潮湿},
        {炎魔2_试炼, 220, State::炎魔减抗},
        {乌合之众, 100, State::乌合之众},
        {赤练蜘蛛, 100, State::中毒, 2},
        {蝎毒_试炼, 100, State::中毒加深},
        {杀手, 100, State::流血, 0},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(NameOf(c.index));
        Fighter owner({c.index}, false), victim;
        owner.SetHp(500);
        victim.SetHp(500);
        victim.SetMp(250);
        victim.SetRp(0);
        EXPECT_NEAR(Hit(owner, victim), c.damage, 1);
        if (c.state)
            EXPECT_EQ(victim.GetStateCount(*c.state), c.count);
    }
}

TEST_F(FoePassives, AKillerOpensWoundsAndStrikesIntoThem)
{
    Fighter killer({杀手}, false);
    EXPECT_TRUE(killer.IgnoreZOC());
    Hit(killer, hero, 100, true);
    Hit(killer, hero, 100, true);
    EXPECT_NEAR(Hit(killer, hero), 120, 1);
}

TEST_F(FoePassives, ASpiderRenewsAllItsPoison)
{
    Fighter spider({毒蜘蛛}, false);
    Hit(spider, hero);
    hero.UpdateStateRoundBeginOrEnd(true);
    Hit(spider, hero);
    const GameState& poison = *hero.GetState(State::中毒);
    EXPECT_EQ(poison.Count(), 4);
    EXPECT_EQ(poison.stateDatas.front().duration, poison.duration());
}

TEST_F(FoePassives, GreedGathersWhatItTakes)
{
    Fighter lord({贪敛}, false);
    hero.data.battlerAttribute.atkBase = 10;
    for (int i = 0; i < 3; i++)
        Hit(lord, hero);
    EXPECT_EQ(hero.GetAtk(), 7);
    EXPECT_EQ(lord.GetAtk(), 103);
}

TEST_F(FoePassives, ThresholdsAreStrictAndLastStandsComeOnce)
{
    Fighter elder({尊者}, false), cornered({顽抗一}, false), demon({炎魔一}, false);
    EXPECT_EQ(Hit(hero, elder, 50), 50);
    EXPECT_EQ(Hit(hero, elder, 52), 26);

    Hit(hero, cornered, 700);
    EXPECT_EQ(cornered.GetHp(), 300);
    Hit(hero, cornered, 100);
    EXPECT_EQ(cornered.GetHp(), 500);
    cornered.UpdateSkillCD();
    Hit(hero, cornered, 400);
    EXPECT_EQ(cornered.GetHp(), 100);

    Hit(hero, demon, 800);
    EXPECT_EQ(demon.GetStateCount(State::古魔火盾), 300);
    EXPECT_EQ(Hit(demon, hero), 225);
    Hit(hero, demon, 350);
    EXPECT_EQ(Hit(demon, hero), 150);
}

TEST_F(FoePassives, ATortoiseRenewsItsShellEveryFourthRound)
{
    Fighter tortoise({土盾二}, false);
    tortoise.NotifySkills(&SkillHooks::BattlerStartNotify, tortoise);
    EXPECT_EQ(Hit(hero, tortoise) + Hit(hero, tortoise), 0);
    for (const int shells : {4, 4, 4, 6})
    {
        tortoise.UpdateSkillCD();
        tortoise.NotifySkills(&SkillHooks::RoundStartNotify, tortoise);
        EXPECT_EQ(tortoise.GetStateCount(State::土龟盾), shells);
    }
}

TEST_F(FoePassives, TwoWhoStrikeBackComeToAnEnd)
{
    Fighter tortoise({龙龟_试炼}, false), other({龙龟_试炼});
    Hit(hero, tortoise);
    EXPECT_EQ(hero.combatStatistics.hurt, 30);
    EXPECT_EQ(Hit(other, tortoise), 130);
    EXPECT_EQ(other.combatStatistics.hurt, 30);
}

TEST_F(FoePassives, ATrialsFoeIsNotFrozenTwiceRunning)
{
    Fighter foe({试炼之力1}, false);
    foe.AddState(State::冰冻);
    foe.NotifySkills(&SkillHooks::RoundStartNotify, foe);
    foe.UpdateStateRoundBeginOrEnd(false);
    foe.NotifySkills(&SkillHooks::RoundEndNotify, foe);
    foe.AddState(State::冰冻);
    EXPECT_TRUE(foe.CanAct());
    EXPECT_FLOAT_EQ(foe.GetDmgReduce(), 0.3f);
}

TEST_F(FoePassives, CharmsWorkOnOneSex)
{
    GameActor man(*ActorConfig::GetActorData(CharacterIndex::牛半山)),
        woman(*ActorConfig::GetActorData(CharacterIndex::顾梦瑶));
    Fighter charmer({妖艳}, false), plain({}, false);
    EXPECT_EQ(Hit(charmer, man, 20), 30);
    EXPECT_EQ(Hit(charmer, woman, 20), 20);
    EXPECT_EQ(Hit(man, charmer), Hit(man, plain) / 2);
    EXPECT_EQ(Hit(woman, charmer), Hit(woman, plain));
}

TEST_F(FoePassives, RatsAreStrongInNumbers)
{
    const GameEnemy& rat = Enlist(EnemyIndex::鼠妖刺客, {0, 0});
    const float alone = rat.GetExtraAttr(AttributeType::AtkAddition);
    Enlist(EnemyIndex::郊狼, {1, 0});
    Enlist(EnemyIndex::郊狼, {2, 0});
    EXPECT_FLOAT_EQ(rat.GetExtraAttr(AttributeType::AtkAddition), alone + 0.06f);
}

TEST_F(FoePassives, TheFaithfulAreShelteredAndStunnedByTheirMastersFall)
{
    GameEnemy &master = Enlist(EnemyIndex::圣天教主, {-6, -6}), &follower = Enlist(EnemyIndex::郊狼, {6, 6});
    StartBattle();
    EXPECT_FLOAT_EQ(follower.GetExtraAttr(AttributeType::DmgReduce), 0.5f);
    EXPECT_EQ(master.GetExtraAttr(AttributeType::DmgReduce), 0);
    Slay(master);
    EXPECT_FALSE(follower.CanAct());
}

TEST_F(FoePassives, TheFallenStrengthenTheirKin)
{
    GameEnemy &bones = Enlist(EnemyIndex::试炼_骷髅兵盾, {0, 0}), &near = Enlist(EnemyIndex::郊狼, {1, 2}),
              &far = Enlist(EnemyIndex::郊狼, {2, 2});
    near.SetHp(1);
    Slay(bones);
    EXPECT_EQ(near.GetHp(), near.GetMaxHp());
    EXPECT_FALSE(far.GetState(State::遗骨));
    EXPECT_NEAR(hero.GetExtraAttr(AttributeType::DmgReduce), -0.05f, 1e-5f);

    GameEnemy &tortoise = Enlist(EnemyIndex::玄武, {4, 4}), &shade = Enlist(EnemyIndex::玄武分身, {-4, -4});
    const int attack = tortoise.GetAtk() + shade.GetAtk();
    Slay(shade);
    EXPECT_NEAR(tortoise.GetAtk(), attack, 1);
}
