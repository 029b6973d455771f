#include "Button.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceBuffIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/UnknowLotType.h"
#include "config/names/VariableIndex.h"
#include "dungeon/Explorer.h"
#include "menus/Menus.h"
#include "state/GameParty.h"

#include "Keys.h"
#include "config/Amount.h"
#include "dungeon/Reforge.h"
#include "dungeon/Treasure.h"
#include "dungeon/lots/UnknowLot.h"
#include "dungeon/screens/lots/ReforgeCanvas.h"
#include "foundation/Numbers.h"
#include "tasks/GameTask.h"

#include <set>

using enum SecretPlaceIndex;
using enum SecretPlaceLotType;
using Event = UnknowLotType;

namespace
{

// How much a lot must change each of these, from the least to the most.
struct Ledger
{
    Amount gold, prestige, stamina, hp, progress, items;
};

class Lots : public Menus
{
protected:
    void Enter(SecretPlaceIndex dungeon)
    {
        Story::Set(VariableIndex::副本提示, 1);
        ASSERT_TRUE(explorer.Enter(dungeon));
    }
    // A new lot of this kind, next to the party.
    static SecretPlaceLot Beside(SecretPlaceLotType kind, int value = 0)
    {
        const SecretPlaceLot lot = Explorer::Lot(Explorer::Pos()).GetAdjcentLots().back();
        lot.Data() = {.type = kind, .exploreState = 1, .dataValue1 = value};
        return lot;
    }
    void Visit(SecretPlaceLot lot, std::vector<std::string> answers = {})
    {
        player.answers = std::move(answers);
        ASSERT_TRUE(explorer.Step(lot.pos));
    }
    static UnknowLotEvent Find(Event type, SecretPlaceIndex dungeon = 关外_树林1)
    {
        const auto events = UnknowLotEvents(SecretPlace(dungeon));
        return *std::ranges::find(events, type, &UnknowLotEvent::type);
    }
    bool WasSaid(std::string_view words) const
    {
        return std::ranges::any_of(player.lines,
                                   [&](const std::string& line) { return line.find(words) != line.npos; });
    }
    static void SetGold(int gold) { GameParty::GainGold(gold - GameParty::Gold()); }
    static int& Progress() { return GameParty::GetSecretPlaceInfo()->rewardsProcess; }
    static std::vector<int> Holdings()
    {
        int items = 0;
        for (const GameItemPtr& item : GameParty::ItemList())
            items += item->count;
        return {GameParty::Gold(),
                GameParty::Prestige(),
                GameParty::GetStamina(),
                Hero().GetHp(),
                Progress(),
                items};
    }
    static void ExpectChange(const std::vector<int>& before, const Ledger& change)
    {
        const std::vector<int> now = Holdings();
        const Amount expected[] = {change.gold, change.prestige, change.stamina,
                                   change.hp,   change.progress, change.items};
        for (std::size_t i = 0; i < now.size(); ++i)
        {
            EXPECT_GE(now[i] - before[i], expected[i].least) << "entry " << i << " of the ledger";
            EXPECT_LE(now[i] - before[i], expected[i].most) << "entry " << i << " of the ledger";
        }
    }
    void DragToAnvil(const GameItemPtr& item)
    {
        driver.PointAt(PlaceOf(item));
        stage::Input::FeedButton(0, true);
        driver.Frames(1);
        driver.PointAt("重铸台");
        stage::Input::FeedButton(0, false);
        driver.Frames(2);
    }
    static ItemIndex WithAffixes(ItemType type, int level, int grade)
    {
        return Kind(
            [&](const ItemData& kind)
            {
                return kind.type == type && kind.level == level && kind.grade == grade &&
                       kind.randomAttrTypeList.size() >= (type == ItemType::装备 ? 2u : 1u);
            });
    }

    Explorer explorer{driver, player};
};

constexpr Amount Just(int change)
{
    return {change, change};
}

} // namespace

