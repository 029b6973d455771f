#include "Bout.h"
#include "FilmStrip.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/SkillConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Cast.h"

#include <gtest/gtest.h>

#include <set>

using enum SkillIndex;

namespace
{

struct Owner
{
    std::string look;
    bool companion = true;
};

// Every active skill that has a row in the tables, and the first who knows it, or else zud.
std::map<SkillIndex, Owner> ActiveSkills()
{
    std::map<SkillIndex, Owner> owners, active;
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDataDic)
        for (const SkillIndex skill : actor.skillIndexes)
            owners.insert({skill, {actor.look, true}});
    for (const auto& [index, enemy] : EnemyConfig::GetEnemyDataDic())
        for (const SkillIndex skill : enemy.skillIndexes)
            owners.insert({skill, {enemy.look, false}});
    for (const SkillIndex index : Members<SkillIndex>())
        if (const SkillData& skill = SkillConfig::GetSkillData(index);
            skill.isActive && !skill.description.empty())
            active[index] = owners.contains(index) ? owners[index] : Owner{"zud"};
    return active;
}

// From (0, 0) along x, three cells away if it can.
GridPos UsualAim(const SkillData& skill)
{
    return {std::clamp(3, skill.castingScope.minDistance, skill.castingScope.maxDistance), 0};
}

// Those whom the skill is meant for: on the aimed cell unless that must be free, and before and beside it.
void Surround(Bout& bout, const SkillData& skill, const Owner& owner, GridPos aim,
              const std::string& look = {})
{
    const bool companions = owner.companion == (skill.targetType != TargetType::Enemy);
    for (const GridPos offset : {GridPos{0, 0}, {-1, 0}, {0, 1}, {1, -1}})
    {
        const bool keptFree = offset == GridPos{} && skill.targetSquareType == TargetSquareType::Space;
        if (keptFree || !bout.PosCanMoveOn(aim + offset))
            continue;
        Fighter& target = bout.Add(aim + offset, {}, companions, look);
        target.data.battlerAttribute.hpBase = 100000;
        target.RecoverAll();
    }
}

std::int64_t AllHurt(const Bout& bout)
{
    std::int64_t hurt = 0;
    for (const Fighter& fighter : bout.fighters)
        hurt += fighter.combatStatistics.hurt;
    return hurt;
}

// Whether an effect was heard since the last call.
bool Sounded()
{
    bool sounded = false;
    for (; stage::Object* player = stage::Scenes::Root().Search("SEPalyer"); sounded = true)
        player->Destroy();
    return sounded;
}

// It ends once, nothing is dealt after that, and everybody stands on a cell of their own.
void ExpectACleanEnd(Bout& bout, Fighter& caster, GridPos aim)
{
    ASSERT_TRUE(bout.Perform(caster, aim));
    const std::int64_t hurt = AllHurt(bout);
    for (int i = 0; i < 20; i++)
        stage::Stage::Frame(0.1f);
    EXPECT_EQ(bout.ended, 1);
    EXPECT_EQ(AllHurt(bout), hurt);
    for (const Fighter& fighter : bout.fighters)
    {
        EXPECT_TRUE(bout.PosPassable(fighter.currentPos));
        EXPECT_EQ(bout.GetBattler(fighter.currentPos), &fighter);
        EXPECT_EQ(fighter.animator->GetPosition(), Cast::Place(fighter.currentPos));
        EXPECT_EQ(fighter.animator->SkeletonTransfrom().scale.y, 1);
        // No arrow sticks, and no glow stays.
        EXPECT_EQ(fighter.animator->Owner().Children().size(), 1u);
        EXPECT_TRUE(fighter.animator->SkeletonTransfrom().Children().empty());
    }
    EXPECT_EQ(bout.ground->Children().size(), bout.fighters.size());
}

class Performances : public testing::Test
{
protected:
    // Every effect, track event and sound that is asked for exists.
    void TearDown() override { EXPECT_EQ(errors.said, std::vector<std::string>{}); }

    stage::Driver driver{{480, 270}};
    Errors errors{stage::LogLevel::Warning};
};

} // namespace

