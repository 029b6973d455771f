#include "menus/Menus.h"

#include "Control.h"
#include "ScrollView.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SuitType.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "model/SoulStoneSlot.h"
#include "state/BatchSelectData.h"
#include "state/GameData.h"
#include "state/GamePartyData.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/ItemSelectView.h"
#include "ui/workshop/EquipmentOptimizeCanvas.h"

using namespace stage;
using enum ItemIndex;

namespace
{

TEST_F(Menus, TheMouseLocksWearsAndDrags)
{
    const GameItemPtr first = Worn(EquipmentType::武器), sword = Give(龙纹剑);
    OpenSheet();
    driver.Click(PlaceOf(sword));
    driver.ClickAgain();
    EXPECT_TRUE(sword->locked) << "a double click locks once";
    EXPECT_EQ(ItemInfoView::ShownItem(), sword);
    driver.Click(PlaceOf(sword));
    EXPECT_FALSE(sword->locked);

    Drag(PlaceOf(sword), {1000, 500});
    EXPECT_EQ(Worn(EquipmentType::武器), first) << "dropped on the attributes";
    Drag(PlaceOf(sword), {460, 400});
    EXPECT_EQ(Worn(EquipmentType::武器), sword);
    EXPECT_FALSE(sword->locked) << "a drag is no click";

    driver.Click("武器", 1);
    EXPECT_FALSE(Worn(EquipmentType::武器));
    driver.Click(PlaceOf(sword), 1);
    EXPECT_EQ(Worn(EquipmentType::武器), sword);
    EXPECT_FALSE(GameParty::Has(*sword));

    const GameItemPtr pills = Give(经验丹_2, 3);
    driver.Frames(1);
    driver.Click(PlaceOf(pills), 1);
    EXPECT_TRUE(driver.Shows("角色升级Canvas"));
}

TEST_F(Menus, WhatIsUsedElsewhereSaysWhere)
{
    const GameItemPtr stones = Give(突破石_1, 2), mirror = Give(灵光镜), leaf = Give(荷叶),
                      book = Give(技能书_1), whetstone = Give(强化石_1), pill = Give(经验丹_1);
    OpenSheet();
    for (const auto& [search, words] :
         {std::pair(1, "要照谁，就到谁跟前去照！"), {2, "到了用得着的地方，自会取出来！"}})
    {
        GameData::SetVariable(VariableIndex::寻找藏匿的魔族, search);
        driver.Click(PlaceOf(mirror), 1);
        EXPECT_EQ(Toast(), words);
    }
    driver.Click(PlaceOf(leaf), 1);
    EXPECT_EQ(Toast(), "到了用得着的地方，自会取出来！");
    driver.Click(PlaceOf(book), 1);
    EXPECT_EQ(Toast(), "到人物「介绍」里挑一门武学，点「升级」研读！");
    driver.Click(PlaceOf(whetstone), 1);
    EXPECT_EQ(Toast(), "到锻造坊强化、认主、魔化、赋神时，自会用上！");
    driver.Click(PlaceOf(stones), 1);
    EXPECT_EQ(Toast(), "等级旁边现出「突破」时，才用得上！");
    Hero().level = Hero().GetMaxLevel();
    for (const GameItemPtr& item : {stones, pill})
    {
        driver.Click(PlaceOf(item), 1);
        EXPECT_TRUE(driver.Shows("角色突破Canvas"));
        driver.Press(cancel);
    }
}

TEST_F(Menus, WhatIsDraggedToACompanionIsTheirs)
{
    GameParty::RecruitCharacter(CharacterIndex::牛半山, false);
    GameActor& axeman = *Person(CharacterIndex::牛半山).actor();
    const GameItemPtr axe = Give(破刃战斧);
    const GameItemPtr stone = Give(炙炎魂石_3_3);
    const Vec2 heroHead{64, 80}, hisHead{64, 230};
    OpenSheet();
    Drag(PlaceOf(axe), heroHead);
    EXPECT_TRUE(GameParty::Has(*axe)) << "not his weapon";
    Drag(PlaceOf(axe), hisHead);
    EXPECT_EQ(axeman.equipmentSlots.GetEquipment(EquipmentType::武器), axe);
    EXPECT_EQ(driver.Text("姓名"), "牛半山");
    driver.Click(PlaceOf(stone), 1);
    EXPECT_EQ(Toast(), "魂石请到魂石界面嵌入！");
    driver.Press(cancel);

    EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
    driver.Frames(2);
    Drag(PlaceOf(stone), hisHead);
    EXPECT_EQ(axeman.SoulStoneSlotList()[0].soulStone, stone);
    Drag(PlaceOf(axe), heroHead);
    EXPECT_EQ(axeman.equipmentSlots.GetEquipment(EquipmentType::武器), axe)
        << "he keeps what another can't use";
    driver.Click(hisHead);
    Drag(PlaceOf(stone), heroHead);
    EXPECT_EQ(Hero().SoulStoneSlotList()[0].soulStone, stone);
    EXPECT_FALSE(axeman.SoulStoneSlotList()[0].soulStone);
    Drag(PlaceOf(stone), {1600, 700});
    EXPECT_TRUE(GameParty::Has(*stone)) << "dragged back into the bag";
}

TEST_F(Menus, WhatStaysWithItsWearerCostsNoLife)
{
    const Vec2 heroHead{64, 80};
    const GameItemPtr armour = Give(铁甲), stone = Give(炙炎魂石_5_4);
    stone->randomAttrList = {{AttributeType::HpExtra, 50}};
    Hero().EquipmentAdd(armour);
    Hero().SoulStoneSlotList()[0].SetSoulStone(stone);
    Hero().SoulStoneSlotList()[1].isOpen = true;
    Hero().RecoverAll();
    GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(SecretPlaceIndex::魔界裂缝1_1));
    EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
    driver.Frames(2);
    for (const GameItemPtr& worn : {armour, stone})
    {
        Drag(PlaceOf(worn), heroHead);
        EXPECT_EQ(Hero().GetHp(), Hero().GetMaxHp()) << worn->Name();
    }
    GameParty::SetSecretPlaceData(nullptr);
}