TEST_F(Lots, EachAnswerToEachEventComesToWhatIsSaid)
{
    struct Run
    {
        Event event;
        std::vector<std::string> answers;
        const char* said; // where chance has a say, the event is played until this is heard
        Ledger change = {};
        int progress = 100;
        bool wins = true;
    };
    const Amount fifth = Just(-Round(0.2f * static_cast<float>(Hero().GetMaxHp()))), some{1, 99};
    const Run runs[] = {
        {Event::捡钱, {}, "钱袋", {.gold = {25, 50}}},
        {Event::宝箱陷阱, {"打开宝箱"}, "陷阱", {.hp = fifth}},
        {Event::宝箱陷阱, {"无视宝箱"}, "宝箱"},
        {Event::巨石挡路, {"推开巨石"}, "一些魂石", {.stamina = Just(-1), .items = {3, 7}}},
        {Event::巨石挡路, {"绕道而行"}, "巨石"},
        {Event::尸体, {"搜刮尸体"}, "有用的东西", {.gold = {0, 35}, .items = {0, 1}}},
        {Event::尸体, {"搜刮尸体"}, "找了半天"},
        {Event::尸体, {"安葬尸体"}, "掉落", {.items = Just(1)}},
        {Event::尸体, {"安葬尸体"}, "人品"},
        {Event::尸体, {"视而不见"}, "尸体"},
        {Event::藏宝图, {"无视藏宝地点"}, "藏宝图"},
        {Event::碰瓷, {"赔钱"}, "损失了50银两", {.gold = Just(-50)}},
        {Event::碰瓷, {"不赔钱"}, "损失50声望", {.prestige = Just(-50)}},
        {Event::碰瓷, {"不赔钱"}, "流氓骂骂咧咧"},
        {Event::碰瓷, {"揍他一顿"}, "降低200点", {.prestige = Just(-200)}},
        {Event::乞丐, {"打赏20银两"}, "乞丐开心", {.gold = Just(-20)}},
        {Event::乞丐, {"打赏50银两"}, "乞丐开心", {.gold = Just(-50)}},
        {Event::乞丐, {"打赏80银两"}, "石头", {.gold = Just(-80), .items = {0, 1}}},
        {Event::乞丐, {"不打赏"}, "赏钱"},
        {Event::赌徒, {"赌一局（400银两）", "压大"}, "你赢了", {.gold = Just(600)}},
        {Event::赌徒, {"赌一局（400银两）", "压小"}, "点小", {.gold = Just(600)}},
        {Event::赌徒, {"赌一局（400银两）", "压小"}, "点大", {.gold = Just(-400)}},
        {Event::赌徒, {"拒绝"}, "扫兴"},
        {Event::受伤村民, {"帮助受伤的村民"}, "安全", {.prestige = {30, 55}, .stamina = Just(-1)}},
        {Event::受伤村民, {"装作没看见"}, "村民"},
        {Event::被袭击的村民, {"前去帮忙"}, "击退", {.prestige = {10, 30}, .progress = {10, 20}}},
        {Event::被袭击的村民, {"前去帮忙"}, "先溜", {.progress = {10, 20}}, 100, false},
        {Event::被袭击的村民, {"装作没看见"}, "野猪"},
        {Event::佛像, {"拜一拜"}, "祝福", {.progress = Just(20)}},
        {Event::佛像, {"砸碎它"}, "无事发生", {.progress = Just(50)}},
        {Event::佛像, {"砸碎它"}, "诅咒", {.hp = fifth}, 119},
        {Event::佛像, {"砸碎它"}, "诅咒", {.progress = Just(-20)}, 120},
        {Event::佛像, {"视而不见"}, "佛像"},
        {Event::神秘宝箱, {}, "运气爆棚", {.progress = Just(100)}},
        {Event::被雷劈, {}, "雷劈", {.hp = fifth}},
        {Event::踩到狗屎, {}, "减少10%", {.progress = Just(-10)}, 110},
        {Event::踩到狗屎, {}, "减少20%", {.progress = Just(-20)}, 150},
        {Event::射箭小游戏, {"取消"}, "射箭"},
        {Event::动物幼崽, {"杀死它"}, "杀死了野猪幼崽", {.items = some}},
        {Event::动物幼崽, {"放过它"}, "逃跑"},
    };
    Enter(关外_树林1);
    const SecretPlaceLot lot = Explorer::Lot(Explorer::Pos());
    for (const Run& run : runs)
    {
        SCOPED_TRACE(run.said);
        std::vector<int> before;
        player.lines.clear();
        player.wins = run.wins;
        for (int tries = 0; tries < 80 && !WasSaid(run.said); ++tries)
        {
            SetGold(1000);
            GameParty::GainPrestige(1000);
            Hero().RecoverAll();
            Progress() = run.progress;
            before = Holdings();
            Tell(Find(run.event).script(lot), run.answers);
        }
        ASSERT_TRUE(WasSaid(run.said));
        ExpectChange(before, run.change);
    }

    Find(Event::射箭小游戏).script(lot).Start();
    ASSERT_TRUE(driver.WaitFor([this] { return driver.Shows("交互选择视图"); }));
    driver.ClickText("开始小游戏");
    EXPECT_TRUE(driver.WaitFor(
        [] { return stage::Scenes::Current() == static_cast<int>(SceneIndex::ShootGameScene); }));
}

