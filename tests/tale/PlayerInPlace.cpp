// What the player does in a city, a village or a sect.

#include "Keys.h"
#include "config/registries/CharacterConfig.h"
#include "npc/CharacterData.h"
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

// The one that wins the most favour; null if they like none.
GameItemPtr BestLiked(CharacterIndex who, const GameItemList& items)
{
    GameItemPtr best;
    for (const GameItemPtr& item : items)
        if (std::ranges::count(CharacterData::Of(who)->likeItems, item->itemType()) > 0 &&
            (!best || item->itemData->dataValue2 > best->itemData->dataValue2))
            best = item;
    return best;
}

} // namespace

void Player::EnterHall(const Answers& answers)
{
    const Step step(*this, "enter the hall", answers);
    hand.Click(driver.Shows("主楼") ? "主楼" : "要地");
    Settle();
    step.Done();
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
    const Step step(*this, Named("approach", who) + (answers.empty() ? "" : ", " + answers.front()), answers);
    hand.ClickSaying("在场", GameCharacter::GetName(who));
    Settle();
    step.Done();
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

void Player::Befriend(CharacterIndex who, int favor)
{
    const Step step(*this, Named("befriend", who));
    const CityIndex home = GameParty::CityIndex();
    const bool inHall = GameParty::RegionIndex() > 0;
    while (Story::FavorOf(who) < favor)
    {
        if (CharacterConfig::GetGameCharacter(who)->GetCanGiftCount() == 0)
        {
            PassDays(1);
            GoTo(home);
        }
        const ItemIndex present = PresentFor(who);
        if (inHall && GameParty::RegionIndex() == 0)
            EnterHall();
        const int before = Story::FavorOf(who);
        Give(who, present);
        if (Story::FavorOf(who) <= before)
            throw Stuck(Named("no favour is won by", present));
    }
}

// The best of the bag and the shops; it is in the bag afterwards.
ItemIndex Player::PresentFor(CharacterIndex who)
{
    GameItemList choice = GameParty::ItemList();
    const bool hasShops = driver.Shows("杂货店") || GameParty::RegionIndex() > 0;
    for (const ShopType shop : shops)
        for (const GameItemPtr& ware : *StockOf(GameParty::CityIndex(), shop))
            if (hasShops && ware->GetPrice() <= GameParty::Gold())
                choice.push_back(ware);
    std::erase_if(choice, [this](const GameItemPtr& item) { return keepsakes.contains(item->itemIndex); });
    const GameItemPtr best = BestLiked(who, choice);
    if (!best)
        throw Stuck("he has nothing that they like, and can buy nothing");
    const ItemIndex present = best->itemIndex;
    if (GameParty::GetCountOfItem(present) == 0)
        Buy(present);
    return present;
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

void Player::Sell(const GameItemList& items)
{
    const Step step(*this, "sell");
    LeaveHall();
    hand.Click("杂货店");
    for (const GameItemPtr& item : items)
    {
        const int count = item->count;
        hand.ClickItem("物品", item);
        NameNumber(count);
    }
    hand.Click("成交");
    hand.Click("关闭");
    Settle();
}

// Nobody asks how many of a single piece.
void Player::NameNumber(int count)
{
    if (!driver.Shows("数量输入"))
        return;
    driver.Frames(1);
    driver.Type(std::to_string(count));
    driver.Press(stage::keyReturn);
}