TEST_F(Performances, EveryActiveSkillEndsOnceWhereverItIsAimed)
{
    for (const auto& [index, owner] : ActiveSkills())
    {
        SCOPED_TRACE(NameOf(index));
        const SkillData& skill = SkillConfig::GetSkillData(index);
        const GridPos aim = UsualAim(skill);
        EXPECT_TRUE(skill.hooks.SkillStart);
        {
            SCOPED_TRACE("at its usual targets");
            Bout bout;
            Fighter& caster = bout.Add({0, 0}, {index}, owner.companion, owner.look);
            Surround(bout, skill, owner, aim);
            Sounded(); // forgets the effects of earlier bouts
            ExpectACleanEnd(bout, caster, aim);
            EXPECT_EQ(AllHurt(bout) > 0, skill.effectType == SkillEffectType::Attack);
            EXPECT_TRUE(Sounded());
        }
        {
            SCOPED_TRACE("at the edge, at a taken cell, slowly, and everybody dies of it");
            Bout bout;
            Fighter& caster = bout.Add({-6 + std::max(aim.x, 1), 6}, {index}, owner.companion);
            caster.data.battlerAttribute.atkSpd = 0.01f;
            for (const GridPos cell : {GridPos{-6, 6}, {-6, 5}})
                bout.Add(cell, {}, !owner.companion).SetHp(1);
            ExpectACleanEnd(bout, caster, {-6, 6});
        }
        for (const GridPos empty : {aim, GridPos{0, 0}, GridPos{0, 7}})
        {
            SCOPED_TRACE("at nobody");
            Bout bout;
            ExpectACleanEnd(bout, bout.Add({0, 0}, {index}, owner.companion), empty);
        }
    }
}

TEST_F(Performances, EveryFoeHasTheMovementsForItsSkills)
{
    std::set<std::pair<std::string, SkillIndex>> seen;
    for (const auto& [index, enemy] : EnemyConfig::GetEnemyDataDic())
        for (const SkillIndex known : enemy.skillIndexes)
            if (const SkillData& skill = SkillConfig::GetSkillData(known);
                skill.isActive && seen.emplace(enemy.look, known).second)
            {
                Bout bout;
                Fighter& caster = bout.Add({0, 0}, {known}, false, enemy.look);
                EXPECT_TRUE(bout.Perform(caster, UsualAim(skill))) << enemy.look << " " << NameOf(known);
            }
}