TEST_F(Lots, WhoFindsNothingSeesThatTheLotWasEmpty)
{
    Enter(关外_树林1);
    int empty = 0;
    for (int i = 0; i < 12; i++)
    {
        Hero().RecoverAll();
        ASSERT_TRUE(explorer.Improvise(Beside(随机事件).pos));
        EXPECT_EQ(driver.Shows("落空"), player.lines.empty());
        empty += player.lines.empty();
        driver.Wait(2);
        EXPECT_FALSE(driver.Shows("落空"));
    }
    EXPECT_GT(empty, 0);
    EXPECT_LT(empty, 12);
}

TEST_F(Lots, TheRunDecidesWhichEventsCanCome)
{
    int total = 0;
    for (const UnknowLotEvent& event : UnknowLotEvents(SecretPlace(关外_狼穴)))
        total += event.weight;
    EXPECT_GE(total, 207);
    EXPECT_EQ(Find(Event::动物幼崽, 关外_山寨).weight, 0);

    Story::Set(VariableIndex::殴打流氓, GameParty::Time() + 1799);
    EXPECT_EQ(Find(Event::碰瓷).weight, 0);
    Story::Set(VariableIndex::殴打流氓, GameParty::Time() + 1800);
    EXPECT_EQ(Find(Event::碰瓷).weight, 10);

    Enter(中原_树林);
    for (const Event silent : {Event::被袭击的村民, Event::踩到狗屎})
    {
        Tell(Find(silent).script(Explorer::Lot(Explorer::Pos())));
        EXPECT_TRUE(player.lines.empty());
    }
    for (const Event stranger : {Event::碰瓷, Event::乞丐, Event::赌徒})
    {
        player.watches = [&]
        {
            KeepPicture("机缘-" + std::to_string(static_cast<int>(stranger)));
        };
        Tell(Find(stranger).script(Explorer::Lot(Explorer::Pos())), {stranger == Event::碰瓷   ? "不赔钱"
                                                                     : stranger == Event::乞丐 ? "不打赏"
                                                                                               : "拒绝"});
    }
}

TEST_F(Lots, ATreasureMapIsConfirmedOnlyIfItsTaskIsTaken)
{
    Enter(关中_树林);
    const auto pickUp = [this]
    {
        Tell(Find(Event::藏宝图).script(Explorer::Lot(Explorer::Pos())), {"记下藏宝地点"});
        return WasSaid("获得藏宝图");
    };
    for (const int weight : {6, 2, 0})
    {
        ASSERT_TRUE(pickUp());
        EXPECT_EQ(Find(Event::藏宝图).weight, weight);
    }
    for (const GameTaskPtr& task : GameParty::GetAcceptTasks(GameTaskIndex::藏宝图任务))
    {
        EXPECT_TRUE(task->canTrack);
        EXPECT_LT(task->gameEvent->pos.y, -30) << "in 关中";
    }
    while (GameParty::GetRewardTasks().size() < 15)
        ASSERT_TRUE(AcceptTreasureTask(SecretPlace(北荒_树林)));
    EXPECT_FALSE(pickUp());
    EXPECT_EQ(GameParty::GetRewardTasks().size(), 15u);
    GameParty::AcceptTasks().assign(15, MakeTask(GameTaskIndex::永安城_材料1));
    EXPECT_EQ(Find(Event::藏宝图).weight, 0) << "nobody finds what they can't keep";
}

