#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemPool.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/registries/ItemConfig.h"
#include "dungeon/Delving.h"
#include "dungeon/SecretPlaceLayout.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveFields.h"
#include "world/events/SecretPlaceEntry.h"

#include <set>

using enum SecretPlaceIndex;
using enum SecretPlaceLotType;

TEST(Dungeons, LevelsFollowFromTheNumber)
{
    for (const auto& [index, level] : {std::pair{-1, 1},
                                       {99, 1},
                                       {100, 2},
                                       {299, 3},
                                       {399, 4},
                                       {460, 5},
                                       {3001, 1},
                                       {3002, 2},
                                       {3007, 4},
                                       {3008, 5},
                                       {3013, 5}})
        EXPECT_EQ(SecretPlace::GetSecretPlaceLevel(static_cast<SecretPlaceIndex>(index)), level) << index;
}

TEST(Dungeons, APointLiesOnTheLotWhoseHexagonCoversIt)
{
    SecretPlaceLayout layout;
    layout.cells = {{{0, 0}}, {{0, 1}}, {{-1, -1}}};
    const std::pair<stage::Vec2, std::optional<GridPos>> cases[] = {
        {{0, 0}, GridPos{0, 0}},        {{1, 1.5f}, GridPos{0, 1}},     {{-1, -1.5f}, GridPos{-1, -1}},
        {{0.05f, 0.9f}, GridPos{0, 0}}, {{0.95f, 0.6f}, GridPos{0, 1}}, {{-0.9f, 0.7f}, std::nullopt},
        {{1.1f, 0}, std::nullopt}};
    for (const auto& [point, lot] : cases)
        EXPECT_EQ(layout.LotAt(point), lot) << point.x << ' ' << point.y;
}

// Five rows of eight free lots, and a start.
static SecretPlaceLayout Field()
{
    SecretPlaceLayout layout;
    for (int y = -2; y <= 2; ++y)
        for (int x = -2; x < 6; ++x)
            layout.cells.push_back({{x, y}});
    layout.cells.push_back({{-3, 0}, 起点});
    return layout;
}

static std::map<SecretPlaceLotType, int> Generate(SecretPlace place)
{
    place.Info().ClearLotDatas();
    Field().CreateLotDatas(place);
    std::map<SecretPlaceLotType, int> counts;
    for (const auto& [pos, lot] : place.Info().lotDatas)
        ++counts[lot.type];
    return counts;
}

TEST_F(Delving, NeighboursGoByTheParityOfTheRow)
{
    Generate(SecretPlace(关外_山寨));
    const auto around = [](GridPos pos)
    {
        std::vector<GridPos> found;
        for (const SecretPlaceLot& lot : SecretPlaceLot{SecretPlace(关外_山寨), pos}.GetAdjcentLots())
            found.push_back(lot.pos);
        return found;
    };
    EXPECT_EQ(around({0, 0}), (std::vector<GridPos>{{-1, 1}, {0, 1}, {-1, 0}, {1, 0}, {-1, -1}, {0, -1}}));
    EXPECT_EQ(around({2, -1}), (std::vector<GridPos>{{2, 0}, {3, 0}, {1, -1}, {3, -1}, {2, -2}, {3, -2}}));
    EXPECT_EQ(around({-3, 0}), (std::vector<GridPos>{{-2, 0}}));
}

TEST_F(Delving, FortyFreeLotsGetTheirShares)
{
    std::map<std::string, std::set<int>> seen;
    for (int visit = 0; visit < 300; ++visit)
    {
        auto n = Generate(SecretPlace(关外_树林1));
        seen["services"].insert(n[装备重铸] + n[魂石重铸] + n[装备盲盒] + n[魂石盲盒] + n[黑市商人]);
        seen["enemies"].insert(n[敌人] + n[精英敌人] + n[BOSS敌人]);
        for (const SecretPlaceLotType kind : {精英敌人, BOSS敌人, 篝火, 材料, 增益, 恢复, 空地, 起点})
            seen[std::string(NameOf(kind))].insert(n[kind]);
    }
    const std::map<std::string, std::set<int>> wanted{{"services", {2, 3}}, {"enemies", {10, 11, 12, 13, 14}},
                                                      {"精英敌人", {1, 2}}, {"BOSS敌人", {0, 1}},
                                                      {"篝火", {0, 1}},     {"材料", {7, 8, 9}},
                                                      {"增益", {4}},        {"恢复", {3}},
                                                      {"空地", {0}},        {"起点", {1}}};
    EXPECT_EQ(seen, wanted);

    auto tunnel = Generate(SecretPlace(西蜀_密道));
    EXPECT_EQ(tunnel[敌人] + tunnel[精英敌人] + tunnel[BOSS敌人] + tunnel[材料], 0);
}

TEST_F(Delving, OfTwoTasksOnlyTheFirstHasALot)
{
    const SecretPlace den(关外_山寨);
    EXPECT_EQ(Generate(den)[任务], 0);
    Story::Accept(GameTaskIndex::黑风寨救人);
    Story::Set(VariableIndex::黑风寨救人, 1);
    EXPECT_EQ(Generate(den)[任务], 1);
    EXPECT_EQ(den.Info().lotDatas[GridPos(4, 2)].dataValue1, static_cast<int>(GameTaskIndex::黑风寨救人));
    Story::Accept(GameTaskIndex::围剿黑风寨);
    EXPECT_EQ(Generate(den)[任务], 1);
    EXPECT_EQ(den.Info().lotDatas[GridPos(4, -1)].dataValue1, static_cast<int>(GameTaskIndex::围剿黑风寨));
}