TEST_F(Menus, WhatIsCarriedGoesBackWhenItsScreenCloses)
{
    GameParty::RecruitCharacter(CharacterIndex::牛半山, false);
    const GameItemPtr his = Give(炙炎魂石_3_3), heros = Give(炙炎魂石_2_2);
    for (const bool heroHasOne : {false, true})
    {
        EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
        driver.Frames(2);
        if (heroHasOne)
            Drag(PlaceOf(heros), {64, 80});
        else
            Drag(PlaceOf(his), {64, 230});
        driver.Click(Vec2{64, 230});
        driver.PointAt(PlaceOf(his));
        Input::FeedButton(0, true);
        driver.Frames(1);
        driver.PointAt({1500, 600});
        EXPECT_TRUE(driver.Shows("拖动"));
        driver.Press(cancel);
        EXPECT_FALSE(driver.Shows("拖动"));
        EquipmentOptimizeCanvas::ShowSoulStoneCanvas();
        driver.PointAt({1600, 700});
        Input::FeedButton(0, false);
        driver.Frames(1);
        EXPECT_EQ(Person(CharacterIndex::牛半山).actor()->SoulStoneSlotList()[0].soulStone, his);
        EXPECT_EQ(Hero().SoulStoneSlotList()[0].soulStone, heroHasOne ? heros : nullptr);
        driver.Press(cancel);
    }
}