TEST_F(Lots, FiresSpringsAndFindsServeOnce)
{
    Enter(关外_野猪洞);
    const int hp = Hero().GetMaxHp() - 1, mp = Hero().GetMaxMp();
    const struct
    {
        SecretPlaceLotType kind;
        std::vector<std::string> answers;
        Ledger change;
        int mp = 0;
    } runs[] = {
        {篝火, {}, {.stamina = {0, 3}}},
        {恢复, {"恢复所有角色100%生命值"}, {.stamina = Just(-1), .hp = Just(hp)}},
        {恢复, {"恢复所有角色的100%灵力值"}, {.stamina = Just(-1)}, mp},
        {恢复, {"恢复所有角色50%生命和灵力值"}, {.stamina = Just(-1), .hp = Just((hp + 1) / 2)}, mp / 2},
        {材料, {}, {.stamina = Just(-1), .items = {2, 5}}},
        {随机奖励, {}, {.gold = {0, 35}, .stamina = Just(-1), .items = {0, 5}}},
    };
    GameParty::GainStamina(-10);
    for (const auto& run : runs)
    {
        SCOPED_TRACE(NameOf(run.kind));
        Hero().ChangeHp(-99999, false);
        Hero().ChangeMp(-99999);
        const std::vector<int> before = Holdings();
        const SecretPlaceLot lot = Beside(run.kind, run.kind == 材料 ? static_cast<int>(ItemIndex::铁矿) : 0);
        if (run.kind == 恢复)
            Visit(lot, {"暂不恢复"});
        Visit(lot, run.answers);
        ExpectChange(before, run.change);
        EXPECT_EQ(Hero().GetMp(), run.mp);
        EXPECT_TRUE(run.kind == 篝火 || Holdings() != before);
        EXPECT_FALSE(lot.HasOffer());
    }
    Hero().RecoverAll(true);
    const SecretPlaceLot spring = Beside(恢复);
    Visit(spring, {"恢复所有角色100%生命值（无需恢复）", "暂不恢复"});
    EXPECT_TRUE(spring.HasOffer()) << "a healthy party doesn't use it up";
}

TEST_F(Lots, TheBlackMarketKeepsWhatWasNotBought)
{
    Enter(西蜀_山洞);
    SetGold(900000);
    const SecretPlaceLot lot = Beside(黑市商人);
    explorer.Click(lot.pos);
    KeepPicture("黑市");
    const GameItemList stock = lot.Data().gameItems.value();
    EXPECT_EQ(stock.size(), 20u);
    for (const GameItemPtr& good : stock)
    {
        EXPECT_GE(good->tempPrice, good->itemData->price);
        EXPECT_LE(good->tempPrice, 2 * good->itemData->price);
        EXPECT_TRUE(!good->IsEquipment() || good->grade() >= 4) << good->Name();
    }
    const GameItemPtr piece = *std::ranges::find_if(stock, &GameItem::IsEquipment);
    const int price = piece->GetPrice();
    driver.Click(PlaceOf(piece));
    driver.Click("成交");
    driver.Press(cancel);
    EXPECT_EQ(GameParty::Gold(), 900000 - price);
    EXPECT_TRUE(GameParty::Has(*piece));

    const GameItemList rest = lot.Data().gameItems.value();
    EXPECT_EQ(std::ranges::count(rest, piece), 0);
    driver.Frames(3);
    explorer.Click(lot.pos);
    EXPECT_TRUE(driver.Shows("成交"));
    driver.Press(cancel);
    EXPECT_EQ(lot.Data().gameItems, rest);
}

