#include "Errors.h"
#include "OwnTables.h"
#include "config/names/EnemyIndex.h"
#include "config/names/ItemIndex.h"
#include "config/registries/EnemyConfig.h"
#include "content/EnemyTier.h"
#include "foundation/telling/GameRewards.h"
#include "model/GameItem.h"

#include "Random.h"

#include <gtest/gtest.h>

namespace
{

const EnemyData& Enemy(EnemyIndex index)
{
    return EnemyConfig::GetEnemyData(index);
}

bool IsDivider(EnemyIndex index)
{
    return NameOf(index).ends_with("分隔线") || NameOf(index).ends_with("分割线") || index == EnemyIndex{-1};
}

std::string Spoken(const std::vector<SkillIndex>& skills)
{
    std::string text;
    for (const SkillIndex skill : skills)
        text += (text.empty() ? "" : " ") + std::string(NameOf(skill));
    return text;
}

TEST(Enemies, EveryKindIsReadyForBattle)
{
    const Errors errors;
    const EnemyConfig fresh;
    int kinds = 0;
    for (const EnemyIndex index : Members<EnemyIndex>())
    {
        if (IsDivider(index))
            continue;
        SCOPED_TRACE(NameOf(index));
        const EnemyData& enemy = Enemy(index);
        ASSERT_EQ(enemy.index, index);
        kinds++;
        EXPECT_FALSE(enemy.battlerName.empty());
        EXPECT_EQ(enemy.battlerName.find('_'), std::string::npos);
        const BattlerAttribute& attribute = enemy.battlerAttribute;
        EXPECT_GT(std::min({attribute.hpBase, attribute.mpBase, attribute.atkBase, attribute.defBase}), 0);
        EXPECT_FALSE(enemy.skillIndexes.empty());
        EXPECT_GT(enemy.exp, 0);
        EXPECT_GT(enemy.gold, 0);

        const auto drops = enemy.GetDorpItems();
        EXPECT_GE(drops.size(), 2u);
        for (const EnemyDropItem& drop : drops)
            EXPECT_FALSE(drop.dropEntries.empty());
    }
    EXPECT_GE(kinds, 488);
    EXPECT_EQ(errors.said, std::vector<std::string>());
}

TEST(Enemies, ValuesFollowFromRowFamilyAndTier)
{
    using enum EnemyIndex;
    using enum EnemyGrade;
    struct Case
    {
        EnemyIndex index;
        const char* name;
        EnemyGrade grade;
        int level, hp, atk, def, exp, gold;
        const char* skills;
    };
    for (const Case& c : {
             Case{野猪王_魔, "野猪王", BOSS, 1, 2500, 120, 120, 20, 10, "普攻通用1 皮糙肉厚"},
             {古城魔族统领, "魔族统领", BOSS, 1, 2800, 120, 120, 30, 10,
              "普攻斧 魔族统领_连刺 魔族统领_盾劈"},
             {风狼头领, "风狼头领", Elite, 1, 600, 68, 68, 10, 5, "普攻通用1 狂风爪击 无视阻挡 激怒"},
             {赤炎蝎王, "赤炎蝎王", BOSS, 1, 3200, 180, 200, 50, 20, "普攻通用1 赤炎刺击 赤焰风暴"},
             {鼠妖刺客, "鼠妖", Minion, 2, 1100, 100, 120, 8, 5, "普攻剑 鼠妖_二连击 鼠患 无视阻挡"},
             {武僧精英_魔, "武僧", Elite, 2, 10000, 230, 230, 15, 6, "普攻通用2 狮吼功_武僧魔"},
             {骷髅将军_魔, "骷髅将军", BOSS, 3, 120000, 660, 660, 110, 40, "普攻通用2 骷髅将军_盾劈 遗骨"},
             {雪猿, "雪猿", Minion, 3, 8000, 350, 350, 32, 10, "普攻通用2 雪猿_雪球 无视防御一"},
             {雪猿王, "雪猿王", BOSS, 3, 60000, 660, 660, 125, 40, "普攻通用2 雪猿王_雪球 无视防御二"},
             {申屠狂_魔, "申屠狂", BOSS, 3, 250000, 1000, 1000, 200, 50, "普攻通用2 申屠连击 烈火崩山 战狂"},
             {杀手弩_魔, "罗刹堂杀手", Minion, 4, 63000, 760, 610, 43, 13,
              "普攻射箭 杀手_连射 杀手_贯射 杀手"},
             {炎魔叉精英_魔, "古魔", Elite, 5, 1120000, 1950, 1950, 120, 32, "普攻枪 火刺 炎魔一"},
             {古魔冰, "寒獗", BOSS, 5, 4000000, 3000, 3000, 300, 80, "普攻枪 冰刺 冰跳劈 冰魔二"},
             {试炼_虾兵统领, "虾统领", BOSS, 5, 8000000, 5000, 3000, 300, 50,
              "普攻枪 虾兵统领_竖劈 虾兵统领_猛击 海之力_试炼 试炼之力2"},
         })
    {
        SCOPED_TRACE(NameOf(c.index));
        const EnemyData& enemy = Enemy(c.index);
        EXPECT_EQ(enemy.battlerName, c.name);
        EXPECT_EQ(enemy.grade, c.grade);
        EXPECT_EQ(EnemyTier::Of(c.index).level, c.level);
        EXPECT_EQ(enemy.battlerAttribute.hpBase, c.hp);
        EXPECT_EQ(enemy.battlerAttribute.atkBase, c.atk);
        EXPECT_EQ(enemy.battlerAttribute.defBase, c.def);
        EXPECT_EQ(enemy.exp, c.exp);
        EXPECT_EQ(enemy.gold, c.gold);
        EXPECT_EQ(Spoken(enemy.skillIndexes), c.skills);
    }

    const EnemyData& possessed = Enemy(鼠妖_魔);
    EXPECT_TRUE(possessed.mutantFlag && !possessed.inAtlas);
    EXPECT_EQ(possessed.originIndex, 鼠妖);
    EXPECT_EQ(Enemy(圣天教长老).battlerAttribute.mpRecoverBase, 12);
    EXPECT_FLOAT_EQ(Enemy(海龟).battlerAttribute.poisonDmgReduce, 0.1f);
    EXPECT_EQ(Enemy(龙宫虾兵统领_魔).battlerAttribute.strengthPoint.waterStrengthenPoint, 20);
    EXPECT_EQ(Enemy(岳野1).GradeColorString(), "<color=#C080FF>精英</color>");
}

TEST(Enemies, SingleOnesStrayWithinTheirBoundsAndGrowWithDifficulty)
{
    stage::Random::Seed(3);
    const EnemyData& ape = Enemy(EnemyIndex::雪猿); // 8000 life, attack 350, strays by a tenth
    int least = ape.battlerAttribute.hpBase, most = 0;
    for (int i = 0; i < 2000; i++)
    {
        const BattlerAttribute single = ape.GetRandomAttribute(1);
        least = std::min(least, single.hpBase);
        most = std::max(most, single.hpBase);
        EXPECT_EQ(single.mpBase, 400);
    }
    EXPECT_EQ(ape.GetMinAttribute(1).hpBase, 7200);
    EXPECT_EQ(ape.GetMaxAttribute(1).hpBase, 8800);
    EXPECT_GE(least, 7200);
    EXPECT_LT(least, 7300);
    EXPECT_LE(most, 8800);
    EXPECT_GT(most, 8700);

    EnemyData steady;
    steady.extraData = {.hpScope = 0, .atkScope = 0, .defScope = 0, .randomSkillList = {}};
    steady.battlerAttribute.atkBase = 100;
    steady.battlerAttribute.strengthPoint.fullStrengthenPoint = 20;
    steady.index = EnemyIndex::强盗刀;
    EXPECT_EQ(steady.GetRandomAttribute(0).atkBase, 80);
    EXPECT_EQ(steady.GetRandomAttribute(3).atkBase, 125);
    EXPECT_EQ(steady.GetRandomAttribute(11).strengthPoint.fullStrengthenPoint, 0);
    EXPECT_EQ(steady.GetRandomAttribute(12).strengthPoint.fullStrengthenPoint, 20);
    EXPECT_EQ(steady.GetMaxAttribute(1).strengthPoint.fullStrengthenPoint, 20);
    steady.index = EnemyIndex::恶霸;
    EXPECT_EQ(steady.GetRandomAttribute(3).atkBase, 120);
}

TEST(Enemies, RewardsComeByChanceAndWeight)
{
    const EnemyData& king = Enemy(EnemyIndex::石巨人BOSS); // always leaves one stone or two
    EXPECT_EQ(king.GetDorpItems().size(), 7u);
    EXPECT_EQ(Enemy(EnemyIndex::石巨人BOSS_魔).GetDorpItems().size(), 14u);
    const GameRewards bare = king.GetRewards(0);
    EXPECT_TRUE(bare.items.empty());
    EXPECT_EQ(bare.exp, 50);
    EXPECT_EQ(bare.gold, 15);

    stage::Random::Seed(5);
    constexpr int fights = 20000;
    double single = 0, twin = 0, strengthening = 0;
    for (int i = 0; i < fights; i++)
        for (const GameItemPtr& item : king.GetRewards(1).items)
        {
            single += item->itemIndex == ItemIndex::石块 && item->count == 1;
            twin += item->itemIndex == ItemIndex::石块 && item->count == 2;
            strengthening += item->itemIndex == ItemIndex::强化石_1;
            EXPECT_FALSE(item->mutantAtrribute);
        }
    EXPECT_EQ(single + twin, fights);
    EXPECT_NEAR(single / fights, 2.0 / 3, 0.01);
    EXPECT_NEAR(strengthening / fights, 0.15 * 50 / 60, 0.01);

    // The demons mark a good third of the equipment, and nothing else.
    double pieces = 0, marked = 0;
    for (int i = 0; i < 5000; i++)
        for (const GameItemPtr& item : Enemy(EnemyIndex::石巨人BOSS_魔).GetRewards(1).items)
        {
            const bool equipment = item->itemType() == ItemType::装备;
            pieces += equipment;
            marked += item->mutantAtrribute.has_value();
            EXPECT_TRUE(equipment || !item->mutantAtrribute);
        }
    EXPECT_NEAR(marked / pieces, 0.35, 0.02);

    // Twice the rate makes an even chance certain.
    const auto left = Enemy(EnemyIndex::野猪).GetRewards(2).items;
    EXPECT_TRUE(std::ranges::any_of(
        left, [](const GameItemPtr& item)
        { return item->itemIndex == ItemIndex::野猪肉 || item->itemIndex == ItemIndex::野猪獠牙; }));
}

TEST(Enemies, AWrongRowIsNamedAndLeftOut)
{
    const OwnTables tables;
    tables.Write("enemies", "name\tfamily\thp\tskills\n"
                            "野猪\t野猪\t180/x\t普攻通用1\n"
                            "野猪迅\t家猪\t320\t普攻通用1\n"
                            "野猪猛\t野猪\t400\t普攻通用1\n"
                            "野猪猛\t野猪\t400\t普攻通用1\n");
    const Errors errors;
    const std::vector<std::string>& said = errors.said;

    EnemyConfig::SetInstance(std::make_unique<EnemyConfig>());
    EXPECT_EQ(EnemyConfig::GetEnemyDataDic().size(), 2u);
    ASSERT_EQ(said.size(), 3u);
    EXPECT_NE(said[0].find("enemies.tsv:2: hp"), std::string::npos) << said[0];
    EXPECT_NE(said[1].find("enemies.tsv:3: no family \"家猪\""), std::string::npos) << said[1];
    EXPECT_NE(said[2].find("enemies.tsv:5: "), std::string::npos) << said[2];
    // Something harmless stands in for an enemy whose row is left out, so that its battles still work.
    EXPECT_EQ(Enemy(EnemyIndex::野猪).battlerAttribute.hpBase, 1);

    EnemyConfig::SetInstance(nullptr);
}

} // namespace