TEST_F(Performances, DealWhatTheirRowsSay)
{
    using State = StateIndex;
    const struct
    {
        SkillIndex index;
        int damage;
        std::optional<State> state;
        int count = 1;
    } cases[] = {
        {普攻剑, 100},
        {普攻射箭, 100},
        {普攻冰, 100},
        {普攻毒, 60},
        {普攻岩刚, 100},
        {迅灵斩, 120},
        {五灵剑阵, 200},
        {剑气斩, 150},
        {万剑诀, 300},
        {狂风术, 130},
        {风卷残云, 150},
        {孤月斩, 144, State::月痕},
        {月舞, 240},
        {烈斧斩, 160, State::灼烧},
        {天崩地裂, 200, State::灼烧},
        {瞬影闪, 130},
        {苍龙坠, 240},
        {箭雨, 120},
        {天羽疾风矢, 320},
        {毒爆箭, 100},
        {狂毒箭雨, 105, State::中毒, 3},
        {狮吼功, 350, State::嘲讽},
        {天雷咒, 200},
        {血斧斩, 420},
        {轮回斩, 240},
        {风息箭, 130},
        {狂风爆裂箭, 180},
        {毒刃击, 90, State::中毒, 3},
        {千锋乱刃, 102, State::中毒, 3},
        {水球术, 130, State::潮湿},
        {汐潮怒涌, 160, State::潮湿},
        {碧波斩, 120, State::潮湿},
        {逐波踏浪, 200, State::潮湿},
        {扫枪式, 180},
        {跃空式, 300},
        {踏锋浴血, 240},
        {引雷箭, 100, State::引雷},
        {狂雷激射, 120},
        {冰魄术, 150},
        {怒雪狂歌, 168},
        {炎刃爆击, 150, State::灼烧},
        {真炎狐火, 250, State::灼烧},
        {寒锋骤刺, 180},
        {掠空寒枪, 240},
        {魔气斩友方, 180},
        {神魔一剑友方, 300},
        {夺魂友方, 180},
        {摄魄友方, 240},
        // Of the foes, one for each pattern.
        {二连击, 160},
        {盾击, 120},
        {盾击_试炼, 120, State::盾击破甲},
        {穿刺射击, 120},
        {跳劈, 140},
        {跳劈火, 160, State::灼烧},
        {狂风爪击, 150, State::风狼破甲},
        {雷霆爪击, 150, State::麻痹},
        {寒冰震击, 130},
        {蝎钳重击, 120},
        {蝎王毒刺, 60, State::中毒},
        {赤炎刺击, 50, State::灼烧},
        {赤焰风暴, 50, State::灼烧},
        {鼠妖_乱射1, 150},
        {投石2, 150},
        {教徒_落雷, 120},
        {教徒_狂风, 100},
        {狮吼功_武僧, 130, State::嘲讽},
        {天雷咒_法僧, 80},
        {邪派弟子_跳劈, 150},
        {骷髅兵_盾劈, 170},
        {雪球2_试炼, 170},
        {魔族部众_连射, 120},
        {虾兵_竖劈, 140},
        {虾兵_水泡箭, 130},
        {虾兵统领_猛击, 150},
        {撼地泉涌3, 180},
        {蜘蛛长老_毒爆, 60},
        {蜘蛛女王_毒灭, 85},
        {杀手_连射, 135},
        {杀手_瞬杀1, 200},
        {暗夜之舞, 280},
        {咆哮二, 200},
        {风箭, 180, State::风箭破甲},
        {火箭, 100, State::灼烧},
        {横冲风, 180},
        {掠空刺雷, 230},
        {冰劈, 200},
        {火跳劈, 250},
        {夺魂, 20120},
        {摄魄二, 240},
        {申屠连击, 220},
        {烈火崩山, 230},
        {魔气斩, 120},
        {神魔一剑, 250},
        {瞬身刺_岳野, 200},
        {跳劈_岳千山, 170},
        {连击_赵天龙, 230},
        {跳劈_陆鼎天, 200},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(NameOf(c.index));
        const SkillData& skill = SkillConfig::GetSkillData(c.index);
        const bool leaps = skill.targetSquareType == TargetSquareType::Space;
        Bout bout;
        Fighter &caster = bout.Caster({c.index}), &foe = bout.Foe({1, 0});
        ASSERT_TRUE(bout.Perform(caster, {leaps ? 2 : std::min(skill.castingScope.maxDistance, 1), 0}));
        // Each hit is cut to a whole number.
        EXPECT_NEAR(static_cast<double>(foe.combatStatistics.hurt), c.damage - 2, 2);
        EXPECT_EQ(caster.currentPos.x, leaps ? 2 : 0);
        if (c.state)
            EXPECT_EQ(foe.GetStateCount(*c.state), c.count);
    }
}

TEST_F(Performances, AttackSpeedGrantsStrokesAndEachGivesRage)
{
    const struct
    {
        SkillIndex index;
        float speed;
        int strokes;
    } cases[] = {{普攻枪, 2, 2}, {普攻枪, 0.01f, 1}, {普攻射箭, 3, 3}, {普攻火, 3, 1}};
    for (const auto& c : cases)
    {
        SCOPED_TRACE(NameOf(c.index));
        Bout bout;
        Fighter &caster = bout.Caster({c.index}), &near = bout.Foe({1, 0}), &far = bout.Foe({2, 0});
        caster.data.battlerAttribute.atkSpd = c.speed;
        caster.SetRp(0);
        ASSERT_TRUE(bout.Perform(caster, {1, 0}));
        EXPECT_EQ(near.combatStatistics.hurt, 100 * c.strokes);
        EXPECT_EQ(far.combatStatistics.hurt, c.index == 普攻枪 ? 100 * c.strokes : 0);
        EXPECT_EQ(caster.GetRp(), 5 * c.strokes);
    }
}