TEST_F(Lots, ABuffMustBePickedAndJoinsTheRow)
{
    Enter(关中_石妖山洞);
    const auto& held = GameParty::SecretPlaceData()->secretPlaceBuffs;
    for (std::size_t picks = 1; picks <= 3; ++picks)
    {
        explorer.Click(Beside(增益).pos);
        driver.Press(cancel);
        KeepPicture("增益");
        ASSERT_TRUE(driver.Click("选取"));
        driver.Frames(3);
        ASSERT_EQ(held.size(), picks);
    }
    driver.PointAt("BuffIcon");
    driver.Frames(2);
    EXPECT_EQ(driver.Text("DescriptionCanvas/说明"), held.back().GetDescription());
    KeepPicture("增益-所持");
}

TEST_F(Lots, BuffsAreRolledByLevelAndEachPickCounts)
{
    using enum SecretPlaceBuffIndex;
    const auto offeredIn = [](SecretPlaceIndex dungeon)
    {
        std::set<SecretPlaceBuffIndex> kinds;
        for (int i = 0; i < 400; ++i)
            for (const SecretPlaceBuff& buff : SecretPlaceBuff::DrawOffer(SecretPlace(dungeon)))
            {
                kinds.insert(buff.buffIndex);
                EXPECT_FALSE(buff.GetDescription().empty());
                EXPECT_TRUE(buff.buffIndex != 攻击 || (buff.value1 >= 80 && buff.value1 <= 150));
                EXPECT_TRUE(buff.buffIndex != 加攻减防 || (buff.value2 >= -0.1f && buff.value2 <= -0.03f));
            }
        return kinds;
    };
    const std::size_t ordinary = offeredIn(江南_海底漩涡).size();
    EXPECT_GE(ordinary, 57u);
    EXPECT_EQ(offeredIn(江南_蜘蛛洞).size(), ordinary + 2) << "with the two against poison";

    float expected = 1000;
    for (const SecretPlaceBuffIndex kind : {侠客增伤, 侠客增伤, 术士增伤})
    {
        SecretPlaceBuff buff{.buffIndex = kind};
        buff.CreateState(3);
        buff.BattlerStart({&Hero()});
        expected *= kind == 侠客增伤 ? 1 + buff.value1 : 1;
    }
    DamageInfo blow{.damage = 1000};
    for (const auto& state : Hero().stateList)
        state->MakeDamageNotifyStep2(blow);
    EXPECT_NEAR(blow.damage, expected, 0.1f);
}

TEST_F(Lots, EachBlindBoxDoublesThePriceOfTheRest)
{
    Enter(中原_将军墓);
    for (const auto& [kind, price] : {std::pair{装备盲盒, 240}, {魂石盲盒, 160}})
    {
        const SecretPlaceLot lot = Beside(kind);
        Visit(lot, {kind == 装备盲盒 ? "开盲盒" : "离开"});
        EXPECT_EQ(WasSaid("大幅提高"), kind == 装备盲盒);
        if (kind == 魂石盲盒)
            Visit(lot);
        const std::vector<BlindBoxData> boxes = lot.Data().blindBoxes.value();
        ASSERT_EQ(boxes.size(), 6u);
        EXPECT_TRUE(std::ranges::any_of(boxes, [](const auto& box) { return box.gameItem->grade() >= 3; }));

        const auto open = [this](std::size_t place)
        {
            stage::Bind<stage::Button>(*driver.Find("诸盒")->Children()[place], "开盒").Click();
            driver.Frames(2);
            if (driver.Shows("EventDisplayView"))
                driver.Press(submit);
        };
        SetGold(7 * price - 1);
        for (const std::size_t place : {4, 4, 0, 1})
            open(place);
        EXPECT_EQ(Toast(), "银两不足！");
        EXPECT_EQ(GameParty::Gold(), 4 * price - 1);
        EXPECT_EQ(driver.Text("价钱"), std::to_string(4 * price));
        KeepPicture(std::string(NameOf(kind)));

        SetGold(60 * price);
        for (const std::size_t place : {1, 2, 3, 5})
            open(place);
        EXPECT_EQ(GameParty::Gold(), 0);
        EXPECT_TRUE(
            std::ranges::all_of(boxes, [](const auto& box) { return GameParty::Has(*box.gameItem); }));
        driver.Press(cancel);
        driver.Frames(3);
        EXPECT_FALSE(lot.HasOffer() || driver.Shows("盲盒Canvas") || driver.Shows("AlertCanvas"));
    }
}

