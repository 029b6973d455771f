#include "Errors.h"
#include "Random.h"
#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/RandomAttrType.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "npc/GameCharacter.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"

#include "Driver.h"

#include <gtest/gtest.h>

using enum ItemIndex;

namespace
{

using Pieces = std::vector<std::pair<ItemIndex, int>>;

Pieces PiecesOf(const GameItemList& items)
{
    Pieces pieces;
    for (const GameItemPtr& item : items)
        pieces.emplace_back(item->itemIndex, item->count);
    return pieces;
}

// Some equipment that passes the test.
template <class Test>
GameItemPtr Find(Test test)
{
    for (const ItemIndex index : Members<ItemIndex>())
        if (const ItemData* kind = ItemConfig::GetItemData(index);
            kind && kind->type == ItemType::装备 && test(*kind))
            return MakeItem(index);
    ADD_FAILURE() << "no such equipment";
    return MakeItem(铁剑);
}

GameItemPtr OfLevel(int level, int grade)
{
    return Find([=](const ItemData& kind) { return kind.level == level && kind.grade == grade; });
}

class Items : public testing::Test
{
protected:
    void SetUp() override
    {
        GameParty::ItemList().clear();
        GameParty::GainGold(-GameParty::Gold());
    }
    void TearDown() override { SetUp(); }
    void Give(ItemIndex kind, int count) { GameParty::GainItem(MakeItem(kind, count)); }

