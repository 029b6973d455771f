#include "menus/Workshop.h"

#include "foundation/views/LoadingCanvas.h"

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
    void PutOnTheAnvil(const GameItemPtr& item)
    {
        Use(&SlotOf("目标"));
        Use(&CellIn("物品选择", item).Owner());
        if (GetParam() == Hand::Finger)
            Confirm("选择");
        GetParam() == Hand::Keys ? driver.Press(submit) : Use("确定");
    }
    void Leave() { GetParam() == Hand::Keys ? driver.Press(cancel) : Use("关闭"); }
    void Look(const std::string& name)
    {
        Menus::Look(name + "-" + std::to_string(static_cast<int>(GetParam())));
    }
};

TEST_P(ThreeHands, ANewSwordFromTheShelfToItsMaster)
{
    Application::PretendMobile(GetParam() == Hand::Finger);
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
    Look("street");

    Use("杂货店");
    Choose("货架", sword, "购买");
    Look("shop");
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
    Look("strengthen");
    Use("开工");
    EXPECT_EQ(sword->strengthenLevel, 1);
    EXPECT_GT(Hero().GetAtk(), attack);

    GetParam() == Hand::Keys ? driver.Press(9) : void(driver.ClickText("认主"));
    PutOnTheAnvil(sword);
    Use("开工");
    GetParam() == Hand::Keys ? driver.Press(submit) : void(driver.ClickText("确定"));
    EXPECT_EQ(sword->claspMasterIndex, CharacterIndex::zud);
    Look("bind");
    Leave();

    Use("杂货店");
    Choose("行囊", old, "出售");
    Use("成交");
    EXPECT_FALSE(GameParty::Has(*old));
    EXPECT_EQ(GameParty::Gold(),
              gold - sword->GetPrice() - sword->GetStrengthenGold() + old->itemData->salesPrice);
}

INSTANTIATE_TEST_SUITE_P(By, ThreeHands, testing::Values(Hand::Mouse, Hand::Keys, Hand::Finger));

} // namespace
