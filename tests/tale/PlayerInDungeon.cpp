// What the player does in a dungeon.

#include "config/names/EnemyGrade.h"
#include "config/names/SecretPlaceLotType.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "tale/Player.h"
#include "world/Land.h"

namespace
{

GridPos LotOf(SecretPlaceLotType kind)
{
    const auto lot = GameParty::InSecretPlace() ? Explorer::Find(kind) : std::nullopt;
    return lot ? *lot : throw Stuck(Named("he is in no dungeon with a lot of the kind", kind));
}

std::optional<GridPos> LotWith(ItemIndex material)
{
    for (const auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
        if (lot.type == SecretPlaceLotType::材料 && lot.dataValue1 == static_cast<int>(material) &&
            !Explorer::Lot(pos).Explored())
            return pos;
    return std::nullopt;
}

int TroubleOn(const SecretPlaceLot& lot)
{
    constexpr int fight = 5, hardFight = 25, unknown = 2;
    if (lot.Explored())
        return 0;
    if (const auto grade = lot.FoesGrade())
        return *grade == EnemyGrade::Minion ? fight : hardFight;
    return lot.LotType() == SecretPlaceLotType::随机事件 ? unknown : 1;
}

// The first lot that is still to be explored on the easiest way, which leads over neither task nor end.
GridPos NextTowards(GridPos goal)
{
    std::set<GridPos> seen{goal};
    for (std::set<std::pair<int, GridPos>> open{{0, goal}}; !open.empty();)
    {
        const auto [trouble, pos] = open.extract(open.begin()).value();
        if (Explorer::Lot(pos).Revealed())
            return pos;
        for (const SecretPlaceLot& next : Explorer::Lot(pos).GetAdjcentLots())
            if (!Explorer::Bars(next) && seen.insert(next.pos).second)
                open.emplace(trouble + TroubleOn(next), next.pos);
    }
    throw Stuck("no way leads to that lot");
}

} // namespace

void Player::Enter(SecretPlaceIndex dungeon, const Answers& answers)
{
    const Step step(*this, Named("enter", dungeon), answers);
    while (GameParty::GetStamina() < 1)
        PassDays(1);
    WalkTo(Land::Get().PosOf(dungeon).value());
    if (!GameParty::InSecretPlace())
        throw Stuck("he isn't let in");
    step.Done();
}

void Player::RevealTaskLot()
{
    const Step step(*this, "find the lot of the task");
    Reveal(LotOf(SecretPlaceLotType::任务));
}

void Player::PlayTaskLot(const Answers& answers)
{
    const Step step(*this, "go to the lot of the task");
    Run(explores);
    Reveal(LotOf(SecretPlaceLotType::任务));
    Run(explores); // the way there may have cost strength
    StepOn(LotOf(SecretPlaceLotType::任务), answers);
}

void Player::ExploreToEnd()
{
    if (!GameParty::InSecretPlace())
        return;
    Do("explore to the end", {},
       [&]
       {
           ExploreTo(LotOf(SecretPlaceLotType::终点));
           if (GameParty::InSecretPlace())
               throw Stuck("the end doesn't lead out");
       });
}

void Player::Delve(SecretPlaceIndex dungeon, const Answers& atTheGate)
{
    Do(Named("delve into", dungeon), {},
       [&]
       {
           Enter(dungeon, atTheGate);
           PlayTaskLot();
       });
    ExploreToEnd();
}

void Player::GatherIn(SecretPlaceIndex dungeon, ItemIndex item, int count)
{
    const Step step(*this, Named("gather in", dungeon));
    Enter(dungeon);
    while (GameParty::GetCountOfItem(item) < count && LotWith(item))
        ExploreTo(*LotWith(item));
    ExploreToEnd();
}

void Player::Reveal(GridPos lot)
{
    constexpr int mostSteps = 100;
    for (int steps = 0; !Explorer::Lot(lot).Revealed(); ++steps)
    {
        if (steps == mostSteps)
            throw Stuck("the party doesn't get on");
        StepOn(NextTowards(lot));
    }
}

void Player::ExploreTo(GridPos lot, const Answers& answers)
{
    Reveal(lot);
    StepOn(lot, answers);
}

void Player::StepOn(GridPos lot, const Answers& answers)
{
    const SecretPlaceLotType kind = Explorer::Lot(lot).LotType();
    const Step step(*this, Named("step on", kind), answers);
    improvises = kind != SecretPlaceLotType::任务;
    explorer.Click(lot);
    Settle();
    improvises = false;
    step.Done();
}

void Player::BuyHere(const GameItemPtr& ware)
{
    hand.ClickItem("货架", ware);
    NameNumber(1);
    hand.Click("成交");
}

bool Player::OpenABlindBox(int mostSilver)
{
    const std::string price = driver.Text("价钱");
    if (price.empty() || std::stoi(price) > mostSilver)
        return false;
    hand.ClickSaying("盲盒Canvas", price);
    hand.ClickSaying("EventDisplayView", "确定");
    return true;
}