static std::vector<GridPos> SavedCells(SecretPlace place)
{
    std::vector<GridPos> cells;
    const auto saved = DeserializeObject<SecretPlaceInfo>(SerializeObject(place.Info()));
    for (const auto& [pos, lot] : saved->lotDatas)
        cells.push_back(pos);
    return cells;
}

TEST_F(Delving, LotsAreSavedAsTheyWereHandedOutAndALaterCellIsNot)
{
    const SecretPlace den(关外_山寨);
    Story::Accept(GameTaskIndex::围剿黑风寨);
    Generate(den);
    const std::vector<GridPos> saved = SavedCells(den);
    ASSERT_EQ(saved.size(), Field().cells.size());
    EXPECT_EQ(std::vector(saved.begin(), saved.begin() + 3),
              (std::vector<GridPos>{{4, -1}, {-2, -2}, {-1, -2}}));
    EXPECT_EQ(saved.back(), GridPos(-3, 0));

    SecretPlaceLayout grown = Field();
    grown.cells.push_back({{-4, 0}, 篝火});
    grown.CreateLotDatas(den);
    SecretPlaceLot{den, {-3, 0}}.PartyLotIndexUpdate();
    const SecretPlaceLot added{den, {-4, 0}};
    EXPECT_TRUE(added.Revealed());
    EXPECT_EQ(added.LotType(), 空地);
    EXPECT_EQ(SavedCells(den), saved);

    den.Info().ClearLotDatas();
    added.Data();
    EXPECT_TRUE(SavedCells(den).empty()) << "a look at a lot after the visit would spoil the next one";
}

TEST(DungeonRewards, PoolsAreTheOrdinaryEquipmentUnlessADungeonHasItsOwn)
{
    const auto times = [](SecretPlaceIndex dungeon, int grade, ItemIndex kind)
    {
        return std::ranges::count(SecretPlace(dungeon).GetEquipmentIndexList(grade), kind);
    };
    EXPECT_EQ(times(关外_山寨, 2, ItemIndex::狼牙吊坠), 0);
    EXPECT_EQ(times(关外_狼穴, 2, ItemIndex::狼牙吊坠), 1);
    EXPECT_EQ(times(关中_树林, 3, PoolItems(ItemPool::武者套).front()), 2);
    EXPECT_EQ(times(中原_树林, 4, ItemIndex::紫电戟), 1);
    EXPECT_EQ(SecretPlace(魔界裂缝6_1).GetEquipmentIndexList(5), ItemConfig::GetEquipmentIndexList(5, 5));
    EXPECT_NE(SecretPlace(魔界裂缝5_2).GetEquipmentIndexList(5), ItemConfig::GetEquipmentIndexList(5, 5));
}

TEST(DungeonRewards, AnEmptyPoolGivesNothing)
{
    const SecretPlace woods(关外_树林1);
    EXPECT_EQ(woods.GetRandomEquipment({0, 0, 0, 100}), nullptr);
    EXPECT_EQ(woods.GetRandomEquipmentIndex({0, 0, 0}), ItemIndex::Item_null);
    EXPECT_TRUE(woods.GetRandomEquipmentIndexList({0, 0, 0, 100}, 6).empty());
    EXPECT_EQ(woods.GetRandomEquipmentIndexList({100}, 6).size(), 6u);
}

TEST(DungeonRewards, EveryDungeonFillsEveryBundleCardAndFight)
{
    stage::Random::Seed(3);
    const Errors errors(stage::LogLevel::Warning);
    std::map<bool, int> cards, mutants; // by whether it is a rift
    for (const SecretPlaceIndex index : Members<SecretPlaceIndex>())
        for (int round = 0; round < 20 && index != SecretPlaceIndex::Null && index != 落华寺降魔阵; ++round)
        {
            SCOPED_TRACE(NameOf(index));
            const SecretPlace place(index);
            for (const SecretPlaceRewardType type : Members<SecretPlaceRewardType>())
                ASSERT_TRUE(place.GetRewards(type).IsNotEmpty()) << NameOf(type);
            ASSERT_EQ(place.GetRareRewards().items.size(), 1u);
            for (const EnemyGrade grade : {EnemyGrade::Minion, EnemyGrade::Elite, EnemyGrade::BOSS})
                ASSERT_TRUE(place.DrawFoes(grade) != GameEventType::Null ||
                            (index == 中原_黑袍尊者密道 && grade == EnemyGrade::BOSS))
                    << "whoever fights nobody can't win";
            const auto drawn = place.DrawCards();
            ASSERT_EQ(drawn.size(), 8u);
            for (const GameItemList& card : drawn)
            {
                ASSERT_TRUE(card.size() == 2 && card[0]->IsEquipment() && card[1]->count > 0);
                ++cards[place.IsRift()];
                mutants[place.IsRift()] += card[0]->mutantAtrribute.has_value();
            }
        }
    EXPECT_EQ(mutants[false], 0);
    EXPECT_NEAR(mutants[true], 0.35 * cards[true], 0.04 * cards[true]);
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(Delving, ABundleStaysAsItIsWhenTheBagGrows)
{
    const GameRewards bundle{.items = {MakeItem(ItemIndex::魔化之源, 2)}};
    GameParty::GainRewards(bundle);
    GameParty::GainItem(ItemIndex::魔化之源, 3);
    EXPECT_EQ(bundle.items[0]->count, 2);
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::魔化之源), 5);
}

TEST_F(Delving, ExtraRewardsComeAgainAfterFiveDays)
{
    GameParty::partyData->time = 1800;
    EXPECT_EQ(SecretPlaceEntry::GetRefreshTime(关外_山寨), 0);
    GameParty::GetSecretPlaceInfo(关外_山寨).extraRewardTime = 600;
    EXPECT_EQ(SecretPlaceEntry::GetRefreshTime(关外_山寨), 3);
}
