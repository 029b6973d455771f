#include "config/names/CityIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/ShopType.h"
#include "menus/Workshop.h"
#include "state/PartyPurse.h"
#include "state/PartyScenes.h"
#include "state/PartyTime.h"

using namespace stage;
using enum ItemIndex;

namespace
{

using Shops = Workshop;

TEST_F(Shops, WhateverIsTypedEndsAsASoundNumber)
{
    const auto stock = OpenShop({MakeItem(金疮药, 20)});
    const std::pair<const char*, int> cases[] = {{"7", 7},  {"500", 20}, {"99999999999999999999999", 20},
                                                 {"-3", 0}, {"三个", 0}, {"4x", 0},
                                                 {"08", 8}, {"", 0},     {"-99999999999999999999999", 0}};
    for (const auto& [typed, bought] : cases)
    {
        ClickIn("货架", stock->front());
        driver.Frames(1);
        *typed ? driver.Type(typed) : driver.Press(8);
        driver.Press(submit);
        ASSERT_FALSE(driver.Shows("数量输入")) << typed;
        const auto basket = CellsIn("买入");
        ASSERT_EQ(basket.empty() ? 0 : basket.front()->gameItem()->count, bought) << typed;
        EXPECT_EQ(Toast(), "") << "the same key doesn't also settle the trade";
        if (bought)
            ClickIn("买入", basket.front()->gameItem());
    }
    ClickIn("货架", stock->front());
    Keys({up, right, right, left});
    EXPECT_TRUE(Says("总价", "共计" + std::to_string(12 * stock->front()->GetPrice()) + "银两"));
    KeepPicture("quantity");
    driver.Hold(left, 2);
    EXPECT_TRUE(Says("总价", "共计0银两"));
    driver.Press(cancel);
    EXPECT_TRUE(driver.Reachable("成交"));
    EXPECT_EQ(stock->front()->count, 20);
}

TEST_F(Shops, NobodyBuysBeyondTheirPurse)
{
    const auto dear = std::make_shared<GameItem>(金疮药, 65536, 65536), endless = MakeItem(灵力粉尘, -1);
    const auto stock = OpenShop({dear, endless});
    EXPECT_FALSE(driver.Shows("刷新"));
    ClickIn("货架", dear);
    driver.Frames(1);
    driver.Type("65536");
    Keys({submit, submit});
    EXPECT_EQ(driver.Text("合计"), "-4294967296");
    EXPECT_EQ(Toast(), "持有的金钱不足，无法完成交易！");
    ClickIn("买入", CellsIn("买入").front()->gameItem());
    EXPECT_EQ(stock->front()->count, 65536) << "back in its place";

    GameParty::GainGold(99 * endless->GetPrice() - GameParty::Gold());
    ClickIn("货架", endless);
    driver.Frames(1);
    driver.Type("1000");
    Keys({submit, submit});
    EXPECT_EQ(Count(灵力粉尘), 99);
    EXPECT_EQ(GameParty::Gold(), 0);
    EXPECT_EQ(stock->back(), endless);
}

TEST_F(Shops, AnOpenTradeIsPutBackBeforeASaveOrAJourney)
{
    GameParty::RefreshAllShopItems();
    const GameItemPtr sword = Give(龙纹剑);
    const std::string before = State();
    for (const bool saves : {true, false})
    {
        ShopManager::ShowShopView(CityIndex::永安城, ShopType::药店);
        driver.Frames(2);
        EXPECT_EQ(driver.Text("刷新"), "10天后刷新");
        ClickIn("货架", CellsIn("货架").front()->gameItem());
        Keys({up, submit});
        ClickIn("行囊", sword);
        ASSERT_EQ(CellsIn("买入").size() + CellsIn("卖出").size(), 2u);
        saves ? void(State()) : GameParty::SendSceneWillChangeAction(SceneIndex::TitleScene);
        EXPECT_TRUE(GameParty::Has(*sword));
        EXPECT_EQ(driver.Text("合计"), "0");
        EXPECT_EQ(State(), before);
        driver.Press(cancel);
    }
}

TEST_F(Shops, WhoeverLeavesABillUnsettledHearsOfIt)
{
    const auto stock = OpenShop({MakeItem(金疮药, 20)});
    ClickIn("货架", stock->front());
    driver.Frames(1);
    driver.Press(submit);
    driver.Press(cancel);
    EXPECT_EQ(Toast(), "没点「完成交易」，买卖不作数，东西都放回原处了！");
    EXPECT_EQ(stock->front()->count, 20);
}

TEST_F(Shops, WhatCantBeSoldSaysWhy)
{
    const GameItemPtr kept = Give(龙纹剑), spare = Give(铁剑), sealer = Give(轩辕剑伪);
    const GameItemPtr token =
        Give(Kind([](const ItemData& kind) { return !kind.salability && kind.type == ItemType::任务物品; }));
    kept->locked = true;
    OpenShop({});
    ClickIn("行囊", kept);
    EXPECT_EQ(Toast(), "该物品已锁定，无法出售！");
    ClickIn("行囊", token);
    EXPECT_EQ(Toast(), "该物品无法出售！");
    ClickIn("行囊", sealer);
    EXPECT_TRUE(CellsIn("卖出").empty());
    kept->mythItem = sealer;
    EXPECT_FALSE(kept->CanResolve()) << "what lives in it would go to pieces too";

    driver.Click("批量出售");
    ASSERT_TRUE(driver.ClickText("确定"));
    ClickIn("物品选择", spare);
    driver.Click("确定");
    EXPECT_EQ(driver.Text("收入"), "+" + std::to_string(spare->itemData->salesPrice));
    driver.Click("批量出售");
    EXPECT_TRUE(driver.Reachable("取消")) << "the hint comes only once";
}

TEST_F(Shops, AMythIsSoldOnlyAfterAQuestion)
{
    const GameItemPtr myth = Give(赤霄神剑);
    OpenShop({});
    ClickIn("行囊", myth);
    driver.Press(submit);
    driver.Click("取消");
    ASSERT_EQ(CellsIn("卖出").size(), 1u);
    driver.Press(submit);
    driver.Click("确定");
    EXPECT_TRUE(CellsIn("卖出").empty());
}

TEST_F(Shops, PrestigeIsSpentOneExchangeAtATime)
{
    GameParty::RefreshAllPrestigeItems();
    const auto stock = StockOf(CityIndex::九黎城, ShopType::声望阁);
    const GameItemPtr pills = stock->at(2);
    GameParty::GainPrestige(3 * pills->GetPrestigePrice());
    const int prestige = GameParty::Prestige();
    PrestigeShopManager::ShowShopView(CityIndex::九黎城);
    const auto ask = [&](const char* number)
    {
        driver.Frames(2);
        ClickIn("货架", pills);
        driver.Frames(1);
        driver.Type(number);
        driver.Press(submit);
    };
    KeepPicture("prestige");
    ask("4");
    EXPECT_EQ(Toast(), "声望不够，无法兑换！");
    ask("3");
    driver.ClickText("取消");
    EXPECT_EQ(GameParty::Prestige(), prestige);
    ask("3");
    driver.ClickText("确定");
    EXPECT_EQ(Count(pills->itemIndex), 3);
    EXPECT_EQ(pills->count, 96);
    EXPECT_EQ(driver.Text("声望"), "0");
    EXPECT_EQ(GameParty::TotalPrestige(), prestige);
}

} // namespace