TEST_F(Performances, ShieldsAreBroughtToTheirMark)
{
    Bout bout;
    Fighter &monk = bout.Caster({狮吼功, 戒空二}), &other = bout.Add({0, 1}, {勇往无前}, true);
    bout.Foe({1, 0});
    bout.Foe({1, 1});
    monk.AddState(StateIndex::狮吼功护盾, 500);
    ASSERT_TRUE(bout.Perform(monk, {0, 0}));
    EXPECT_EQ(monk.GetStateCount(StateIndex::狮吼功护盾), 140);
    EXPECT_EQ(other.GetStateCount(StateIndex::狮吼功护盾), 140);
    EXPECT_EQ(other.combatStatistics.hurt, 0);

    // The skill costs life only while the caster is unhurt.
    for (int turn = 0; turn < 2; turn++)
    {
        ASSERT_TRUE(bout.Perform(other, {0, 1}));
        EXPECT_EQ(other.GetHp(), 900);
        EXPECT_EQ(other.GetStateCount(StateIndex::勇往无前护盾), 300);
    }
}

TEST_F(Performances, BondsChangeThem)
{
    const struct
    {
        std::vector<SkillIndex> skills;
        GridPos aim;
        int damage;
        std::optional<StateIndex> own;
        int count = 1;
    } cases[] = {
        {{孤月斩, 月舞}, {1, 0}, 144},
        {{孤月斩, 月舞, 凛月一}, {1, 0}, 144 + 228},
        {{轮回斩}, {1, 1}, 120},
        {{轮回斩, 唐果一}, {1, 1}, 240},
        {{天崩地裂, 牛半山三}, {2, 0}, 200, StateIndex::牛半山护盾, 120},
        {{踏锋浴血, 岩刚二}, {1, 0}, 320, StateIndex::浴血},
        {{踏锋浴血, 勇往无前, 岩刚三}, {1, 0}, 240, StateIndex::勇往无前护盾, 300},
        {{踏锋浴血, 岩刚一}, {1, 0}, 240, StateIndex::浴血},
        {{怒雪狂歌, 付轻歌三}, {1, 0}, 168, StateIndex::寒霜护盾},
        {{夺魂友方, 炎舞二}, {1, 0}, 180, StateIndex::夺魂减伤},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(NameOf(c.skills.back()));
        Bout bout;
        Fighter &caster = bout.Caster(c.skills), &foe = bout.Foe({1, 0});
        ASSERT_TRUE(bout.Perform(caster, c.aim));
        EXPECT_NEAR(static_cast<double>(foe.combatStatistics.hurt), c.damage - 2, 2);
        if (c.own)
            EXPECT_EQ(caster.GetStateCount(*c.own), c.count);
    }
}

TEST_F(Performances, ThePureSwordIgnoresArmour)
{
    const auto hurt = [](std::vector<SkillIndex> skills, int defence)
    {
        Bout bout;
        Fighter &caster = bout.Caster(std::move(skills)), &foe = bout.Foe({1, 0});
        foe.data.battlerAttribute.defBase = defence;
        EXPECT_TRUE(bout.Perform(caster, {1, 0}));
        return foe.combatStatistics.hurt;
    };
    for (const SkillIndex art : {迅灵斩, 五灵剑阵})
    {
        EXPECT_LT(hurt({art}, 500), hurt({art}, 0));
        EXPECT_EQ(hurt({art, zud四}, 500), hurt({art}, 0));
    }
}

TEST_F(Performances, TheFlashReadiesTheDragonForWhoHasTheBond)
{
    for (const SkillIndex bond : {杨成三, 杨成二})
    {
        Bout bout;
        Fighter& caster = bout.Caster({瞬影闪, 苍龙坠, bond});
        caster.GetSkill(苍龙坠)->currentCD = 3;
        ASSERT_TRUE(bout.Perform(caster, {2, 0}));
        EXPECT_EQ(caster.GetSkill(苍龙坠)->currentCD, bond == 杨成三 ? 0 : 3);
    }
}