TEST_F(Menus, TheKeysChooseInTheTooltip)
{
    const GameItemPtr sword = Give(龙纹剑);
    OpenSheet();
    Keys({right});
    EXPECT_EQ(ItemInfoView::ShownItem(), sword);
    Keys({submit, cancel});
    EXPECT_TRUE(driver.Shows("个人信息Canvas")) << "cancel only takes the buttons away";
    Keys({submit, left, submit});
    EXPECT_TRUE(sword->locked);
    Keys({submit});
    KeepPicture("tooltip-buttons");
    Keys({submit});
    EXPECT_EQ(Worn(EquipmentType::武器), sword);

    Control::PutKeysOn(&driver.Find("武器")->Get<Control>());
    Keys({submit, left, submit});
    EXPECT_FALSE(Worn(EquipmentType::武器));
    Keys({submit});
    Control::PutKeysOn(&CellOf(sword).Owner().Get<Control>());
    Keys({submit, submit});
    EXPECT_EQ(Worn(EquipmentType::武器), sword) << "picked for the empty slot, although it is locked";
    EXPECT_EQ(&Control::UnderKeys()->Owner(), driver.Find("武器"));
    Keys({'b'});
    EXPECT_FALSE(driver.Shows("个人信息Canvas"));
    EXPECT_FALSE(ItemInfoView::IsShowing());
}

TEST_F(Menus, AFingerTapsOnceToSeeAndAgainToUse)
{
    Application::PretendMobile(true);
    const GameItemPtr sword = Give(龙纹剑), pills = Give(气血丹, 5);
    OpenSheet();
    Tap(sword);
    EXPECT_EQ(Words("ItemInfoCanvas/浮框/按钮"), "锁定 装备");
    EXPECT_TRUE(Says("攻击", "+"));
    driver.Click(Vec2{1000, 60});
    EXPECT_FALSE(ItemInfoView::IsShowing());
    EXPECT_FALSE(Says("攻击", "+"));

    Tap(pills);
    EXPECT_EQ(pills->count, 5);
    Tap(pills);
    EXPECT_EQ(pills->count, 4);
    driver.Click(PlaceOf(pills));
    Tap(pills);
    EXPECT_EQ(pills->count, 3) << "a double tap";

    Tap(sword);
    driver.Click(Canvas::ToWindow(driver.Find("浮框/按钮")->Children()[1]->Get<Box>().SceneCentre()));
    EXPECT_EQ(Worn(EquipmentType::武器), sword);
    Tap(sword);
    driver.ClickText("卸下");
    EXPECT_TRUE(GameParty::Has(*sword));
}

TEST_F(Menus, TheTooltipOffersWhatCanBeDone)
{
    using enum ItemInfoViewType;
    const ItemIndex stone = Kind([](const ItemData& kind) { return kind.type == ItemType::魂石; });
    const std::tuple<ItemIndex, ItemInfoViewType, std::string> cases[] = {
        {铁剑, ReplaceItem, "锁定 卸下 更换"},
        {凝血丹, ReplaceItem, ""},
        {凝血丹, UseItem, "使用"},
        {stone, UseItem, "锁定"},
        {灵力粉尘, UseItem, ""},
        {传送符, UseItem, "使用"},
        {铁剑, SellItem, "锁定 出售"},
        {凝血丹, SellItem, "出售"},
        {铁剑, BuyItem, "购买"}};
    for (const auto& [index, type, labels] : cases)
    {
        ItemInfoView::ShowInfoView(MakeItem(index), nullptr, nullptr, type);
        EXPECT_EQ(Words("浮框/按钮"), labels) << NameOf(index);
    }
}

TEST_F(Menus, ASetCountsWhatIsWornAndThePieceItself)
{
    const std::vector<ItemIndex>& parts = ItemConfig::GetSuitParts(SuitType::狼魂套);
    const auto colorOfTier = [&](const GameCharacter* character)
    {
        const ItemInfoText text(*MakeItem(parts[0]), character);
        return std::ranges::find(text.lines, "[2]件套效果", &ItemInfoText::Line::text)->color;
    };
    const Color inactive = colorOfTier(nullptr);
    Hero().equipmentSlots.addEquipment(MakeItem(parts[0]));
    EXPECT_EQ(colorOfTier(&Person(CharacterIndex::zud)), inactive) << "one kind counts once";
    Hero().equipmentSlots.addEquipment(MakeItem(parts[1]));
    EXPECT_NE(colorOfTier(&Person(CharacterIndex::zud)), inactive);
}

