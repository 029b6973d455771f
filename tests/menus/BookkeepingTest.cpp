#include "menus/Workshop.h"
#include "state/PartyPurse.h"

#include <random>

using namespace stage;
using enum ItemIndex;

namespace
{

// How many of each kind; gold is one of them.
using Book = std::map<ItemIndex, std::int64_t>;

void Enter(Book& book, ItemIndex kind, std::int64_t count)
{
    if ((book[kind] += count) == 0)
        book.erase(kind);
}

// Items that are given away count without their myths, since the party keeps those.
void Enter(Book& book, const GameItemList& items, int sign = 1)
{
    for (const GameItemPtr& item : items)
    {
        Enter(book, item->itemIndex, sign * item->count);
        if (item->mythItem && sign > 0)
            Enter(book, item->mythItem->itemIndex, 1);
    }
}

class Bookkeeping : public Workshop
{
protected:
    static Book Owned()
    {
        Book book;
        Enter(book, 金钱, GameParty::Gold());
        Enter(book, GameParty::ItemList());
        Enter(book, Hero().equipmentSlots.GetEquipmmentList());
        return book;
    }
    int Roll(std::size_t sides) { return static_cast<int>(dice() % sides); }
    GameItemList ItemsIn(std::string_view control) const
    {
        GameItemList items;
        for (const ItemCell* cell : CellsIn(control))
            items.push_back(cell->gameItem());
        return items;
    }
    bool ClickAnyIn(std::string_view control)
    {
        const auto cells = CellsIn(control);
        if (!cells.empty())
            driver.Click(Middle(cells[static_cast<std::size_t>(Roll(cells.size()))]->Owner()));
        return !cells.empty();
    }

    void Haggle()
    {
        constexpr const char* grids[] = {"货架", "货架", "行囊", "买入", "卖出"};
        ClickAnyIn(grids[Roll(std::size(grids))]);
        if (!driver.Shows("数量输入"))
            return;
        driver.Frames(1);
        driver.Type(std::to_string(Roll(12) - 2));
        driver.Press(Roll(5) ? submit : cancel);
    }
    void VisitTheShop()
    {
        ShopManager::ShowShopView(stock);
        driver.Frames(2);
        for (int i = Roll(6); i >= 0; i--)
            Haggle();
        const GameItemList bought = ItemsIn("买入"), sold = ItemsIn("卖出");
        std::int64_t total = 0;
        for (const GameItemPtr& item : bought)
            total -= item->GetPrice() * item->count;
        for (const GameItemPtr& item : sold)
            total += item->itemData->salesPrice * item->count;
        const bool settles = Roll(3) > 0;
        if (settles && owned[金钱] + total >= 0)
        {
            Enter(owned, 金钱, total);
            Enter(owned, bought);
            Enter(owned, sold, -1);
            Enter(stocked, bought, -1);
            trades++;
        }
        if (settles)
            driver.Click("成交");
        Haggle();
        driver.Press(cancel);
    }

    void Fill(const std::string& area)
    {
        driver.Click(Middle(SlotOf(area)));
        if (driver.Shows("物品选择"))
            driver.Click(ClickAnyIn("物品选择") && Roll(10) ? "确定" : "取消");
    }
    void VisitTheForge()
    {
        const int tab = Roll(5);
        OpenWork(tab);
        if (tab > 2)
            Fill("来源");
        Fill("目标");
        if (tab == 2)
            Fill("来源");
        if (Enabled("开工"))
            Work(tab);
        driver.Press(cancel);
    }
    // It must cost what the screen says, or nothing if it isn't done.
    void Work(int tab)
    {
        Book paid = owned;
        Enter(paid, tab == 2 ? GameItemList{In("来源")} : ItemsIn("材料"), -1);
        Enter(paid, 金钱, tab == 0 ? -In("目标")->GetStrengthenGold() : 0);
        if (tab == 2 && Roll(4))
            driver.Click(Middle(*driver.Find("材料词条")->Children().front()));
        driver.Click("开工");
        bool done = true;
        if (driver.Shows("AlertCanvas"))
        {
            const bool asks = Says("AlertCanvas", "取消");
            done = asks && Roll(3);
            driver.ClickText(asks && !done ? "取消" : "确定");
        }
        if (!done)
            return;
        owned = paid;
        works[tab]++;
    }

    std::mt19937 dice{14};
    std::shared_ptr<GameItemList> stock = std::make_shared<GameItemList>();
    Book owned, stocked;
    int trades = 0;
    std::map<int, int> works;
};

TEST_F(Bookkeeping, NothingIsMadeOrLost)
{
    GameParty::GainGold(30000);
    for (const ItemIndex kind : {强化石_1, 灵力粉尘, 认主石_1, 认主石_2, 魔化之源, 赋神石})
        Give(kind, 3000);
    for (const ItemIndex kind :
         {雪狼剑, 雪狼剑, 雪狼剑, 雪狼剑, 龙纹剑, 龙纹剑, 龙纹剑, 龙纹剑, 赤霄神剑, 龙阳圣剑})
    {
        Give(kind)->mutantAtrribute = MutantAtrribute{};
        stock->push_back(MakeItem(kind));
    }
    for (const int price : {0, 7, 0, 90})
        stock->push_back(std::make_shared<GameItem>(金疮药, 6, price));
    stock->push_back(MakeItem(灵力粉尘, 40));
    owned = Owned();
    Enter(stocked, *stock);

    for (int visit = 0; visit < 120; visit++)
    {
        Roll(3) ? VisitTheForge() : VisitTheShop();
        Book left;
        Enter(left, *stock);
        ASSERT_EQ(Owned(), owned) << "visit " << visit;
        ASSERT_EQ(left, stocked) << "visit " << visit;
    }
    EXPECT_GT(trades, 5);
    for (int tab = 0; tab < 5; tab++)
        EXPECT_GT(works[tab], 0) << "work " << tab << " was never done";
}

} // namespace