TEST_F(Performances, TheColdSpearGainsBySpeedAndFreezesTheWet)
{
    const struct
    {
        SkillIndex bond;
        float speed;
        int damage, marks, frozen;
    } cases[] = {
        {唐风一, 2, 240, 0, 0}, {唐风三, 2, 480, 4, 0}, {唐风三, 0.4f, 240, 1, 0}, {唐风二, 1, 276, 0, 1}};
    for (const auto& c : cases)
    {
        SCOPED_TRACE(NameOf(c.bond));
        Bout bout;
        Fighter &caster = bout.Caster({掠空寒枪, c.bond}), &foe = bout.Foe({1, 0});
        caster.data.battlerAttribute.atkSpd = c.speed;
        foe.AddState(StateIndex::潮湿, 14);
        ASSERT_TRUE(bout.Perform(caster, {1, 0}));
        EXPECT_NEAR(static_cast<double>(foe.combatStatistics.hurt), c.damage - 2, 2);
        EXPECT_EQ(foe.GetStateCount(StateIndex::寒枪), c.marks);
        EXPECT_EQ(foe.GetStateCount(StateIndex::冰冻), c.frozen);
    }
}

// A hit after the end of the track would leave everybody standing idle until it comes.
TEST_F(Performances, ThoseThatEndWithTheirTrackHaveHitByThen)
{
    const std::map<SkillIndex, Owner> owners = ActiveSkills();
    for (const SkillIndex index : {天崩地裂, 瞬影闪, 苍龙坠, 轮回斩, 千锋乱刃, 真炎狐火, 掠空寒枪})
    {
        SCOPED_TRACE(NameOf(index));
        const SkillData& skill = SkillConfig::GetSkillData(index);
        Bout bout;
        Fighter& caster = bout.Add({0, 0}, {index}, true, owners.at(index).look);
        caster.data.battlerAttribute.atkSpd = 5;
        Surround(bout, skill, owners.at(index), UsualAim(skill));
        bout.Begin(caster, UsualAim(skill));
        for (int frame = 0; frame < 1000 && caster.animator->Playing(); frame++)
            Bout::Pass(0.02f);
        const std::int64_t hurt = AllHurt(bout);
        Bout::Pass(2);
        EXPECT_GT(hurt, 0);
        EXPECT_EQ(AllHurt(bout), hurt);
    }
}

TEST_F(Performances, OnlyFellingTheUnhurtMakesTheSweepReadyAgain)
{
    for (const int life : {100, 99})
    {
        Bout bout;
        Fighter& caster = bout.Caster({扫枪式, 黎暮芸一});
        bout.Foe({1, 0}, 100).SetHp(life);
        ASSERT_TRUE(bout.Perform(caster, {1, 0}));
        EXPECT_EQ(caster.GetSkill(扫枪式)->currentCD, life == 100 ? 0 : 2);
    }
}

TEST_F(Performances, ThePoisonArrowUsesUpThePoison)
{
    Bout bout;
    Fighter &caster = bout.Caster({毒爆箭}), &foe = bout.Foe({2, 0});
    foe.AddState(StateIndex::中毒, 2);
    ASSERT_TRUE(bout.Perform(caster, {2, 0}));
    EXPECT_EQ(foe.combatStatistics.hurt, 184);
    EXPECT_FALSE(foe.GetState(StateIndex::中毒));
}

TEST_F(Performances, ThePoisonOfTheFallenBurstsOverTheirNeighbours)
{
    GameEnemy near(EnemyIndex::郊狼), far(EnemyIndex::郊狼);
    Bout bout;
    bout.aliveEnemyList = {&near, &far};
    bout.Place(near, {3, 1}, Direction::Left);
    bout.Place(far, {4, 0}, Direction::Left);
    Fighter& caster = bout.Caster({毒爆箭, 啸天二});
    bout.Foe({2, 0}, 10).AddState(StateIndex::中毒, 2);
    ASSERT_TRUE(bout.Perform(caster, {2, 0}));
    EXPECT_GT(near.combatStatistics.hurt, 100);
    EXPECT_EQ(near.GetStateCount(StateIndex::中毒), 2);
    EXPECT_EQ(far.combatStatistics.hurt, 0);
}

