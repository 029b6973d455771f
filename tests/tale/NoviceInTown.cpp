// What the novice does with his silver and his prestige.

#include "Keys.h"
#include "battle/Upkeep.h"
#include "config/names/GameEventType.h"
#include "config/names/ShopType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "tale/BareNames.h"
#include "tale/Novice.h"
#include "tale/OddJobs.h"
#include "tasks/Bounties.h"
#include "tasks/RewardTaskMgr.h"
#include "ui/shops/ShopManager.h"

using namespace bare;

namespace
{

int InStock(ItemIndex item)
{
    for (const ShopType shop : {ShopType::杂货店, ShopType::药店, ShopType::酒楼})
        for (const auto stock = StockOf(GameParty::CityIndex(), shop); const GameItemPtr& ware : *stock)
            if (ware->itemIndex == item)
                return ware->count;
    return 0;
}

bool IsSpare(const GameItem& item)
{
    const ItemType type = item.itemType();
    return type == ItemType::装备 || (type >= ItemType::钱财 && type <= ItemType::玩物);
}

bool IsWanted(const GameItemPtr& ware)
{
    return std::ranges::any_of(GameParty::GameBattlers(),
                               [&](const GameActor* actor) { return Upkeep::IsBetter(ware, *actor); });
}

} // namespace

void Novice::GoShopping()
{
    if (habits.takesJobs)
        CallOnNeighbours();
    const bool movedOn =
        (!habits.hires || GameParty::IsCharacterInTeam(凛月)) && Story::Get(VariableIndex::进入抚远镇) > 0;
    you.GoTo(movedOn ? 抚远镇 : 永安城);
    if (habits.takesJobs && !movedOn && Story::Get(VariableIndex::黑风寨救人) == 0)
        you.TalkTo(尉迟展, {"帮助官府"});
    if (habits.takesJobs)
        TakeBounties();
    GetRidOfSpares();
    if (habits.hires)
        SeekCompany();
    if (habits.shops)
        SpendPrestige();
    TidyUp();
    if (habits.shops && !SavesForPresents())
        SpendSilver();
}

bool Novice::SavesForPresents() const
{
    return habits.hires && GameParty::GameCharacters().size() < 5;
}

// He looks in at the village, and tells those whom he has helped that it is done.
void Novice::CallOnNeighbours()
{
    if (const int boy = Story::Get(VariableIndex::寻找李小虎); boy == 0 || boy == 2)
        you.GoTo(平安村);
    if (Story::Get(VariableIndex::黑风寨救人) == 2)
    {
        you.GoTo(永安城);
        you.TalkTo(尉迟展);
    }
}

// Trinkets are sold. So are spare pieces, until he can afford to take them apart for the forge.
void Novice::GetRidOfSpares()
{
    if (habits.shops && !SavesForPresents())
        Upkeep::TakeApart(GameParty::GetItemListWithType(ItemType::装备));
    GameItemList spares = GameParty::ItemList();
    std::erase_if(spares, [](const GameItemPtr& item) { return !IsSpare(*item); });
    you.Sell(spares);
}

// The hunts that he dares, and the orders that the bag can fill.
void Novice::TakeBounties()
{
    for (const GameTaskPtr& notice : RewardTaskMgr::GetCityRewardTasks(GameParty::CityIndex()))
    {
        const GameItemPtr piece =
            Bounties::KindOf(notice->taskIndex) == Bounties::Kind::Equipment ? PieceFor(*notice) : nullptr;
        const bool delivers =
            piece || (!notice->taskItems.empty() && GameParty::IsItemEnough(notice->taskItems));
        const bool hunts = notice->eventType != GameEventType::Null && Dares(notice->eventType);
        if ((delivers || hunts) && RewardTaskMgr::Accept(GameParty::CityIndex(), notice) && delivers)
        {
            if (piece)
                you.picks = {piece->itemIndex};
            GameTask::ProcessTask(notice).Start();
            you.PlayOn();
        }
    }
}

void Novice::SeekCompany()
{
    if (Story::In(抚远镇))
    {
        Treat(杨成, 烧刀子);
        Treat(牛半山, 包子);
    }
    else if (!GameParty::IsCharacterInTeam(凛月) && Buy(蓝宝石))
        you.Give(凛月, 蓝宝石, {"助我一臂之力"});
}

// As far as the purse and the day allow, until they join.
void Novice::Treat(CharacterIndex who, ItemIndex present)
{
    if (GameParty::IsCharacterInTeam(who))
        return;
    const GameCharacter& guest = *CharacterConfig::GetGameCharacter(who);
    while (!guest.IsWonOver() && guest.GetCanGiftCount() > 0 && Buy(present))
        you.Give(who, present);
    if (guest.IsWonOver())
        you.Approach(who, {"邀请"});
}

void Novice::SpendPrestige()
{
    const auto isDue = [](const GameActor* actor)
    {
        return actor->breachCount == 0 && actor->level >= actor->GetMaxLevel() - 1;
    };
    const auto due = static_cast<int>(std::ranges::count_if(GameParty::GameBattlers(), isDue));
    Exchange(突破石_1, due - GameParty::GetCountOfItem(突破石_1));
    Exchange(经验丹_1, 99);
}

// So many, or as many as the party's prestige pays for.
void Novice::Exchange(ItemIndex item, int count)
{
    count = std::min(count, GameParty::Prestige() / MakeItem(item)->GetPrestigePrice());
    if (count <= 0)
        return;
    you.hand.Click("声望阁");
    you.hand.ClickItem("货架", you.hand.ItemIn("货架", item));
    you.driver.Frames(1);
    you.driver.Type(std::to_string(count));
    you.driver.Press(stage::keyReturn);
    you.hand.ClickSaying("AlertCanvas", "确定");
    you.hand.Click("关闭");
    you.PlayOn();
}

// On better pieces, then on herbs and the forge, and what is left on food and pellets.
void Novice::SpendSilver()
{
    for (const GameItemPtr& ware : GameItemList(*StockOf(GameParty::CityIndex(), ShopType::杂货店)))
        if (IsWanted(ware) && Buy(ware->itemIndex))
            TidyUp();
    const auto topUp = [this](ItemIndex item, int count)
    {
        return GameParty::GetCountOfItem(item) >= count || Buy(item, count);
    };
    topUp(止血草, 6);
    constexpr int forTheSmith = 500;
    while (GameParty::Gold() >= forTheSmith && !Upkeep::PiecesToStrengthen().empty() && topUp(强化石_1, 12) &&
           topUp(灵力粉尘, 12))
        Upkeep::Strengthen();
    for (const ItemIndex item : {体力药1, 狼王内丹, 气血丹})
        while (Buy(item))
            TidyUp();
}

// False if the shops or the purse haven't enough.
bool Novice::Buy(ItemIndex item, int count)
{
    if (InStock(item) < count || GameParty::Gold() < count * MakeItem(item)->GetPrice())
        return false;
    you.Buy(item, count);
    return true;
}
