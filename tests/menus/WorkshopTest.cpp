#include "menus/Workshop.h"

#include "Input.h"
#include "ScrollBar.h"
#include "ScrollView.h"
#include "config/names/CityIndex.h"
#include "config/registries/MythMakeItem.h"
#include "foundation/telling/EventDisplayView.h"
#include "state/PartyPurse.h"
#include "state/PartyTasks.h"
#include "tasks/Bounties.h"
#include "ui/characters/DescriptionCanvas.h"
#include "ui/workshop/BonusText.h"

using namespace stage;
using enum ItemIndex;

namespace
{

TEST_F(Workshop, WhatDoesntBelongInASlotIsToldWhy)
{
    const GameItemPtr pill = Give(金疮药), sword = Give(龙纹剑), locked = Give(龙纹剑), other = Give(精铁剑);
    const GameItemPtr myth = Give(赤霄神剑), ring = Give(魅影戒), worn = Worn(EquipmentType::武器);
    locked->locked = true;
    sword->mutantAtrribute = MutantAtrribute{};
    const struct
    {
        int tab;
        GameItemPtr inTheOther, dropped;
        bool asSource;
        const char* why;
    } cases[] = {
        {0, nullptr, pill, false, "该物品无法被强化"},
        {0, nullptr, myth, false, "该物品无法被强化"},
        {1, nullptr, other, false, "该物品不能认主！"},
        {2, nullptr, pill, false, "该物品不能重铸！"},
        {2, nullptr, sword, true, "请先放入需要重铸的装备！"},
        {2, sword, locked, true, "已锁定的装备无法作为重铸材料！"},
        {2, sword, sword, true, "无法将待重铸装备本身作为重铸材料！"},
        {2, sword, worn, true, "已穿戴的装备无法作为重铸材料！"},
        {2, sword, other, true, "重铸材料必须与重铸的物品一致！"},
        {3, nullptr, pill, false, "该物品无法作为异变转移目标！"},
        {3, sword, sword, false, "无法将当前异变转移到此目标！"},
        {3, sword, sword, true, "该物品无法将异变属性转移到目标装备上！"},
        {3, nullptr, other, true, "该物品没有异变属性！"},
        {4, nullptr, myth, false, "神话赋予目标不能是神话装备！"},
        {4, nullptr, sword, true, "只能放入神话装备或赋予过神话属性的装备！"},
        {4, sword, ring, true, "目标装备和材料装备类型不一致！"},
    };
    for (const auto& [tab, inTheOther, dropped, asSource, why] : cases)
    {
        OpenWork(tab);
        if (inTheOther)
            DragTo(inTheOther, asSource ? "目标" : "来源");
        DragTo(dropped, asSource ? "来源" : "目标");
        EXPECT_EQ(Toast(), why);
        EXPECT_EQ(In(asSource ? "来源" : "目标"), nullptr) << why;
        EXPECT_FALSE(Enabled("开工")) << why;
    }
}

TEST_F(Workshop, ADoubleClickForgesOnce)
{
    const GameItemPtr sword = Give(破法剑);
    GameParty::GainGold(10000);
    for (const GameItemPtr& material : sword->GetStrengthenMaterials())
        Give(material->itemIndex, 10 * material->count);
    OpenWork(0);
    DragTo(sword, "目标");
    driver.Click("开工");
    driver.Wait(0.2f);
    driver.ClickAgain();
    EXPECT_EQ(sword->strengthenLevel, 1);
    driver.Wait(0.5f);
    driver.ClickAgain();
    EXPECT_EQ(sword->strengthenLevel, 2);
}

TEST_F(Workshop, ReforgingTakesTheChosenAffixes)
{
    const GameItemPtr sword = Give(破法剑), material = Give(破法剑);
    auto expected = sword->randomAttrList;
    expected.at(1) = material->randomAttrList.at(1);
    ASSERT_NE(expected, sword->randomAttrList);
    OpenWork(2);
    DragTo(sword, "目标");
    DragTo(material, "来源");
    driver.Click("开工");
    EXPECT_TRUE(Says("AlertCanvas", "不会有任何变化"));
    driver.ClickText("确定");
    driver.Click(Middle(*driver.Find("材料词条")->Children()[1]));
    Give(经验丹_2); // which leaves the choice alone
    driver.Frames(1);
    KeepPicture("reforge");
    material->locked = true;
    driver.Click("开工");
    ASSERT_TRUE(GameParty::Has(*material));
    material->locked = false;
    material->strengthenLevel = 3;
    driver.Click("开工");
    EXPECT_TRUE(Says("AlertCanvas", "材料上的强化会一并熔去"));
    KeepPicture("melting");
    driver.ClickText("取消");
    ASSERT_TRUE(GameParty::Has(*material));
    stage::Control::PutKeysOn(&driver.Find("开工")->Get<stage::Control>());
    driver.Press(submit);
    driver.Press(submit);
    ASSERT_TRUE(GameParty::Has(*material)) << "nobody has read the question yet";
    driver.ClickText("确定");
    EXPECT_EQ(sword->randomAttrList, expected);
    EXPECT_FALSE(GameParty::Has(*material));
    EXPECT_EQ(In("目标"), sword);
    EXPECT_EQ(In("来源"), nullptr);

    const GameItemPtr twin = Give(破法剑);
    twin->SetRandomDatas(sword->randomDatas);
    DragTo(twin, "来源");
    driver.Click(Middle(*driver.Find("材料词条")->Children()[1]));
    driver.Click("开工");
    EXPECT_TRUE(Says("AlertCanvas", "不会有任何变化"));
    EXPECT_TRUE(GameParty::Has(*twin)) << "it would be lost for the same affix";
}

TEST_F(Workshop, AMutationMovesOnce)
{
    const GameItemPtr from = Give(铁剑), to = Worn(EquipmentType::武器);
    from->mutantAtrribute = MutantAtrribute{};
    GiveAll(from->GetMutantTransferMaterials(*to));
    OpenWork(3);
    DragTo(to, "目标");
    DragTo(from, "来源");
    KeepPicture("mutant");
    driver.Click("开工");
    EXPECT_TRUE(to->mutantAtrribute && !from->mutantAtrribute);
    EXPECT_EQ(Count(魔化之源), 0);
    EXPECT_FALSE(Enabled("开工"));
    const GameItemPtr next = Give(Kind(
        [&](const ItemData& kind) { return kind.type == ItemType::装备 && kind.level > from->level(); }));
    DragTo(next, "目标");
    EXPECT_EQ(In("目标"), next) << "the next target may be of another level";
    DragTo(to, "目标");
    const GameItemPtr alike = Give(铁剑);
    alike->mutantAtrribute = to->mutantAtrribute;
    DragTo(alike, "来源");
    EXPECT_NE(In("来源"), alike) << "the same mutation would be paid for again";
}

TEST_F(Workshop, AMythThatIsntForItsWearerComesOffWithThePiece)
{
    const GameItemPtr myth = Give(赤霄神剑), sword = Worn(EquipmentType::武器);
    GiveAll(GameItem::GetMythGrantMaterials(sword.get()));
    OpenWork(4);
    DragTo(sword, "目标");
    DragTo(myth, "来源");
    KeepPicture("grant");
    const std::string before = State();
    driver.Click("开工");
    ASSERT_TRUE(driver.ClickText("取消"));
    EXPECT_EQ(State(), before);
    driver.Click("开工");
    driver.ClickText("确定");
    EXPECT_EQ(sword->mythItem, myth);
    EXPECT_EQ(Worn(EquipmentType::武器), nullptr);
    EXPECT_EQ(GameParty::ItemList(), GameItemList{sword});
    DragTo(Give(赤霄神剑), "来源");
    EXPECT_EQ(In("来源"), nullptr) << "it has that myth already";
}

TEST_F(Workshop, AMythStaysWhicheverWayItsCarrierLeaves)
{
    const std::pair<const char*, std::function<void(const GameItemPtr&)>> ways[] = {
        {"melted",
         [](const GameItemPtr& sword)
         {
             Give(龙纹剑)->DidReforge(sword, {1});
         }},
        {"sold",
         [this](const GameItemPtr& sword)
         {
             OpenShop({});
             ClickIn("行囊", sword);
             Keys({submit, cancel});
         }},
        {"handed in",
         [this](const GameItemPtr& sword)
         {
             const GameTaskPtr order =
                 MakeTask(*Bounties::IndexOf(CityIndex::永安城, Bounties::Kind::Equipment));
             order->subType = 10001; // a weapon
             GameParty::AcceptTask(order);
             GameTask::ProcessTask(order).Start();
             driver.Frames(2);
             ClickIn("物品选择", sword);
             driver.Click("确定");
         }},
    };
    for (const auto& [way, leave] : ways)
    {
        SCOPED_TRACE(way);
        const GameItemPtr sword = Give(龙纹剑), myth = MakeItem(净魂斩魄刀);
        sword->mythItem = myth;
        ASSERT_TRUE(Hero().EquipmentAdd(sword) && Hero().EquipmentRemove(*sword));
        ASSERT_EQ(sword->mythItem, myth);
        leave(sword);
        EXPECT_FALSE(GameParty::Has(*sword));
        EXPECT_TRUE(GameParty::Has(*myth));
        EXPECT_EQ(Toast(), "所赋的神话装备已退回背包！");
    }
}

TEST_F(Workshop, AMythTellsWhatItHasDrawnAndGathered)
{
    const GameItemPtr drawn = Give(英杰护手力), gathers = Give(噬魂饮血护手);
    gathers->extraValue = 350;
    OpenWork(4);
    DragTo(drawn, "来源");
    EXPECT_TRUE(driver.Text("功效").starts_with("攻击")) << driver.Text("功效");
    DragTo(gathers, "来源");
    EXPECT_NE(driver.Text("功效").find("350点"), std::string::npos) << driver.Text("功效");
}

TEST_F(Workshop, AMythTellsWhoMayWearItWhereverItLives)
{
    constexpr const char* wearer = "封玲露可以装备";
    const GameItemPtr myth = Give(风月花雨剑), sword = Worn(EquipmentType::武器);
    OpenWork(4);
    DragTo(sword, "目标");
    DragTo(myth, "来源");
    KeepPicture("whose-myth");
    EXPECT_TRUE(driver.Text("功效").ends_with(wearer)) << driver.Text("功效");
    sword->mythItem = myth;
    EXPECT_EQ(std::ranges::count(ItemInfoText(*sword, nullptr).lines, wearer, &ItemInfoText::Line::text), 1);
}

TEST_F(Workshop, APieceThatIsDismantledLeavesTheAnvil)
{
    const GameItemPtr sword = Give(龙纹剑);
    OpenWork(0);
    DragTo(sword, "目标");
    ASSERT_EQ(In("目标"), sword);
    driver.Click("分解");
    ClickIn("物品选择", sword);
    driver.Click("确定");
    driver.Wait(0.5f); // to read what will be left of it
    driver.Press(submit);
    ASSERT_FALSE(GameParty::Has(*sword));
    driver.Press(submit);
    EXPECT_EQ(In("目标"), nullptr);
}

TEST_F(Workshop, SocketsAreOpenedFilledAndTuned)
{
    const ItemIndex kind =
        Kind([](const ItemData& data) { return data.type == ItemType::魂石 && data.grade > 2; });
    const GameItemPtr one = Give(kind), two = Give(kind);
    Give(魂石碎片, 70);
    auto& sockets = Hero().SoulStoneSlotList();
    EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
    driver.Frames(2);
    DragTo(one, "未开");
    EXPECT_TRUE(GameParty::Has(*one));
    DragTo(one, "已开");
    EXPECT_EQ(sockets[0].soulStone, one);

    driver.Click("未开");
    driver.Press(submit);
    ASSERT_FALSE(sockets[4].isOpen) << "nobody has read the price yet";
    driver.ClickText("确定");
    ASSERT_TRUE(sockets[4].isOpen) << "the one that was clicked, not the next";
    driver.Click("已开");
    ClickIn("物品选择", two);
    driver.Click("确定");
    EXPECT_EQ(sockets[4].soulStone, two);
    const std::string before = driver.Text("共鸣属性");
    driver.Click("提升共鸣");
    driver.ClickText("确定");
    EXPECT_EQ(driver.Text("共鸣等级"), "共鸣等级：2");
    EXPECT_NE(driver.Text("共鸣属性"), before);
    EXPECT_EQ(Count(魂石碎片), 0);
    KeepPicture("soul-stones");
    driver.Click("已开", 1);
    EXPECT_TRUE(GameParty::Has(*two));
    driver.Press('n');
    EXPECT_FALSE(driver.Shows("装备打造Canvas"));
}

TEST_F(Workshop, TheBookOfMythsMakesWhatItsMaterialsAllow)
{
    const auto& recipes = MythMakeItem::MythMakeItemList();
    ASSERT_GE(recipes.size(), 72u);
    for (const MythMakeItem& recipe : recipes)
        EXPECT_TRUE(MakeItem(recipe.itemIndex)->IsMyth()) << NameOf(recipe.itemIndex);
    GiveAll(MakeItemList(std::ranges::find(recipes, 赤霄神剑, &MythMakeItem::itemIndex)->materialList));
    const GameItemPtr book = Give(神器秘典);
    OpenSheet();
    driver.Click(PlaceOf(book), 1);
    EXPECT_FALSE(Enabled("打造"));
    driver.ClickText("赤霄神剑");
    EXPECT_TRUE(driver.Text("功效").ends_with("萧凌云可以装备")) << driver.Text("功效");
    KeepPicture("myth");
    driver.Click("打造");
    EXPECT_TRUE(Says("EventDisplayView", "制作成功！"));
    EXPECT_EQ(GameParty::ItemList().size(), 2u);
    EXPECT_EQ(Count(赤霄神剑) + Count(神器秘典), 2);
    EXPECT_FALSE(Enabled("打造"));
}

TEST_F(Workshop, EveryBindingAndMythIsReadWithoutScrolling)
{
    OpenWork(1);
    ScrollView& view = driver.Find("所得")->Get<ScrollView>();
    for (const ItemIndex index : Members<ItemIndex>())
        if (const ItemData* kind = ItemConfig::GetItemData(index))
            for (const std::string& bonus : {BonusText(kind->claspMasterData), BonusText(*MakeItem(index))})
            {
                Label& text = Bind<Label>(view.Owner(), "功效");
                text.SetText(bonus);
                EXPECT_LE(text.Needed(Axis::Down), view.Viewport().Get<Box>().Size().y) << NameOf(index);
            }
}

TEST_F(Workshop, TheKeysComeToARewardsTooltip)
{
    const GameItemPtr sword = MakeItem(龙纹剑);
    EventDisplayView::Show(sword, {});
    Keys({up, up});
    EXPECT_EQ(ItemInfoView::ShownItem(), sword);
    driver.Press(submit);
    EXPECT_FALSE(driver.Shows("EventDisplayView"));
}

TEST_F(Workshop, TooltipsShowOnlyWhatTheHandPointsAt)
{
    for (int i = 0; i < 100; i++)
        Give(龙纹剑);
    OpenSheet();
    const Vec2 place = PlaceOf(GameParty::ItemList()[10]);
    driver.PointAt(place);
    EXPECT_TRUE(ItemInfoView::IsShowing());
    driver.Press(cancel);
    OpenSheet();
    EXPECT_FALSE(ItemInfoView::IsShowing()) << "it opened under a resting hand";

    driver.PointAt(Middle(driver.Find("行囊")->FindBelow<ScrollBar>()->Owner()));
    Input::FeedButton(0, true);
    driver.Frames(1);
    driver.PointAt(place);
    EXPECT_FALSE(ItemInfoView::IsShowing()) << "the hand drags the scroll bar past it";
    Input::FeedButton(0, false);
    driver.Frames(1);
    EXPECT_TRUE(ItemInfoView::IsShowing());

    Input::FeedButton(0, true);
    driver.Frames(1);
    driver.PointAt("攻击");
    driver.Frames(1);
    EXPECT_FALSE(DescriptionCanvas::GetInstanceActive()) << "the hand carries an item past it";
    Input::FeedButton(0, false);
    driver.Frames(1);
    EXPECT_TRUE(DescriptionCanvas::GetInstanceActive());
}

TEST_F(Workshop, NoTooltipOfTheBagCoversTheAttributes)
{
    for (int i = 0; i < 35; i++)
        Give(龙纹剑);
    OpenSheet();
    const auto edge = [this](const char* control, float side)
    {
        const Box& box = driver.Find(control)->Get<Box>();
        return box.SceneCentre().x + side * box.Size().x / 2;
    };
    for (ItemCell* cell : CellsIn("行囊"))
    {
        driver.PointAt(Middle(cell->Owner()));
        driver.Frames(1);
        EXPECT_GE(edge("浮框", -1) + 1, edge("属性栏", 1));
    }
    driver.PointAt(PlaceOf(GameParty::ItemList()[10]));
    KeepPicture("fourth-column");
}

TEST_F(Workshop, NoTooltipOfASlotCoversWhatTheSlotChanges)
{
    const auto expectClear = [this](Object& slot, const char* spared)
    {
        driver.PointAt(Middle(slot));
        driver.Frames(2);
        ASSERT_TRUE(ItemInfoView::IsShowingFor(slot));
        const Box &tip = driver.Find("浮框")->Get<Box>(), &box = driver.Find(spared)->Get<Box>();
        EXPECT_GE(std::abs(tip.SceneCentre().x - box.SceneCentre().x) + 1, (tip.Size().x + box.Size().x) / 2);
    };
    const GameItemPtr sword = Give(龙纹剑);
    ASSERT_TRUE(Hero().EquipmentAdd(
        Give(Kind([](const ItemData& kind) { return kind.equipmentType == EquipmentType::鞋子; }))));
    OpenSheet();
    expectClear(*driver.Find("装备栏/鞋子"), "属性栏");
    driver.Press(cancel);
    OpenWork(0);
    DragTo(sword, "目标");
    expectClear(SlotOf("目标"), "工坊");
}

} // namespace