TEST_F(Menus, EveryTooltipFitsOnTheScreen)
{
    OpenSheet();
    Object* corner = driver.Find("分解");
    // All equipment is shown with the myth that has the largest tooltip.
    GameItemPtr myth, tallest;
    float most = 0;
    const auto tryOut = [&](const GameItemPtr& item)
    {
        ItemInfoView::ShowInfoView(item, nullptr, corner, ItemInfoViewType::SellItem);
        const Box& frame = driver.Find("ItemInfoCanvas/浮框")->Get<Box>();
        const Vec2 topLeft = frame.Owner().position, size = frame.Size();
        EXPECT_TRUE(topLeft.x >= -1920 && topLeft.x + size.x <= 1920 && size.y <= 2160 &&
                    topLeft.y - size.y >= -1081)
            << item->Name();
        Label& name = Bind<Label>(frame.Owner(), "名称");
        EXPECT_LE(name.Needed(Axis::Across), size.x - 260) << item->Name();
        if (size.x * size.y > most)
        {
            most = size.x * size.y;
            tallest = item;
        }
    };
    for (const ItemIndex index : Members<ItemIndex>())
        if (const GameItemPtr item = MakeItem(index); item->IsMyth())
            tryOut(item);
    myth = tallest;
    for (const ItemIndex index : Members<ItemIndex>())
        if (const GameItemPtr item = MakeItem(index); index != Item_null && !item->IsMyth())
        {
            item->mythItem = item->IsEquipment() ? myth : nullptr;
            tryOut(item);
        }
    tryOut(tallest);
    KeepPicture("tooltip-tallest");
}

TEST_F(Menus, ATooltipCrossesTheGapToTheNextCellAndIsGoneWhileTheListScrolls)
{
    const GameItemPtr one = Give(铁剑), next = Give(铁剑);
    for (int i = 0; i < 200; i++)
        Give(铁剑);
    OpenSheet();
    driver.Wait(0.5f);
    driver.PointAt(PlaceOf(one));
    EXPECT_EQ(ItemInfoView::ShownItem(), one);
    driver.PointAt((PlaceOf(one) + PlaceOf(next)) * 0.5f);
    EXPECT_EQ(ItemInfoView::ShownItem(), one);
    driver.PointAt(PlaceOf(next));
    EXPECT_EQ(ItemInfoView::ShownItem(), next);
    driver.Wheel(-3);
    driver.Wait(0.1f);
    for (int frame = 0; frame < 20; frame++, driver.Frames(1))
        EXPECT_FALSE(driver.Shows("ItemInfoCanvas"));
    for (const float toItsEnd : {-40.f, 40.f})
    {
        driver.Wheel(toItsEnd);
        ASSERT_TRUE(driver.WaitFor([] { return ItemInfoView::IsShowing(); }, 1));
        const GameItemPtr first = ItemInfoView::ShownItem();
        driver.Frames(2);
        EXPECT_EQ(ItemInfoView::ShownItem(), first);
    }
}

TEST_F(Menus, AGridHandsItsCellsOn)
{
    for (int i = 0; i < 2000; i++)
        GameParty::ItemList().push_back(MakeItem(铁剑));
    const GameItemPtr last = GameParty::ItemList().emplace_back(MakeItem(灵力粉尘));
    OpenSheet();
    ScrollView& scroll = driver.Find("行囊/物品")->Get<ScrollView>();
    EXPECT_LT(scroll.Content().Children().size(), 120u);

    Keys({right});
    for (int i = 0; i < 30; i++)
        Keys({down});
    EXPECT_EQ(ItemInfoView::ShownItem(), GameParty::ItemList()[30 * 7]);
    for (int i = 0; i < 7; i++)
        Keys({right});
    EXPECT_EQ(Control::UnderKeys()->Owner().name, "分解") << "without a walk to the bottom of the bag";

    scroll.SetPosition({0, 0});
    driver.Frames(1);
    driver.PointAt(PlaceOf(last));
    EXPECT_EQ(ItemInfoView::ShownItem(), last);
    driver.ClickText("材料");
    driver.PointAt(PlaceOf(last));
    EXPECT_EQ(ItemInfoView::ShownItem(), last) << "alone, and at the top again";
    int filled = 0;
    for (const auto& cell : scroll.Content().Children())
        filled += cell->Active() && cell->Get<ItemCell>().gameItem();
    EXPECT_EQ(filled, 1);
}

