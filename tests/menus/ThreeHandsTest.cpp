#include "menus/Workshop.h"

#include "ScrollView.h"
#include "config/names/CityIndex.h"
#include "config/names/ShopType.h"
#include "config/registries/MythMakeItem.h"
#include "foundation/views/LoadingCanvas.h"
#include "state/GameParty.h"
#include "ui/workshop/MythMakeCanvas.h"

using namespace stage;
using enum ItemIndex;

namespace
{

enum class Hand
{
    Mouse,
    Keys,
    Finger
};

class ThreeHands : public Workshop, public testing::WithParamInterface<Hand>
{
protected:
    ThreeHands() { Application::PretendMobile(GetParam() == Hand::Finger); }

    // Walks there with the arrows, as somebody would who sees the screen.
    void WalkTo(Object& control)
    {
        std::map<const Control*, int> visits;
        for (int step = 0; step < 80; step++)
        {
            const Control* at = Control::UnderKeys();
            if (at && &at->Owner() == &control)
                return;
            const Vec2 way = at ? Middle(control) - Middle(at->Owner()) : Vec2{};
            const int across = way.x > 0 ? right : left, along = way.y >= 0 ? down : up;
            const bool wide = std::abs(way.x) > std::abs(way.y);
            const int tries[] = {wide ? across : along, wide ? along : across, up, left, down, right};
            driver.Press(tries[visits[at]++ % 6]);
        }
        FAIL() << "the arrows don't lead to " << control.name;
    }
    void Use(Object* control)
    {
        ASSERT_TRUE(control);
        if (GetParam() == Hand::Keys)
        {
            WalkTo(*control);
            driver.Press(submit);
        }
        else
            driver.Click(Middle(*control));
        driver.Wait(0.4f);
    }
    void Use(std::string_view control) { Use(driver.Find(control)); }
    // A mouse acts at once; the others ask the tooltip first.
    void Choose(std::string_view grid, const GameItemPtr& item, const char* verb)
    {
        Use(&CellIn(grid, item).Owner());
        if (GetParam() != Hand::Mouse)
            Confirm(verb);
    }
    void Confirm(const char* verb)
    {
        ASSERT_TRUE(Says("ItemInfoCanvas", verb));
        if (GetParam() == Hand::Keys)
            return driver.Press(submit);
        for (const auto& button : BindObject(*driver.Find("ItemInfoCanvas"), "按钮").Children())
            if (button->FindBelow<Label>()->Text() == verb)
                return driver.Click(Middle(*button));
    }
    void PutOnTheAnvil(const GameItemPtr& item, std::string_view area = "目标")
    {
        Use(&SlotOf(area));
        Pick(item);
    }
    void Pick(const GameItemPtr& item)
    {
        Use(&CellIn("物品选择", item).Owner());
        if (GetParam() == Hand::Finger)
            Confirm("选择");
        GetParam() == Hand::Keys ? driver.Press(submit) : Use("确定");
    }
    void Empty(Object& slot)
    {
        if (GetParam() == Hand::Mouse)
            return driver.Click(Middle(slot), 1);
        Use(&slot);
        KeepPicture("slot-buttons");
        Use(BindObject(*driver.Find("ItemInfoCanvas"), "按钮").Children().front().get());
    }
    void Agree()
    {
        driver.Wait(0.5f); // to read what is asked
        GetParam() == Hand::Keys ? driver.Press(submit) : void(driver.ClickText("确定"));
    }
    void Leave() { GetParam() == Hand::Keys ? driver.Press(cancel) : Use("关闭"); }
    void KeepPicture(const std::string& name)
    {
        Menus::KeepPicture(name + "-" + std::to_string(static_cast<int>(GetParam())));
    }
};

TEST_P(ThreeHands, ANewSwordFromTheShelfToItsMaster)
{
    GameParty::RefreshAllShopItems();
    GameParty::CityIndex() = CityIndex::泾阳城;
    const GameItemPtr sword = MakeItem(雪狼剑), old = Worn(EquipmentType::武器);
    const auto stock = StockOf(CityIndex::泾阳城, ShopType::杂货店);
    stock->insert(stock->begin() + 7, sword);
    GiveAll(sword->GetStrengthenMaterials());
    GiveAll(sword->GetClaspMasterMaterials());
    GameParty::GotoCurrentScence();
    ASSERT_TRUE(driver.WaitFor([] { return Scenes::Settled() && !LoadingCanvas::isLoading(); }));
    ASSERT_TRUE(player.Finish(driver));
    GameParty::GainGold(5000);
    const int gold = GameParty::Gold();
    KeepPicture("street");

    Use("杂货店");
    Choose("货架", sword, "购买");
    KeepPicture("shop");
    Use("成交");
    ASSERT_TRUE(GameParty::Has(*sword));
    Leave();

    GetParam() == Hand::Keys ? driver.Press('b') : Use("栏/背包");
    driver.Frames(2);
    GetParam() == Hand::Mouse ? driver.PointAt(PlaceOf(sword)) : Use(&CellIn("行囊", sword).Owner());
    driver.Frames(2);
    EXPECT_TRUE(driver.Text("攻击/变化").starts_with("+"));
    GetParam() == Hand::Mouse ? driver.Click(PlaceOf(sword), 1) : Confirm("装备");
    ASSERT_EQ(Worn(EquipmentType::武器), sword);
    Leave();

    Use("锻造坊");
    GetParam() == Hand::Keys ? Keys({down, submit}) : void(driver.ClickText("强化装备"));
    driver.Frames(3);
    const int attack = Hero().GetAtk();
    PutOnTheAnvil(sword);
    KeepPicture("strengthen");
    Use("开工");
    EXPECT_EQ(sword->strengthenLevel, 1);
    EXPECT_GT(Hero().GetAtk(), attack);

    GetParam() == Hand::Keys ? driver.Press(9) : void(driver.ClickText("认主"));
    PutOnTheAnvil(sword);
    Use("开工");
    Agree();
    EXPECT_EQ(sword->claspMasterIndex, CharacterIndex::zud);
    KeepPicture("bind");
    Leave();

    Use("杂货店");
    Choose("行囊", old, "出售");
    Use("成交");
    EXPECT_FALSE(GameParty::Has(*old));
    EXPECT_EQ(GameParty::Gold(),
              gold - sword->GetPrice() - sword->GetStrengthenGold() + old->itemData->salesPrice);
}

TEST_P(ThreeHands, APieceForASlotIsComparedWhileItIsChosen)
{
    const GameItemPtr sword = Give(龙纹剑);
    const int before = Hero().GetAtk();
    OpenSheet(false);
    Use("装备栏/武器");
    if (GetParam() != Hand::Mouse)
        Confirm("更换");
    GetParam() == Hand::Mouse ? driver.PointAt(PlaceOf(sword)) : Use(&CellIn("物品选择", sword).Owner());
    driver.Frames(2);
    KeepPicture("exchange-by-slot");
    const std::string promised = driver.Text("攻击/变化");
    for (const char* above : {"挑选", "浮框"})
    {
        const Box &box = driver.Find(above)->Get<Box>(), &numbers = driver.Find("属性栏")->Get<Box>();
        EXPECT_GE(box.SceneCentre().x - box.Size().x / 2 + 1, numbers.SceneCentre().x + numbers.Size().x / 2);
    }
    if (GetParam() == Hand::Mouse)
        Use(&CellIn("物品选择", sword).Owner());
    else if (GetParam() == Hand::Finger)
        Confirm("选择");
    GetParam() == Hand::Keys ? driver.Press(submit) : Use("确定");
    EXPECT_EQ(Worn(EquipmentType::武器), sword);
    EXPECT_EQ(promised, "+" + std::to_string(Hero().GetAtk() - before));
}

TEST_P(ThreeHands, PillsStonesAndBooks)
{
    Give(经验丹_2, 20);
    Give(突破石_1);
    const GameItemPtr books = Give(技能书_1, 5);
    OpenSheet(false);
    Use("升级");
    Use(&CellsIn("经验丹").at(1)->Owner());
    Use("加");
    KeepPicture("pills");
    Use("确定");
    EXPECT_EQ(Count(经验丹_2), 18);
    Use("确定");
    Use("一键升级");
    Use("取消");
    EXPECT_EQ(Hero().level, 10);
    Use("升级");
    Use("确定");
    EXPECT_EQ(Hero().GetMaxLevel(), 20);
    Use("技能升级");
    Use("加");
    Use("确定");
    EXPECT_EQ(books->count, 4);
}

TEST_P(ThreeHands, AnAffixAMutationAndAMythChangePlaces)
{
    const GameItemPtr sword = Give(破法剑), material = Give(破法剑), mutant = Give(破法剑);
    const GameItemPtr myth = Give(赤霄神剑);
    mutant->mutantAtrribute = MutantAtrribute{};
    GiveAll(mutant->GetMutantTransferMaterials(*sword));
    GiveAll(GameItem::GetMythGrantMaterials(sword.get()));
    const AttributeEntry wanted = material->randomAttrList.at(1);
    ASSERT_NE(sword->randomAttrList.at(1), wanted);

    OpenWork(2);
    PutOnTheAnvil(sword);
    PutOnTheAnvil(material, "来源");
    KeepPicture("reforge");
    Use(driver.Find("材料词条")->Children()[1].get());
    Use("开工");
    EXPECT_EQ(sword->randomAttrList.at(1), wanted);

    Use(driver.Find("工坊/页签")->Children()[3].get());
    PutOnTheAnvil(mutant, "来源");
    PutOnTheAnvil(sword);
    KeepPicture("mutant");
    Use("开工");
    EXPECT_TRUE(sword->mutantAtrribute);
    Empty(SlotOf("来源"));
    EXPECT_EQ(In("来源"), nullptr);

    Use(driver.Find("工坊/页签")->Children()[4].get());
    PutOnTheAnvil(sword);
    PutOnTheAnvil(myth, "来源");
    KeepPicture("grant");
    Use("开工");
    EXPECT_EQ(sword->mythItem, myth);
}

TEST_P(ThreeHands, AStoneGoesIntoANewSocketAndOutAgain)
{
    const GameItemPtr stone = Give(炙炎魂石_3_3);
    Give(魂石碎片, 70);
    EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
    driver.Frames(2);
    Object& socket = *BindObject(*driver.Find("魂石页"), "魂石孔").Children()[2];
    Use(socket.Child("未开"));
    Use("确定");
    Use(socket.Child("已开"));
    Pick(stone);
    EXPECT_EQ(Hero().SoulStoneSlotList()[2].soulStone, stone);
    KeepPicture("stone");
    Use("提升共鸣");
    KeepPicture("request");
    Use("确定");
    EXPECT_EQ(Hero().resonateLevel, 1);
    Empty(*socket.Child("已开"));
    EXPECT_TRUE(GameParty::Has(*stone));
}

TEST_P(ThreeHands, AMythIsLookedAtAndMade)
{
    const MythMakeItem& recipe = MythMakeItem::MythMakeItemList()[13];
    GiveAll(MakeItemList(recipe.materialList));
    MythMakeCanvas::ShowMythMake();
    driver.Frames(2);
    Use(driver.Find("图谱")->Get<ScrollView>().Content().Children()[13].get());
    Use("成品/图样");
    EXPECT_TRUE(Says("ItemInfoCanvas", NameOf(recipe.itemIndex)));
    KeepPicture("recipe");
    Use("打造");
    EXPECT_EQ(Count(recipe.itemIndex), 1);
    KeepPicture("made");
    Agree();
    Leave();
    EXPECT_FALSE(driver.Shows("神话制作Canvas"));
}

TEST_P(ThreeHands, PrestigeBuysTwoOfAStack)
{
    GameParty::RefreshAllPrestigeItems();
    const GameItemPtr pills = StockOf(CityIndex::九黎城, ShopType::声望阁)->at(2);
    GameParty::GainPrestige(3 * pills->GetPrestigePrice());
    PrestigeShopManager::ShowShopView(CityIndex::九黎城);
    driver.Frames(2);
    Choose("货架", pills, "购买");
    GetParam() == Hand::Keys ? driver.Press(right) : Use("加");
    KeepPicture("quantity");
    Agree();
    KeepPicture("exchange");
    EXPECT_FALSE(driver.Shows("ItemInfoCanvas")) << "it would cover the question";
    Agree();
    EXPECT_EQ(Count(pills->itemIndex), 2);
    Leave();
    EXPECT_FALSE(driver.Shows("声望商店Canvas"));
}

TEST_P(ThreeHands, WhatFiveStonesGiveCanBeReadToItsEnd)
{
    const ItemIndex stones[] = {迅风魂石_1_3, 炙炎魂石_2_3, 奔雷魂石_3_3, 寒霜魂石_4_4, 碧波魂石_5_4};
    const auto types = Members<AttributeType>();
    for (std::size_t i = 0, next = 1; SoulStoneSlot & socket : Hero().SoulStoneSlotList())
    {
        socket.isOpen = true;
        socket.SetSoulStone(Give(stones[i++]));
        // No two affixes alike, which would be summed into one line.
        for (AttributeEntry& affix : socket.soulStone->randomAttrList)
            affix.type = types[next++];
    }
    EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
    driver.Frames(2);
    ScrollView& view = *driver.Find("魂石属性")->FindAbove<ScrollView>();
    ASSERT_GT(view.Overflow().y, 0);
    if (GetParam() == Hand::Keys)
        WalkTo(*view.Owner().Child("Bar"));
    for (int i = 0; i < 10 && view.Position().y > 0; i++)
        GetParam() == Hand::Keys ? driver.Press(down) : void(driver.Drag("魂石功效", {0, 200}));
    EXPECT_EQ(view.Position().y, 0);
    KeepPicture("five-stones");
    Use("提升共鸣");
    EXPECT_TRUE(driver.Shows("需要物品Canvas"));
}

INSTANTIATE_TEST_SUITE_P(By, ThreeHands, testing::Values(Hand::Mouse, Hand::Keys, Hand::Finger));

} // namespace