TEST_F(Lots, ReforgingCostsMoreWithLocksAndUse)
{
    const GameItem piece(WithAffixes(ItemType::装备, 3, 4)), stone(WithAffixes(ItemType::魂石, 2, 3));
    const auto counts = [](const GameItemList& cost)
    {
        std::string text;
        for (const GameItemPtr& item : cost)
            text += std::string(NameOf(item->itemIndex)) + std::to_string(item->count);
        return text;
    };
    EXPECT_EQ(counts(GetReforgeCost(piece, 1, false, {})), "灵力粉尘9灵力精粹1");
    EXPECT_EQ(counts(GetReforgeCost(piece, 0, false, {true, false, true})), "灵力粉尘9灵力精粹7定灵石4");
    EXPECT_EQ(counts(GetReforgeCost(piece, 2, true, {})), "灵力粉尘27灵力精粹1");
    EXPECT_EQ(counts(GetReforgeCost(stone, 0, false, {true})), "魂石碎片14魂石核心1定灵石1");
}

TEST_F(Lots, TheStationKeepsLockedAffixesAndCanGoBack)
{
    Enter(中原_将军墓);
    const GameItemPtr piece = Give(WithAffixes(ItemType::装备, 3, 4)), dust = Give(ItemIndex::灵力粉尘, 27);
    Give(ItemIndex::灵力精粹, 8);
    Give(ItemIndex::定灵石, 4);
    const SecretPlaceLot lot = Beside(装备重铸);
    Visit(lot, {"离开"});
    EXPECT_TRUE(WasSaid("是否进行装备重铸"));
    Visit(lot, {"重铸装备"});
    EXPECT_FALSE(WasSaid("是否进行装备重铸"));
    DragToAnvil(GameParty::GetItemListWithType(dust->itemType()).front());
    EXPECT_EQ(Toast(), "需要放入装备，才能进行重铸！");
    driver.Wait(3);

    DragToAnvil(piece);
    const auto rolls = piece->randomDatas;
    const auto affixes = piece->randomAttrList;
    driver.Click("锁定词条");
    driver.Click("保留");
    KeepPicture("重铸");
    driver.Click("开工");
    KeepPicture("重铸-结果");
    EXPECT_NE(piece->randomDatas, rolls);
    driver.Wait(0.5f);
    driver.Press(cancel);
    EXPECT_EQ(piece->randomAttrList, affixes);

    driver.Click("保留");
    driver.Click("开工");
    driver.Wait(0.5f);
    driver.Press(cancel);
    driver.Press(submit);
    EXPECT_NE(piece->randomDatas.front(), rolls.front());
    EXPECT_EQ(piece->randomDatas.back(), rolls.back());
    EXPECT_EQ(lot.Data().dataValue1, 2);
    EXPECT_TRUE(GameParty::GetItemListWithType(dust->itemType()).empty());
    EXPECT_FALSE(driver.Find("开工")->Get<stage::Button>().Interactable());
}

TEST_F(Lots, ADoublePressReforgesAndDecidesNothing)
{
    Enter(中原_将军墓);
    const GameItemPtr piece = Give(WithAffixes(ItemType::装备, 3, 4));
    Give(ItemIndex::灵力粉尘, 90);
    Give(ItemIndex::灵力精粹, 9);
    Visit(Beside(装备重铸), {"重铸装备"});
    DragToAnvil(piece);
    driver.Click("保留");
    const auto affixes = piece->randomAttrList;
    driver.Wheel(-1); // a look through the bag
    stage::Control::PutKeysOn(&driver.Find("开工")->Get<stage::Button>());
    driver.Press(submit);
    driver.Press(submit);
    ASSERT_TRUE(driver.Shows("重铸结果"));
    driver.Wait(0.5f);
    driver.Press(cancel);
    EXPECT_FALSE(driver.Shows("重铸结果"));
    EXPECT_EQ(piece->randomAttrList, affixes);
}