TEST_F(Menus, WhoeverLooksAtThePeopleInBetweenGoesOnInTheBag)
{
    for (int i = 0; i < 300; i++)
        GameParty::ItemList().push_back(MakeItem(铁剑));
    OpenSheet();
    Keys({right, right});
    for (int i = 0; i < 20; i++)
        Keys({down});
    const GameItemPtr looked = ItemInfoView::ShownItem();
    ASSERT_EQ(looked, GameParty::ItemList()[20 * 7 + 1]);
    Keys({tab, tab});
    EXPECT_EQ(ItemInfoView::ShownItem(), looked);
    Keys({tab, cancel});
    OpenSheet();
    EXPECT_EQ(Control::UnderKeys(), nullptr);
}

TEST_F(Menus, TabsSortTheBag)
{
    const GameItemList all = MakeItemList({{铁剑, 1}, {凝血丹, 1}, {气血丹, 1}, {灵力粉尘, 1}, {烧刀子, 1}});
    EXPECT_EQ(BackpackManager::GetItemList(all, 1), GameItemList{all[0]});
    EXPECT_EQ(BackpackManager::GetItemList(all, 3), (GameItemList{all[1], all[2]}));
    EXPECT_EQ(BackpackManager::GetItemList(all, 5), (GameItemList{all[3], all[4]}));
    EXPECT_EQ(BackpackManager::GetItemList(all, -1), all);
}

TEST_F(Menus, ManyPiecesAreDismantledByTheRule)
{
    const GameItemPtr plain = Give(铁剑), locked = Give(铁剑), mutant = Give(铁剑), granted = Give(铁剑),
                      fine = Give(龙纹剑);
    plain->strengthenLevel = 1;
    locked->locked = true;
    mutant->mutantAtrribute = MutantAtrribute{};
    granted->mythItem = MakeItem(风月花雨剑);
    fine->mythItem = MakeItem(赤霄神剑); // by hand, with a warning
    OpenSheet();
    driver.Click("分解");
    driver.Click("含魂石");
    driver.Click("取消");
    EXPECT_TRUE(GameParty::partyData->batchSelectData.soulStone) << "the rule is kept in any case";

    const auto choose = [&]
    {
        driver.Click("分解");
        driver.Click(PlaceOf(locked));
        EXPECT_EQ(Toast(), "该物品已锁定！");
        driver.Click(PlaceOf(fine));
        driver.Click("选中");
        driver.Click("选中");
        EXPECT_EQ(driver.Text("已选数"), "已选 2");
        EXPECT_EQ(Toast(), "选中的装备里有强化过、认过主或杀敌养成的！");
        KeepPicture("batch");
        driver.Click("确定");
        KeepPicture("resolve");
    };
    choose();
    driver.Wait(0.5f);
    Keys({cancel});
    EXPECT_EQ(GameParty::ItemList().size(), 5u);
    choose();
    Keys({submit});
    EXPECT_EQ(GameParty::ItemList().size(), 5u) << "nobody has read the list yet";
    driver.Wait(0.5f);
    Keys({submit});
    GameItemList expected{locked, mutant, granted};
    for (const GameItemPtr& piece : {plain, fine})
        GameItem::GainItemList(expected, piece->GetResolveMaterials());
    EXPECT_EQ(GameItem::GetItemsString(GameParty::ItemList()), GameItem::GetItemsString(expected));
    EXPECT_TRUE(GameParty::Has(*locked) && GameParty::Has(*mutant) && GameParty::Has(*granted));
}

} // namespace
