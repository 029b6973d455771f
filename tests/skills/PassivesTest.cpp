#include "Bout.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/SkillConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Damage.h"

#include <gtest/gtest.h>

#include <set>

// The passives of the party and of its equipment.

namespace
{

using enum SkillIndex;
using enum AttributeType;
using State = StateIndex;
using Skills = std::vector<SkillIndex>;

// A companion or an enemy with the plain numbers of a Fighter: only those count as a side's living.
template <class Kind, class Data>
struct Plain : Kind
{
    template <class Index>
    Plain(Index any, const Skills& skills, int life) : Kind(any)
    {
        static_cast<BattlerData&>(data) = Fighter(skills).data;
        data.battlerAttribute.hpBase = life;
        this->templateData = &data;
        this->skillList.reset();
        this->RecoverAll();
    }
    const BattlerAttribute& GetBattlerAttribute() const override { return data.battlerAttribute; }

    Data data;
};
using Companion = Plain<GameActor, ActorData>;
using Opponent = Plain<GameEnemy, EnemyData>;

// The owner has 100 attack, 1000 HP, 500 MP, 20 rage and 40 move points, and criticals double.
struct Duel : Bout
{
    explicit Duel(const Skills& skills) : owner(Join({0, 0}, skills))
    {
        owner.data.battlerAttribute.movePonit = 40;
        owner.data.battlerAttribute.criDmgBase = 1;
        foe.data.battlerAttribute.movePonit = 30;
        owner.NotifySkills(&SkillHooks::BattlerStartNotify, owner);
        UpdateAllHalo();
    }
    ~Duel() override { ground->Destroy(); }

    Companion& Join(GridPos pos, const Skills& skills = {})
    {
        aliveActorList.push_back(&companions.emplace_back(CharacterIndex::萧凌云, skills, 1000));
        SetDown(companions.back(), pos);
        return companions.back();
    }
    Opponent& Oppose(GridPos pos, int life = 100000, const Skills& skills = {})
    {
        aliveEnemyList.push_back(&opponents.emplace_back(EnemyIndex::郊狼, skills, life));
        SetDown(opponents.back(), pos);
        return opponents.back();
    }
    void SetDown(GameBattler& battler, GridPos pos)
    {
        Place(battler, pos, battler.IsActor() ? Direction::Right : Direction::Left);
        ground->AddChild("fighter").Add<BattlerAnimator>(battler);
    }

    // What a stroke of 1000 takes from the first of its targets.
    int Strike(SkillIndex with = 普攻剑, std::vector<GameBattler*> targets = {})
    {
        if (targets.empty())
            targets = {&foe};
        GameSkill used(with);
        const int before = targets.front()->GetHp();
        owner.NotifySkills(&SkillHooks::SkillWillStartNotify, used, owner);
        MakeBatchDamage(owner, used, targets, {{1000}}, {.triggerEffect = used.IsAttack()});
        return before - targets.front()->GetHp();
    }
    // What a hit takes from the owner.
    int Suffer(float damage = 100)
    {
        GameSkill used(普攻剑);
        const int before = owner.GetHp();
        MakeBatchDamage(foe, used, {&owner}, {{damage}});
        return before - owner.GetHp();
    }
    void NextRound()
    {
        owner.NotifySkills(&SkillHooks::RoundEndNotify, owner);
        owner.UpdateStateRoundBeginOrEnd(false);
        owner.UpdateSkillCD();
        owner.NotifySkills(&SkillHooks::RoundStartNotify, owner);
    }
    void Kill(SkillIndex with = 普攻剑) { Strike(with, {&Oppose({-5, fallen++}, 1)}); }