TEST_F(Lots, TheStationTakesNothingWhereAllIsLocked)
{
    Enter(中原_将军墓);
    const GameItemPtr stone = Give(Kind(
        [](const ItemData& kind)
        { return kind.type == ItemType::魂石 && kind.grade > 0 && kind.randomAttrTypeList.size() == 1; }));
    for (const ItemIndex material : {ItemIndex::魂石碎片, ItemIndex::魂石核心, ItemIndex::定灵石})
        Give(material, 90);
    Visit(Beside(魂石重铸), {"重铸魂石"});
    DragToAnvil(stone);
    driver.Click("锁定词条");
    driver.Click("开工");
    EXPECT_EQ(Toast(), "词条都锁住了，没有可重铸的！");
    EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::魂石碎片), 90);
}

TEST_F(Lots, ASocketedStoneIsReforgedInItsPlace)
{
    const GameItemPtr stone = Give(WithAffixes(ItemType::魂石, 4, 4));
    Hero().SoulStoneSlotList()[0].isOpen = true;
    Hero().SoulStoneSlotList()[0].SetSoulStone(stone);
    const auto rolls = stone->randomDatas;
    ReforgeCanvas::ShowDebugReforgeSoulStone();
    driver.Frames(2);
    DragToAnvil(stone);
    KeepPicture("重铸-魂石");
    driver.Click("开工");
    EXPECT_NE(stone->randomDatas, rolls);
    EXPECT_EQ(Hero().SoulStoneSlotList()[0].soulStone, stone);
}

TEST_F(Lots, TheAnvilCountsWhatASocketHasLeft)
{
    Enter(中原_将军墓);
    const GameItemPtr stone = Give(WithAffixes(ItemType::魂石, 4, 4));
    Give(ItemIndex::魂石碎片, 21);
    Give(ItemIndex::魂石核心, 9);
    Visit(Beside(魂石重铸), {"重铸魂石"});
    DragToAnvil(stone);
    ASSERT_TRUE(driver.Find("开工")->Get<stage::Button>().Interactable());
    driver.Click("未开");
    driver.ClickText("确定");
    ASSERT_EQ(GameParty::GetCountOfItem(ItemIndex::魂石碎片), 1);
    EXPECT_FALSE(Says("重铸台/材料", "21/11"));
    EXPECT_FALSE(driver.Find("开工")->Get<stage::Button>().Interactable());
}

TEST_F(Lots, TheKeysPickWhatIsWornOrSocketedForTheAnvil)
{
    const GameItemPtr socketed = Give(WithAffixes(ItemType::魂石, 4, 4));
    const GameItemPtr worn = Hero().equipmentSlots.GetEquipmmentList().front();
    Give(WithAffixes(ItemType::装备, 3, 4));
    Hero().SoulStoneSlotList()[0].isOpen = true;
    Hero().SoulStoneSlotList()[0].SetSoulStone(socketed);
    Give(ItemIndex::灵力粉尘, 5);
    for (const auto& [open, offered] : {std::pair{&ReforgeCanvas::ShowDebugReforgeSoulStone, socketed},
                                        {&ReforgeCanvas::ShowDebugReforgeEquipment, worn}})
    {
        open();
        driver.Frames(2);
        for (const int key : {stage::keyRight, submit, stage::keyRight})
            driver.Press(key);
        KeepPicture("重铸-挑选");
        driver.Press(submit);
        driver.Press(submit);
        EXPECT_EQ(driver.Text("重铸台/目标/所放"), offered->Name());
        ASSERT_TRUE(driver.Click("重铸Canvas/关闭"));
    }
}
