// What the player does in a city, a village or a sect.

#include "Keys.h"
#include "config/names/ShopType.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "tale/Player.h"
#include "ui/shops/ShopManager.h"

namespace
{

constexpr ShopType shops[] = {ShopType::杂货店, ShopType::药店, ShopType::酒楼};

Player::Answers Behind(std::string entry, Player::Answers answers)
{
    answers.insert(answers.begin(), std::move(entry));
    return answers;
}

ShopType ShopWith(ItemIndex item)
{
    for (const ShopType shop : shops)
        if (std::ranges::count(*StockOf(GameParty::CityIndex(), shop), item, &GameItem::itemIndex) > 0)
            return shop;
    throw Stuck("no shop here has it");
}

} // namespace

void Player::EnterHall(const Answers& answers)
{
    Do("enter the hall", answers,
       [&]
       {
           hand.Click(driver.Shows("主楼") ? "主楼" : "要地");
           Settle();
       });
}

void Player::LeaveHall()
{
    if (GameParty::RegionIndex() == 0)
        return;
    hand.Click("离开");
    Settle();
}

void Player::LeavePlace()
{
    if (GameParty::InSecretPlace())
        throw Stuck("he is still in a dungeon");
    if (GameParty::isInWorldScene())
        return;
    LeaveHall();
    hand.Click("离开");
    Settle();
    if (!GameParty::isInWorldScene())
        throw Stuck("he isn't let out");
}

// People

void Player::Approach(CharacterIndex who, const Answers& answers)
{
    Do(Named("approach", who) + (answers.empty() ? "" : ", " + answers.front()), answers,
       [&]
       {
           hand.ClickSaying("在场", GameCharacter::GetName(who));
           Settle();
       });
}

void Player::TalkTo(CharacterIndex who, Answers answers)
{
    Approach(who, Behind("对话", std::move(answers)));
}

void Player::Give(CharacterIndex who, ItemIndex present, Answers answers)
{
    picks = {present};
    Approach(who, Behind("赠送", std::move(answers)));
}

void Player::AskFor(CharacterIndex who, ItemIndex item, Answers answers)
{
    picks = {item};
    Approach(who, Behind("索要", std::move(answers)));
}

// Shops

void Player::Buy(ItemIndex item, int count)
{
    const Step step(*this, Named("buy", item));
    const int wanted = GameParty::GetCountOfItem(item) + count;
    LeaveHall();
    hand.Click(NameOf(ShopWith(item)));
    hand.ClickItem("货架", hand.ItemIn("货架", item));
    NameNumber(count);
    hand.Click("成交");
    hand.Click("关闭");
    Settle();
    if (GameParty::GetCountOfItem(item) != wanted)
        throw Stuck("the deal is off, with " + std::to_string(GameParty::Gold()) + " silver in the purse");
}

void Player::Sell(const GameItemList& items, int kept)
{
    const Step step(*this, "sell");
    LeaveHall();
    hand.Click("杂货店");
    for (const GameItemPtr& item : items)
    {
        const int count = item->count - kept;
        hand.ClickItem("物品", item);
        NameNumber(count);
    }
    hand.Click("成交");
    hand.Click("关闭");
    Settle();
}

void Player::NameNumber(int count)
{
    if (!driver.Shows("数量输入"))
        return;
    driver.Frames(1);
    driver.Type(std::to_string(count));
    driver.Press(stage::keyReturn);
}