    stage::Driver driver; // refusals are shown
};

TEST_F(Items, StacksOfAKindBecomeOne)
{
    GameItemList list;
    GameItem::GainItem(list, MakeItem(金疮药, 50000));
    GameItem::GainItem(list, MakeItem(金疮药, 60000));
    GameItem::GainItem(list, MakeItem(止血草, 0));
    EXPECT_EQ(PiecesOf(list), (Pieces{{金疮药, GameItem::ItemMaxCount}}));

    // Things with a shop's own price stay apart from others, and a stack of -1 has no end.
    list.push_back(std::make_shared<GameItem>(金疮药, -1, 5));
    GameItem::GainItem(list, std::make_shared<GameItem>(金疮药, 7, 5));
    GameItem::LoseItem(list, std::make_shared<GameItem>(金疮药, 7, 5), true);
    EXPECT_EQ(PiecesOf(list), (Pieces{{金疮药, GameItem::ItemMaxCount}, {金疮药, -1}}));
    EXPECT_EQ(list.back()->GetCountString(), "∞");
}

TEST_F(Items, OnlyTheFirstStackPays)
{
    GameItemList list{MakeItem(金疮药, 3), std::make_shared<GameItem>(金疮药, 9, 5)};
    GameItem::LoseItem(list, MakeItem(金疮药, 5));
    EXPECT_EQ(PiecesOf(list), (Pieces{{金疮药, 9}}));
}

TEST_F(Items, PiecesWithAHistoryAreNeverMistaken)
{
    const GameItemPtr sword = MakeItem(铁剑, 5), other = MakeItem(铁剑);
    EXPECT_EQ(sword->count, 1);
    GameItemList list{sword, other};
    GameItem::LoseItem(list, MakeItem(铁剑));
    EXPECT_EQ(list.size(), 2u);
    GameItem::LoseItem(list, other);
    EXPECT_EQ(list, GameItemList{sword});
}

TEST_F(Items, TheBagIsSorted)
{
    GameParty::GainItemList(
        {MakeItem(金疮药), MakeItem(强化石_1), MakeItem(木弓), MakeItem(铁剑), MakeItem(止血草)});
    EXPECT_EQ(PiecesOf(GameParty::ItemList()),
              (Pieces{{铁剑, 1}, {木弓, 1}, {止血草, 1}, {金疮药, 1}, {强化石_1, 1}}));
}

TEST_F(Items, AnUnknownKindIsNothing)
{
    const Errors errors;
    EXPECT_EQ(MakeItem(ItemIndex{99})->itemIndex, 传送符);
    EXPECT_EQ(MakeItem(ItemIndex{98})->itemData->index, Item_null);
    // An unknown mutation is logged and ignored, too.
    const GameItemPtr sword = MakeItem(铁剑);
    sword->mutantAtrribute = MutantAtrribute{999};
    sword->Loaded();
    EXPECT_FALSE(sword->GetMutantAttribute());
    EXPECT_EQ(errors.said.size(), 2u);
}

TEST_F(Items, StrengtheningTakesMoreAndMore)
{
    const struct
    {
        int level, grade, step, gold;
        Pieces materials;
    } cases[] = {{1, 1, 0, 10, {{强化石_1, 2}, {灵力粉尘, 2}}},
                 {2, 1, 5, 20, {{强化石_2, 3}, {灵力粉尘, 8}}},
                 {2, 1, 10, 20, {{强化石_3, 4}, {灵力粉尘, 13}, {灵力精粹, 1}}},
                 {5, 4, 19, 100, {{强化石_4, 14}, {灵力粉尘, 29}, {灵力精粹, 4}}},
                 {5, 4, 20, 0, {}}};
    for (const auto& c : cases)
    {
        const GameItemPtr piece = OfLevel(c.level, c.grade);
        piece->strengthenLevel = c.step;
        EXPECT_EQ(piece->GetStrengthenGold(), c.gold) << c.level << " " << c.step;
        EXPECT_EQ(PiecesOf(piece->GetStrengthenMaterials()), c.materials) << c.level << " " << c.step;
    }
}

TEST_F(Items, StrengtheningPaysOnlyForWhatItDoes)
{
    const GameItemPtr piece = OfLevel(1, 1);
    Give(强化石_1, 2);
    Give(灵力粉尘, 2);
    EXPECT_FALSE(piece->DidStrengthen());
    GameParty::GainGold(10);
    EXPECT_TRUE(piece->DidStrengthen());
    EXPECT_EQ(piece->strengthenLevel, 1);
    EXPECT_EQ(GameParty::Gold(), 0);
    EXPECT_TRUE(GameParty::ItemList().empty());

    EXPECT_EQ(GameItem::GetStrengthenAdditionValue(3, {AttributeType::AtkBase, 25}), 6);
    EXPECT_EQ(GameItem::GetStrengthenAdditionValue(3, {AttributeType::AtkBase, 5}), 3);
    EXPECT_FLOAT_EQ(GameItem::GetStrengthenAdditionValue(3, {AttributeType::DmgAddition, 0.5f}), 0.003f);
}

TEST_F(Items, ADismantledPieceGivesBackWhatWentIntoIt)
{
    const GameItemPtr piece = OfLevel(1, 1);
    EXPECT_EQ(PiecesOf(piece->GetResolveMaterials()), (Pieces{{灵力粉尘, 2}}));
    piece->strengthenLevel = 4; // which took ten stones
    piece->mutantAtrribute.emplace();
    EXPECT_EQ(PiecesOf(piece->GetResolveMaterials()), (Pieces{{灵力粉尘, 2}, {强化石_1, 8}, {魔化之源, 1}}));

    EXPECT_EQ(PiecesOf(MakeItem(迅风魂石_2_3)->GetResolveMaterials()),
              (Pieces{{魂石碎片, 5}, {魂石核心, 1}}));

    // A sword of level 6 and the fifth grade, by itself and in the other piece.
    const GameItemPtr myth = MakeItem(风月花雨剑);
    EXPECT_EQ(PiecesOf(myth->GetResolveMaterials()), (Pieces{{灵力粉尘, 15}, {灵力精粹, 3}, {赋神石, 2}}));
    piece->mythItem = myth;
    EXPECT_EQ(PiecesOf(piece->GetResolveMaterials()),
              (Pieces{{灵力粉尘, 17}, {强化石_1, 8}, {灵力精粹, 3}, {赋神石, 2}, {魔化之源, 1}}));
}

TEST_F(Items, ReforgingTakesTheChosenAffixes)
{
    const auto rich = [](const ItemData& kind)
    {
        return kind.randomAttrTypeList.size() >= 2;
    };
    const GameItemPtr piece = Find(rich), material = Find(rich);
    const std::vector<RandomAttrData> before = piece->randomDatas;
    material->randomDatas[1] = {7, 900};
    EXPECT_FALSE(piece->DidReforge(material, {0, 1})); // not in the bag
    GameParty::GainItem(material);
    EXPECT_TRUE(piece->DidReforge(material, {0, 1}));
    EXPECT_EQ(piece->randomDatas[0], before[0]);
    EXPECT_EQ(piece->randomDatas[1], (RandomAttrData{7, 900}));
    EXPECT_TRUE(GameParty::ItemList().empty());
}

TEST_F(Items, AMutationMovesToAnotherPieceButNotToItsOwn)
{
    const GameItemPtr source = OfLevel(3, 3), target = OfLevel(3, 2);
    const GameItemPtr alike = MakeItem(source->itemIndex);
    EXPECT_EQ(PiecesOf(source->GetMutantTransferMaterials(*target)),
              (Pieces{{魔化之源, 16}, {灵力粉尘, 56}}));
    EXPECT_EQ(source->GetMutantTransferMaterials(*alike).front()->count, 4);
    EXPECT_TRUE(source->GetMutantTransferMaterials(*OfLevel(2, 2)).empty());

    Give(魔化之源, 99);
    Give(灵力粉尘, 99);
    source->mutantAtrribute = {5, 0};
    EXPECT_FALSE(source->DidMutantTransfer(*source));
    EXPECT_TRUE(source->mutantAtrribute);
    EXPECT_TRUE(source->DidMutantTransfer(*target));
    EXPECT_FALSE(source->mutantAtrribute);
    EXPECT_EQ(target->mutantAtrribute->index, 5);
    EXPECT_EQ(GameParty::GetCountOfItem(魔化之源), 83);
}

TEST_F(Items, AMythMovesIntoAPieceOfItsKind)
{
    const GameItemPtr myth = MakeItem(风月花雨剑), sword = MakeItem(铁剑), bow = MakeItem(木弓);
    ASSERT_TRUE(myth->IsMyth());
    EXPECT_FALSE(myth->CanMythGrant(bow.get(), true));
    EXPECT_FALSE(sword->CanMythGrant(MakeItem(铁剑).get(), true));

    GameParty::GainItemList({myth, sword, MakeItem(赋神石, 50), MakeItem(灵力粉尘, 500)});
    bool done = false;
    myth->MythGrant(sword, true, [&](bool granted) { done = granted; });
    EXPECT_TRUE(done);
    EXPECT_EQ(sword->mythItem, myth);
    EXPECT_FALSE(GameParty::Has(*myth));
    EXPECT_EQ(sword->GetAllSkillList().size(),
              sword->GetSkillList().size() + myth->itemData->mythData.skillList.size());

    // The next myth replaces this one, which comes back into the bag.
    const GameItemPtr second = MakeItem(净魂斩魄刀);
    GameParty::GainItem(second);
    second->MythGrant(sword, true, {});
    EXPECT_TRUE(GameParty::Has(*myth));
}

TEST_F(Items, PillsHelpOnlySoOften)
{
    GameActor& hero = *ActorConfig::GetGameActor(CharacterIndex::zud);
    GameCharacter who(CharacterIndex::zud);
    const GameItemPtr pills = MakeItem(气血丹, 99);
    GameParty::GainItem(pills);
    int taken = 0;
    for (int i = 0; i < 50; i++)
        pills->Use(&who, [&](bool used) { taken += used; });
    EXPECT_EQ(taken, pills->itemData->dataValue1);
    EXPECT_TRUE(pills->itemData->Description().ends_with("每人至多服用" + std::to_string(taken) + "次。"));
    EXPECT_EQ(PiecesOf(hero.pelletList), (Pieces{{气血丹, taken}}));
    EXPECT_EQ(GameParty::GetCountOfItem(气血丹), 99 - taken);
    hero.pelletList.clear();
}

TEST_F(Items, TheLastPillLastsUntilItIsSwallowed)
{
    GameCharacter who(CharacterIndex::zud);
    Give(气血丹, 1);
    const std::weak_ptr<GameItem> pill = GameParty::ItemList()[0];
    bool lasted = false;
    GameParty::ItemList()[0]->Use(&who, [&](bool used) { lasted = used && !pill.expired(); });
    EXPECT_TRUE(lasted);
    EXPECT_TRUE(GameParty::ItemList().empty());
    GameItemList& taken = ActorConfig::GetGameActor(CharacterIndex::zud)->pelletList;
    EXPECT_EQ(PiecesOf(taken), (Pieces{{气血丹, 1}}));
    taken.clear();
}

TEST_F(Items, AListCanLoseAllThatItHolds)
{
    GameItemList shelf{MakeItem(铁剑), MakeItem(止血草, 3), MakeItem(木弓), MakeItem(包子, 2)};
    GameItem::LoseItemList(shelf, shelf);
    EXPECT_EQ(PiecesOf(shelf), Pieces{});
}

TEST(Affixes, PoolsAreAsSavesKnowThem)
{
    const struct
    {
        RandomAttrType pool;
        std::size_t size, position;
        AttributeEntry entry;
    } cases[] = {{RandomAttrType::三阶普通, 41, 0, {AttributeType::HpExtra, 80}},
                 {RandomAttrType::五阶普通, 41, 40, {AttributeType::IgnoreDefPercent, 0.1f}},
                 {RandomAttrType::二阶稀有, 43, 4, {AttributeType::RpRecover, 3}},
                 {RandomAttrType::四阶稀有, 43, 29, {AttributeType::RoleDmgMagician, 0.35f}},
                 {RandomAttrType::魂石随机_5, 40, 18, {AttributeType::DmgAddition, 0.07f}},
                 {RandomAttrType::魂石基础_4_2, 3, 1, {AttributeType::AtkExtra, 32}},
                 {RandomAttrType::神话随机, 41, 26, {AttributeType::FullStrengthen, 13.5f}},
                 {RandomAttrType::流云断刃, 6, 5, {AttributeType::WaterStrengthen, 25}}};
    for (const auto& c : cases)
    {
        const auto& pool = RandomAttrEntry::GetRandomAttrList(c.pool);
        ASSERT_GE(pool.size(), c.size) << NameOf(c.pool);
        EXPECT_EQ(pool[c.position].type, c.entry.type) << NameOf(c.pool);
        EXPECT_FLOAT_EQ(pool[c.position].value, c.entry.value) << NameOf(c.pool);
    }
    for (const RandomAttrType pool : Members<RandomAttrType>())
        EXPECT_FALSE(RandomAttrEntry::GetRandomAttrList(pool).empty()) << NameOf(pool);
}

TEST(Affixes, TheRollSaysWhatTheyAreWorth)
{
    const auto worth = [](RandomAttrData data)
    {
        return RandomAttrEntry::GetAttributeEntry(RandomAttrType::三阶普通, data);
    };
    EXPECT_EQ(worth({0, 1000})->value, 80);
    EXPECT_EQ(worth({0, 500})->value, 48);
    EXPECT_EQ(worth({0, 0})->value, 16);
    EXPECT_EQ(worth({0, 1200})->value, 93);
    EXPECT_FALSE(worth({999, 1000}));
    EXPECT_FALSE(worth({-1, 1000}));
}

TEST(Affixes, ShowHowGoodTheyAre)
{
    const auto isOf = [](int grade, int roll)
    {
        constexpr RandomAttrType pool = RandomAttrType::三阶普通;
        const RandomAttrData data{0, roll};
        const auto entry = RandomAttrEntry::GetAttributeEntry(pool, data);
        return entry->GetEntryColor(pool, data) == GameConfig::GetItemColor(grade);
    };
    EXPECT_TRUE(isOf(1, 250));
    EXPECT_TRUE(isOf(2, 300));
    EXPECT_TRUE(isOf(3, 750));
    EXPECT_TRUE(isOf(4, 1000));
    EXPECT_TRUE(isOf(5, 1100));
}

TEST(Affixes, HarderRunsKnowLuckierOnes)
{
    int& difficulty = GameParty::partyData->level;
    const auto rolls = [&](RandomAttrType pool, int level)
    {
        difficulty = level;
        int lucky = 0, best = 0;
        for (int i = 0; i < 20000; i++)
        {
            const int roll = RandomAttrEntry::GetRandomAttributeData(pool).value;
            lucky += roll > 1000;
            best = std::max(best, roll);
        }
        difficulty = 0;
        return std::pair(lucky, best);
    };
    stage::Random::Seed(1);
    EXPECT_EQ(rolls(RandomAttrType::一阶普通, 1), std::pair(0, 1000));
    const auto [lucky, best] = rolls(RandomAttrType::一阶普通, 3);
    EXPECT_NEAR(lucky, 4000, 200);
    EXPECT_EQ(best, 1300);
    EXPECT_EQ(rolls(RandomAttrType::神话随机, 3).second, 1240);
}

TEST(Mutations, GrowWithThePiece)
{
    EXPECT_EQ(MutantAtrribute{0}.GetAttributeEntry(5), (AttributeEntry{AttributeType::HpExtra, 170}));
    EXPECT_EQ(MutantAtrribute{6}.GetAttributeEntry(2), (AttributeEntry{AttributeType::RpRecover, 3}));
    EXPECT_EQ(MutantAtrribute{37}.GetAttributeEntry(1), (AttributeEntry{AttributeType::WaterResist, 10}));
    EXPECT_FALSE(MutantAtrribute{999}.GetAttributeEntry(1));
}

} // namespace