    std::list<Companion> companions;
    std::list<Opponent> opponents;
    Companion& owner;
    Opponent& foe = Oppose({3, 0});
    int fallen = 0;
};

using Scene = std::function<void(Duel&)>;
constexpr SkillIndex attack = 普攻剑, art = 剑气斩, ultimate = 万剑诀;

const Scene plain = [](Duel&) {};
const Scene critical = [](Duel& d)
{
    d.owner.data.battlerAttribute.criBase = 1;
};
const Scene armoured = [](Duel& d)
{
    d.owner.data.battlerAttribute.defBase = 200;
};
const Scene inBlood = [](Duel& d)
{
    armoured(d);
    d.owner.AddState(State::浴血);
};
const Scene halfDead = [](Duel& d)
{
    d.owner.SetHp(500);
};
const Scene foeHalfDead = [](Duel& d)
{
    d.foe.SetHp(50000);
};
const Scene foeIsElite = [](Duel& d)
{
    d.foe.data.grade = EnemyGrade::Elite;
};
const Scene foeIsPossessed = [](Duel& d)
{
    d.foe.data.mutantFlag = true;
};
const Scene afterKill = [](Duel& d)
{
    d.Kill();
};

Scene FoeHas(State state, int count = 1)
{
    return [=](Duel& d)
    {
        d.foe.AddState(state, count);
    };
}

Scene WithMana(int mana)
{
    return [=](Duel& d)
    {
        d.owner.SetMp(mana);
    };
}

Scene AfterHits(int count)
{
    return [=](Duel& d)
    {
        for (int i = 0; i < count; i++)
            d.Suffer(1);
    };
}

// Parts are cut to whole numbers, so a point may be missing.
TEST(Passives, ChangeStrokesAsTheirTextsSay)
{
    const struct
    {
        Skills skills;
        Scene scene;
        SkillIndex with;
        std::vector<int> strokes; // in a row, within one round
    } cases[] = {
        {{五灵诀}, plain, attack, {1025}},
        {{五灵诀}, plain, art, {1000}},
        {{五灵诀, zud一}, critical, attack, {2180}},
        {{剑意}, plain, ultimate, {1000, 1000, 1400}},
        {{剑意, 萧凌云一, 萧凌云二}, plain, ultimate, {1000, 2260}},
        {{残月, 凛月一}, critical, attack, {1560}},
        {{陷阵, 牛半山二}, [](Duel& d) { d.Oppose({1, 1}), d.Oppose({0, -1}); }, attack, {1100}},
        {{孤胆, 杨成二}, plain, attack, {1450}},
        {{孤胆}, [](Duel& d) { d.Join({1, 1}); }, attack, {1000}},
        {{好战}, halfDead, attack, {1300}},
        {{淬毒, 唐彬一}, FoeHas(State::中毒, 5), art, {1090}},
        {{当先}, plain, attack, {1300, 1000}},
        {{当先, 黎暮芸一}, foeHalfDead, attack, {1500, 1000}},
        {{刚猛}, plain, attack, {1100}},
        {{火狐, 苏七七一}, plain, attack, {1081}},
        {{寒枪, 唐风一}, plain, art, {1000, 1056, 1112}},
        {{魔君友方, 呼延昭二}, plain, attack, {1565, 1000}},
        {{洛羽二}, plain, attack, {1000, 1120, 1240}},
        {{唐彬二}, FoeHas(State::中毒), attack, {1100}},
        {{炎舞一, 呼延昭一}, plain, attack, {1000, 1860}},
        {{紫电, 紫夜三}, FoeHas(State::引雷), attack, {1040}},
        {{岩刚一}, armoured, attack, {1000}},
        {{岩刚一}, inBlood, attack, {1100}},
        {{岩刚二}, inBlood, attack, {1000}},
        {{紫夜一}, plain, attack, {1000}},
        {{紫夜一}, FoeHas(State::麻痹), attack, {1200}},
        {{付轻歌二}, plain, attack, {1000}},
        {{付轻歌二}, FoeHas(State::潮湿), attack, {1350}},
        {{付轻歌二}, FoeHas(State::灼烧), attack, {1350}},

        {{盗贼套}, plain, attack, {1000}},
        {{盗贼套}, [](Duel& d) { d.foe.direction = Direction::Right; }, attack, {1150}},
        {{蝎尾针_涂毒, 蝎尾针_增伤}, critical, attack, {2040, 2060, 2060}},
        {{荒原猎弓}, plain, attack, {1060}},
        {{狼王节杖}, critical, art, {2025, 2000}},
        {{宗师套}, plain, attack, {1080}},
        {{五彩绣花鞋}, plain, attack, {1080}},
        {{残暴战斧}, plain, attack, {1120}},
        {{残暴战斧},
         [](Duel& d) { d.owner.SetHp(300), d.owner.data.battlerAttribute.criBase = -1; },
         attack,
         {1000}},
        {{佛骨戒}, foeHalfDead, attack, {1080}},
        {{青石套二}, armoured, art, {1120, 1000}},
        {{紫云弓, 紫云弓认主}, FoeHas(State::中毒, 3), art, {1045, 1000}},
        {{紫云弓, 紫云弓认主}, FoeHas(State::中毒, 4), art, {1090}},
        {{深渊毒刺, 深渊毒刺认主}, plain, attack, {1045, 1045}},
        {{神怒手套}, plain, attack, {920}},
        {{神行靴}, plain, attack, {1040}},
        {{骷髅项链}, afterKill, attack, {1200}},
        {{怒战套}, AfterHits(7), attack, {1300}},

        {{雪原套二}, armoured, art, {1080, 1000}},
        {{雪原套二}, armoured, attack, {1000}},
        {{雷鸣甲}, plain, art, {1060, 1000}},
        {{怒海权杖}, plain, art, {1015, 1000}},
        {{踏海靴}, plain, attack, {1000}},
        {{踏海靴}, FoeHas(State::潮湿), attack, {1150}},
        {{海潮套, 碧涛弓认主}, FoeHas(State::潮湿), attack, {1416}},
        {{风灵护手}, plain, attack, {1000}},
        {{风灵护手}, FoeHas(State::灼烧), attack, {1180}},

        {{盛势武器}, plain, attack, {1100}},
        {{惊雷剑}, plain, attack, {1095}},
        {{天罡剑}, plain, art, {1000}},
        {{天罡剑}, plain, ultimate, {1250}},
        {{青龙戟}, plain, attack, {1000}},
        {{青龙戟}, plain, art, {1060, 1000}},
        {{沥泉枪}, [](Duel& d) { d.Kill(art); }, art, {1000}},
        {{沥泉枪, 沥泉枪认主}, [](Duel& d) { d.Kill(art); }, art, {1300, 1000}},
        {{风影刃, 风影刃认主}, critical, attack, {2000, 2000, 2000, 3000}},
        {{赤炎战斧, 赤炎战斧认主}, plain, attack, {1150, 1150}},
        {{摧星弓}, plain, attack, {1000, 1150, 1300}},
        {{佛怒禅杖}, AfterHits(2), attack, {1100, 1000}},
        {{月辰流光杖}, plain, attack, {1000, 1100, 1100}},
        {{紫韵套}, WithMana(30), attack, {1300, 1300}},
        {{紫韵套}, WithMana(29), attack, {1000}},
        {{惊涛玄武套}, [](Duel& d) { AfterHits(2)(d), armoured(d); }, attack, {1000}},
        {{惊涛玄武套}, [](Duel& d) { AfterHits(3)(d), armoured(d); }, attack, {1200, 1000}},
        {{紫霄靴}, plain, art, {1400}},

        {{磷火刃}, FoeHas(State::灼烧, 3), attack, {1120}},
        {{玄武巨斧}, armoured, attack, {1040}},
        {{玄武巨斧}, armoured, art, {1000}},
        {{极影护腿}, plain, attack, {1010}},
        {{极影护腿}, plain, art, {1000}},

        {{毒匕寒光刃}, plain, attack, {1100}},
        {{毒匕寒光刃}, FoeHas(State::中毒, 300), attack, {1500}},
        {{天凰凤翎杖}, FoeHas(State::灼烧), attack, {1100, 1100}},
        {{碧海腾龙杖认主}, WithMana(400), attack, {800}},
        {{碧海腾龙杖认主}, WithMana(401), attack, {1300}},
        {{白鹭祥云戒}, plain, attack, {1500, 1000}},
        {{苍澜套二}, plain, attack, {1000}},
        {{苍澜套二}, plain, art, {1200}},
        {{苍澜套二}, plain, ultimate, {1300}},
        {{紫藤套}, plain, 迅灵斩, {1090}},
        {{黑衣尊者套}, plain, art, {2280, 1000}},
        {{黑衣尊者套}, WithMana(39), art, {1000}},
        {{赤练妖王套一, 赤练妖王套二}, FoeHas(State::中毒, 5), attack, {1320}},
        {{神医救世套一, 神医救世套二}, plain, attack, {1175}},
        {{天绝刀, 天绝刀认主}, critical, attack, {2120, 2000}},
        {{崩山裂地斧认主}, plain, attack, {1000}},
        {{崩山裂地斧认主}, halfDead, attack, {1300}},
        {{崩山裂地斧认主}, foeHalfDead, attack, {1000}},
        {{摧城掠阵枪}, foeHalfDead, attack, {1150}},
        {{冷月寒星}, plain, attack, {1000}},
        {{冷月寒星}, critical, attack, {2400}},
        {{鹤氅鹰羽套}, plain, attack, {1000}},
        {{鹤氅鹰羽套}, critical, attack, {3000}},
        {{梦舞霜华认主}, plain, attack, {1000}},
        {{梦舞霜华认主}, FoeHas(State::潮湿), attack, {1300}},
        {{擎天斩龙剑}, plain, attack, {1000}},
        {{擎天斩龙剑}, plain, art, {1120, 1000}},
        {{陨铁暗星戒}, armoured, attack, {1140}},
        {{陨铁暗星戒}, armoured, art, {1000}},

        {{金葵宝甲}, plain, attack, {1150}},
        {{金葵宝甲}, halfDead, attack, {1000}},
        {{曦月袍}, plain, art, {1000}},
        {{曦月袍}, plain, ultimate, {1280}},
        {{洪荒魔甲}, plain, attack, {1000}},
        {{洪荒魔甲}, foeIsElite, attack, {1320}},
        {{圣煌袍}, foeIsElite, attack, {1000}},
        {{魔鹰战甲}, plain, attack, {1000}},
        {{魔鹰战甲}, foeIsPossessed, attack, {1320}},
        {{狴犴神兽甲}, plain, attack, {1020}},
        {{狴犴神兽甲}, plain, art, {1000}},
        {{虹云戒}, plain, attack, {1000}},
        {{尘寰戒}, plain, attack, {1300}},
        {{云鲛袍}, [](Duel& d) { d.Strike(), d.NextRound(); }, art, {1420}},
        {{云鲛袍}, [](Duel& d) { d.Strike(art), d.NextRound(); }, art, {1000}},
        {{九五至尊袍}, [](Duel& d) { d.NextRound(), d.Strike(), d.Kill(), d.NextRound(); }, attack, {1550}},
        {{九五至尊袍}, [](Duel& d) { d.Strike(), d.NextRound(), d.Kill(); }, attack, {1000}},
        {{梦幻耳坠}, [](Duel& d) { d.NextRound(); }, attack, {2000, 2000}},
        {{梦幻耳坠}, [](Duel& d) { d.Strike(), d.NextRound(); }, attack, {1000}},
        {{清瑶碧影戒}, WithMana(300), attack, {1200}},
        {{云海归元戒}, plain, 迅灵斩, {1150}},
        {{暖阳红玉戒}, critical, attack, {2352}},
        {{天地乾坤镯}, [](Duel& d) { d.Join({2, 0}), d.Join({3, 1}), d.Join({4, 1}); }, attack, {1200}},
        {{追风逐影}, [](Duel& d) { d.owner.data.battlerAttribute.atkSpd = 1.5f; }, attack, {1050}},
        {{沉渊撼岳}, plain, attack, {1250}},
    };
    for (const auto& c : cases)
    {
        Duel duel(c.skills);
        c.scene(duel);
        for (const int expected : c.strokes)
            EXPECT_NEAR(duel.Strike(c.with), expected, 1)
                << NameOf(c.skills.front()) << " " << NameOf(c.with);
    }
}

TEST(Passives, ChangeWhatTheirOwnerTakes)
{
    const auto foeOn = [](GridPos cell)
    {
        return [=](Duel& d)
        {
            d.SetBattlerTilemapPos(d.foe, cell);
        };
    };
    const struct
    {
        Skills skills;
        Scene scene;
        int taken; // of 100
    } cases[] = {
        {{陷阵}, foeOn({1, 1}), 95},
        {{孤胆}, plain, 85},
        {{寒霜}, plain, 0},
        {{寒枪, 唐风一}, FoeHas(State::寒枪, 10), 88},
        {{妖艳友方}, plain, 100},
        {{妖艳友方}, [](Duel& d) { d.foe.data.isHuman = true; }, 80},
        {{唐果三}, halfDead, 82},
        {{唐风二}, FoeHas(State::潮湿), 90},
        {{}, [](Duel& d) { d.Join({0, 3}, {舍身}); }, 50},
        {{}, [](Duel& d) { d.Join({0, 4}, {舍身}), d.Oppose({0, 1}, 1000, {舍身}); }, 100},
        {{天蚕宝甲}, halfDead, 100},
        {{天蚕宝甲}, [](Duel& d) { d.owner.SetHp(399); }, 85},
        {{青石盾}, plain, 88},
        {{青石盾}, foeOn({-1, 0}), 104},
        {{青石盾}, foeOn({1, -1}), 100},
        {{惊潮巨斧认主}, [](Duel& d) { d.owner.AddState(State::潮湿, 40); }, 1},
        {{坤山乾玉护手}, plain, 80},
        {{坤山乾玉护手}, foeOn({2, 0}), 100},
        {{百鬼献祭袍}, plain, 110},
        {{金葵宝甲}, plain, 100},
        {{金葵宝甲}, halfDead, 85},
        // The dew heals its owner for himself and for each friend nearby.
        {{朝露剑, 朝露剑认主}, [](Duel& d) { halfDead(d), d.Join({2, 2}), d.Join({0, 3}); }, -100},
        {{仙灵宝衣}, [](Duel& d) { d.owner.SetHp(50); }, -600},
        {{仙灵宝衣}, [](Duel& d) { d.Suffer(5000), d.NextRound(), d.owner.SetHp(50); }, 50},
        {{碧海神剑, 碧海神剑认主}, AfterHits(9), 100},
        {{碧海神剑, 碧海神剑认主}, AfterHits(10), 0},
    };
    for (const auto& c : cases)
    {
        Duel duel(c.skills);
        c.scene(duel);
        EXPECT_NEAR(duel.Suffer(), c.taken, 1) << "case " << &c - cases;
    }
}

TEST(Passives, ShowInTheAttributes)
{
    const struct
    {
        Skills skills;
        Scene scene;
        AttributeType type;
        float bonus;
    } cases[] = {
        {{佛光, 戒空一, 神光甲}, [](Duel& d) { d.UpdateAllHalo(); }, FullStrengthen, 30},
        {{啸天一}, afterKill, DmgAddition, 0.5f},
        {{战狂}, halfDead, DmgAddition, 0},
        {{战狂}, [](Duel& d) { d.owner.SetHp(499); }, DmgAddition, 1},
        {{战狂}, [](Duel& d) { d.owner.SetHp(499); }, MovePointBase, 10},
        {{崩山裂地斧}, halfDead, CriBase, 0.3f},
        {{神幽赤练弓}, FoeHas(State::中毒, 100), AtkAddition, 0.2f},
        {{神幽赤练弓}, FoeHas(State::中毒, 400), AtkAddition, 0.6f},
        {{残暴战斧}, halfDead, CriBase, 0.1f},
        {{登云靴}, plain, AtkSpd, 0.12f},
        {{骷髅战斧, 骷髅战斧认主}, [](Duel& d) { d.Kill(), d.Kill(); }, AtkExtra, 90},
        {{无畏胫甲}, halfDead, DefExtra, 25},
        {{药王兜甲}, plain, AtkAddition, 0.12f},
        {{神护剑}, [](Duel& d) { d.Suffer(500); }, DefAddition, 0.2f},
        {{金龙腾云套},
         [](Duel& d) { d.NextRound(), d.Strike(), d.Strike(), d.NextRound(); },
         DmgAddition,
         0.3f},
        {{千蛛万毒弓}, FoeHas(State::中毒, 9), PoisonDmgAddition, 0.1f},
        {{真炎烈火斧},
         [](Duel& d) { d.Oppose({1, 1}).AddState(State::灼烧, 3), d.foe.AddState(State::灼烧); },
         DefAddition,
         0.15f},
        {{流光掩月弓}, [](Duel& d) { d.Oppose({6, 6}); }, AtkAddition, 0.24f},
        {{飞星神弓}, [](Duel& d) { d.Strike(art); }, AtkAddition, 0.2f},
        {{血蝴蝶吊坠}, [](Duel& d) { d.owner.SetHp(901); }, AtkExtra, 9},
        {{红莲战甲}, halfDead, AtkAddition, 0.25f},
        {{红莲战甲}, halfDead, DefAddition, 0},
        {{天魔甲}, afterKill, DefAddition, 0},
        {{天魔甲}, [](Duel& d) { d.Strike(attack, {&d.Join({0, 1})}); }, DefAddition, 0.05f},
        {{}, [](Duel& d) { d.Strike(attack, {&d.Join({0, 3}, {流彩金乌坠})}); }, DmgAddition, 0.5f},
    };
    for (const auto& c : cases)
    {
        Duel duel(c.skills);
        c.scene(duel);
        EXPECT_NEAR(duel.owner.GetExtraAttr(c.type), c.bonus, 1e-4) << "case " << &c - cases;
    }
}

TEST(Passives, OnceARoundIsForAllTargetsOfOneStroke)
{
    Duel duel({青龙戟});
    Opponent& second = duel.Oppose({4, 0});
    EXPECT_EQ(duel.Strike(art, {&duel.foe, &second}), 1060);
    EXPECT_EQ(second.GetHp(), duel.foe.GetHp());
    duel.NextRound();
    EXPECT_EQ(duel.Strike(art), 1060);
}

TEST(Passives, TheBlackRobesTakeManaOnlyForTheStrokeTheyStrengthen)
{
    Duel duel({黑衣尊者套});
    EXPECT_EQ(duel.Strike(attack), 1000);
    EXPECT_EQ(duel.Strike(art), 2280);
    EXPECT_EQ(duel.Strike(art), 1000);
    EXPECT_EQ(duel.owner.GetMp(), 460);
}

TEST(Passives, OnlyArtsThatHurtCostMoreThanTheySay)
{
    for (const SkillIndex piece : {黑衣尊者套, 紫藤套, 云海归元戒})
        for (const auto& [index, costs] : {std::pair{回蓝1, false}, {勇往无前, false}, {迅灵斩, true}})
        {
            Duel duel({piece});
            const int before = duel.owner.GetMp() + duel.owner.GetRp();
            GameSkill used(index);
            duel.owner.NotifySkills(&SkillHooks::SkillWillStartNotify, used, duel.owner);
            EXPECT_EQ(duel.owner.GetMp() + duel.owner.GetRp() < before, costs)
                << NameOf(piece) << " " << NameOf(index);
        }
}

TEST(Passives, FireSpreadsOnlyIfSomebodyBurns)
{
    Duel duel({夏菡柳一});
    Opponent& second = duel.Oppose({4, 0});
    duel.Strike(art, {&duel.foe, &second});
    EXPECT_TRUE(second.stateList.empty());
    duel.foe.AddState(State::灼烧, 3);
    duel.Strike(art, {&duel.foe, &second});
    EXPECT_EQ(duel.foe.GetStateCount(State::灼烧), 3);
    EXPECT_EQ(second.GetStateCount(State::灼烧), 3);
}

TEST(Passives, BloodTurnsIntoAShieldAndBack)
{
    Duel duel({唐果二});
    duel.NextRound();
    EXPECT_EQ(duel.owner.GetHp(), 300);
    EXPECT_EQ(duel.Suffer(), 0);
    duel.owner.NotifySkills(&SkillHooks::BattlerWillEndNotify, duel.owner);
    EXPECT_EQ(duel.owner.GetHp(), 900);
}

TEST(Passives, AKillEarnsOneMoreActionARound)
{
    Duel duel({凛月三});
    for (const bool finished : {false, true})
    {
        duel.Kill();
        duel.owner.acted = true;
        EXPECT_EQ(duel.owner.ActionFinishAfterAct(), finished);
        EXPECT_EQ(duel.owner.acted, finished);
    }
}

TEST(Passives, WhatKillsGatherStaysOnThePiece)
{
    Duel duel({噬魂饮血});
    GameSkill& skill = *duel.owner.GetSkillList().front();
    duel.Kill();
    EXPECT_TRUE(skill.GetDescription().ends_with("当前已增加0点。"));
    GameItem piece(ItemIndex::铁剑);
    piece.extraValue = 699;
    skill.belongItem = &piece;
    duel.Kill();
    EXPECT_EQ(duel.owner.GetMaxHp(), 1700);
    EXPECT_TRUE(skill.GetDescription().ends_with("当前已增加700点。"));
    skill.belongItem = nullptr;
}

TEST(Passives, WhoeverShowsTheirOwnerHearsWhatABlowHasSpentAndGathered)
{
    Duel duel({噬魂饮血, 魔君友方});
    GameItem piece(ItemIndex::铁剑);
    GameSkill& gathers = *duel.owner.GetSkill(噬魂饮血);
    gathers.belongItem = &piece;
    int life = 0, rest = 0;
    const auto listening = duel.owner.attributeChangeActions.Add(
        [&] { life = duel.owner.GetMaxHp(), rest = duel.owner.GetSkill(魔君友方)->currentCD; });
    duel.Kill();
    EXPECT_GT(life, 1000);
    EXPECT_EQ(life, duel.owner.GetMaxHp());
    EXPECT_EQ(rest, 1);
    gathers.belongItem = nullptr;
}

TEST(Passives, WhoBleedsHasNoLifeToShare)
{
    Duel duel({晨露});
    Companion& beside = duel.Join({1, 0});
    for (const int recovery : {30, -60})
    {
        beside.SetHp(100);
        duel.owner.AddState(State::神力符, {{HpRecoverBase, static_cast<float>(recovery)}});
        duel.NextRound();
        EXPECT_EQ(beside.GetHp(), 100 + std::max(recovery, 0));
    }
}

TEST(Passives, WhatComesLaterHasComeWhenTheCastEnds)
{
    for (const SkillIndex halberd : {雷煞破空戟, 紫电戟})
    {
        Duel duel({attack, halberd});
        Opponent& aimed = duel.Oppose({1, 0});
        Opponent& beside = duel.Oppose({2, 1});
        for (int tries = 0; tries < 30 && beside.GetHpRate() == 1; tries++)
            ASSERT_TRUE(duel.Perform(duel.owner, aimed.currentPos));
        const int lost = halberd == 紫电戟 ? 60 : 110;
        EXPECT_EQ(beside.GetHp(), 100000 - lost);
        Bout::Pass(3);
        EXPECT_EQ(beside.GetHp(), 100000 - lost);
        EXPECT_EQ(duel.foe.GetHpRate(), 1);
    }

    Duel duel({art, 和风});
    Companion& beside = duel.Join({3, 1});
    Companion& aslant = duel.Join({4, 1});
    beside.SetHp(100);
    aslant.SetHp(100);
    ASSERT_TRUE(duel.Perform(duel.owner, {3, 0}));
    EXPECT_EQ(beside.GetHp(), 132);
    EXPECT_EQ(aslant.GetHp(), 100);
}

bool HasHooks(const SkillHooks& hooks)
{
    SkillHooks twice = hooks;
    return !twice.Merge(hooks);
}

TEST(Passives, EachDoesSomething)
{
    // These have no hooks of their own: the skills that they strengthen, or the formula of damage, look for
    // them.
    const std::set<SkillIndex> askedFor = {
        zud一,        zud三,      zud四,        顾梦瑶一, 顾梦瑶二,   凛月一,       牛半山二,     牛半山三,
        杨成二,       杨成三,     洛羽三,       啸天二,   戒空一,     戒空二,       戒空三,       夏菡柳三,
        唐彬一,       沈清雨三,   封玲露二,     黎暮芸一, 岩刚二,     岩刚三,       紫夜二,       紫夜三,
        付轻歌一,     付轻歌三,   唐风一,       唐风三,   呼延昭二,   炎舞二,       朝露剑认主,   夺魂刃认主,
        骷髅战斧认主, 紫云弓认主, 幽冥权杖认主, 赌神,     风影刃认主, 霄云武器认主, 碧海神剑认主, 天绝刀认主,
        百战金甲,     青冥宝甲,   神光甲};
    for (const SkillIndex index : Members<SkillIndex>())
    {
        const SkillData& skill = SkillConfig::GetSkillData(index);
        if (skill.isActive || (skill.description.empty() && index < 装备技能1) || index == 装备技能1)
            continue;
        const bool acts = HasHooks(skill.hooks) || !skill.immuneList.empty() || skill.ignoreZOC ||
                          skill.changeMaxDistance > 0;
        EXPECT_NE(acts, askedFor.contains(index)) << NameOf(index);
        const std::string text = GameSkill(index).GetDescription();
        EXPECT_TRUE(text.ends_with("。")) << NameOf(index);
        for (const char* slip : {"DES", ".rounds", ".stacks", "叠加0层", "持续0回合"})
            EXPECT_EQ(text.find(slip), text.npos) << text;
    }
}

} // namespace