TEST_F(Performances, TheSwordArrayHastensFriendsNearBy)
{
    GameActor near(*ActorConfig::GetActorData(CharacterIndex::凛月)),
        far(*ActorConfig::GetActorData(CharacterIndex::戒空));
    Bout bout;
    bout.aliveActorList = {&near, &far};
    bout.Place(near, {-3, 0}, Direction::Right);
    bout.Place(far, {-4, 0}, Direction::Right);
    Fighter& caster = bout.Caster({五灵剑阵, zud三});
    caster.data.battlerAttribute.atkSpd = 2;
    const float before = near.GetAtkSpd();
    ASSERT_TRUE(bout.Perform(caster, {1, 0}));
    EXPECT_FLOAT_EQ(near.GetAtkSpd(), before + 0.25f);
    EXPECT_FALSE(far.GetState(StateIndex::五灵剑阵攻速));
}

TEST_F(Performances, TheWetFreezeMoreOften)
{
    const auto frozen = [](int wetness)
    {
        Bout bout;
        Fighter &caster = bout.Caster({冰魄术, 付轻歌一}), &foe = bout.Foe({1, 0});
        int times = 0;
        for (int i = 0; i < 20; i++)
        {
            foe.stateList.clear();
            foe.AddState(StateIndex::潮湿, wetness);
            bout.Perform(caster, {1, 0});
            times += foe.GetStateCount(StateIndex::冰冻);
        }
        return times;
    };
    EXPECT_LT(frozen(0), 10);
    EXPECT_LT(frozen(6), 20); // four times out of five
    EXPECT_EQ(frozen(8), 20);
}

TEST_F(Performances, WavesHitRowByRowAndSpareFriends)
{
    Bout bout;
    Fighter &caster = bout.Caster({汐潮怒涌}), &near = bout.Foe({1, -1}), &far = bout.Foe({-1, -5});
    Fighter &beside = bout.Foe({2, -2}), &ally = bout.Add({0, -3}, {}, true);
    bout.Begin(caster, {0, -2});
    ASSERT_TRUE(driver.WaitFor([&] { return near.combatStatistics.hurt > 0; }));
    EXPECT_EQ(far.combatStatistics.hurt, 0);
    Bout::Pass(2);
    EXPECT_EQ(far.combatStatistics.hurt, near.combatStatistics.hurt);
    EXPECT_EQ(beside.combatStatistics.hurt + ally.combatStatistics.hurt, 0);
}

TEST_F(Performances, TheTideHurtsWhereverItsWavesRise)
{
    Bout bout;
    Fighter &caster = bout.Caster({逐波踏浪}), &beside = bout.Foe({0, 1}), &onTheWay = bout.Foe({2, -1}),
            &behind = bout.Foe({-1, 0});
    ASSERT_TRUE(bout.Perform(caster, {3, 0}));
    EXPECT_EQ(beside.combatStatistics.hurt, 200);
    EXPECT_EQ(onTheWay.combatStatistics.hurt, 200);
    EXPECT_EQ(behind.combatStatistics.hurt, 0);
}

// SKILL_PICTURES names a folder for a strip of each; SKILL may name the only one that is wanted.
TEST_F(Performances, Pictures)
{
    const char *folder = std::getenv("SKILL_PICTURES"), *only = std::getenv("SKILL");
    if (!folder)
        GTEST_SKIP() << "SKILL_PICTURES names no folder";
    for (const auto& [index, owner] : ActiveSkills())
    {
        if (only && NameOf(index) != only)
            continue;
        const SkillData& skill = SkillConfig::GetSkillData(index);
        Bout bout;
        Fighter& caster = bout.Add({0, 0}, {index}, owner.companion, owner.look);
        Surround(bout, skill, owner, UsualAim(skill), "强盗");
        FilmStrip strip(*bout.ground, {1, 1.6f});
        bout.Begin(caster, UsualAim(skill));
        for (int i = 0; i < 200 && !bout.ended; i++)
        {
            Bout::Pass(0.06f);
            strip.Take();
        }
        strip.Write(std::string(folder) + "/" + std::string(NameOf(index)) + ".png");
    }
}
