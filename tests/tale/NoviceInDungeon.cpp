// What the novice does in dungeons.

#include "battle/Upkeep.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "story/Deeds.h"
#include "tale/Foes.h"
#include "tale/Novice.h"
#include "tale/Way.h"
#include "world/Land.h"
#include "world/events/MapGate.h"

#include <cmath>

using enum SecretPlaceIndex;
using enum SecretPlaceLotType;

namespace
{

constexpr double careful = 0.7, bold = 1.1; // long fights teach less in an hour

// Before the fight of the task: taking medicine costs no turn then.
void TakeCures()
{
    for (GameCharacter* member : GameParty::GameCharacters())
        for (const ItemIndex cure : Upkeep::cures)
            for (int left = GameParty::GetCountOfItem(cure); left > 0 && member->actor()->GetHpRate() < 0.5f;
                 left--)
                MakeItem(cure)->Use(member, {});
}

// Lots without foes cost some, and so does the way out.
bool HasStamina()
{
    return GameParty::GetStamina() > 7;
}

// Replaces one of the player's functions while this object exists, and restores it also after a defeat.
template <class Habit>
class ForNow
{
public:
    ForNow(Habit& habit_, Habit other) : habit(habit_), usual(std::exchange(habit, std::move(other))) {}
    ~ForNow() { habit = std::move(usual); }
    ForNow(const ForNow&) = delete;
    ForNow& operator=(const ForNow&) = delete;

private:
    Habit& habit;
    Habit usual;
};

// How many times stronger so many boons make the party.
double WithBoons(std::size_t boons)
{
    return std::pow(1.05, static_cast<double>(boons));
}

bool IsQuiet(const SecretPlaceLot& lot)
{
    return !lot.FoesGrade() && lot.LotType() != 恢复;
}

// Whether it makes somebody so much stronger that the smith couldn't do more for the silver.
bool IsWorthItsPrice(const GameItemPtr& ware)
{
    constexpr double leastGain = 2e-5;
    const auto gains = [&](const GameActor* actor)
    {
        return actor->CanEquipItem(*ware, false) &&
               std::sqrt(Upkeep::Worth(*actor->CopyWearing(ware)) / Upkeep::Worth(*actor)) >
                   1 + leastGain * ware->GetPrice();
    };
    return std::ranges::any_of(GameParty::GameBattlers(), gains);
}

} // namespace

SecretPlaceIndex Novice::DungeonForNow()
{
    if (Level() < 4 || Story::Get(VariableIndex::牛半山打劫) == 0)
        return 关外_野猪洞;
    if (Level() >= 8 && Story::Get(VariableIndex::救洛羽) > 1)
        return 关外_蝎子洞;
    return Level() < 7 ? 关外_山寨 : 关外_狼穴;
}

// Of the dungeons that are open, the one whose elites give the most experience, as far as he dares them with
// six boons.
std::optional<SecretPlaceIndex> Novice::RichDungeon() const
{
    constexpr std::size_t boons = 6, farAway = 150;
    std::map<double, SecretPlaceIndex> byWorth;
    for (const SecretPlaceIndex dungeon :
         {中原_树林, 中原_邪派据点, 中原_熊窟, 中原_雪山洞窟, 中原_魔族据点, 江南_帮派据点, 江南_树林,
          江南_海湾漩涡, 西蜀_山洞, 西蜀_上古遗迹, 北荒_树林})
    {
        const GameEventType elites = SecretPlace(dungeon).DrawFoes(EnemyGrade::Elite);
        if (MapGate::Before(NameOf(dungeon)) || !Dares(elites, 0, careful * WithBoons(boons)))
            continue;
        const auto way = WayToNearest({*Land::Get().PosOf(dungeon)});
        if (!way.empty() && way.size() < farAway)
            byWorth[Assess(elites).exp] = dungeon;
    }
    return byWorth.empty() ? std::nullopt : std::optional(byWorth.rbegin()->second);
}

void Novice::Raid(SecretPlaceIndex dungeon)
{
    you.LeavePlace();
    you.Enter(dungeon);
    Explore(true);
    const auto task = Explorer::Find(SecretPlaceLotType::任务);
    if (habits.seeksDungeons && task && !Explorer::Lot(*task).Explored())
        you.PlayTaskLot();
    you.ExploreToEnd();
}

// Visits lots that help or pay. Boons last until he leaves, and wounds don't heal by themselves. With `plans`
// he looks for fights only if `seeksFights`, and keeps his cures for the fight of the task.
void Novice::Explore(bool seeksFights)
{
    if (!habits.plans)
    {
        while (const auto pos = AnyLot())
            you.StepOn(*pos);
        return;
    }
    const ForNow<decltype(you.treats)> treating(you.treats, [](const auto&...) { return GameItemPtr(); });
    const ForNow<decltype(you.deals)> dealing(you.deals, [this] { return Trade(); });
    while (const auto pos = NextLot(seeksFights))
    {
        const SecretPlaceLot lot = Explorer::Lot(*pos);
        you.StepOn(*pos, lot.LotType() != 恢复                     ? Player::Answers{}
                         : Upkeep::ManaLeft() < Upkeep::LifeLeft() ? Player::Answers{"100%灵力"}
                                                                   : Player::Answers{"100%生命"});
        if (lot.LotType() == 装备重铸 || lot.LotType() == 魂石重铸)
            Upkeep::ReforgeAt(lot);
    }
    if (const auto task = Explorer::Find(SecretPlaceLotType::任务);
        !seeksFights && task && Explorer::Lot(*task).Revealed() && !Explorer::Lot(*task).Explored())
    {
        TakeCures();
        Upkeep::BindUpWounds(); // with the last of the tonics, too
    }
}

// A lot for which his life and stamina are enough.
std::optional<GridPos> Novice::AnyLot() const
{
    const auto tempts = [&](const SecretPlaceLot& lot)
    {
        if (!lot.FoesGrade())
            return HasStamina();
        if (lot.FoesGrade() != EnemyGrade::BOSS)
            return Upkeep::LifeLeft() > 0.6f;
        return Upkeep::LifeLeft() > 0.85f && GameParty::GetEmbattleCount() >= 4 &&
               Level() > lostInADungeonAt + 1;
    };
    for (const auto& [pos, record] : GameParty::GetSecretPlaceInfo()->lotDatas)
        if (const SecretPlaceLot lot = Explorer::Lot(pos);
            lot.Revealed() && !lot.Explored() && !Explorer::Bars(lot) && tempts(lot))
            return pos;
    return std::nullopt;
}

// Boons first; then, if he seeks fights, the strongest foes whom he dares; then quiet lots. Boons behind hard
// fights come last, and only until he has plenty. Springs wait until he needs them.
std::optional<GridPos> Novice::NextLot(bool seeksFights) const
{
    constexpr float tired = 0.5f, rested = 0.9f;
    constexpr std::size_t plenty = 12;
    const float fitness = std::min(Upkeep::LifeLeft(), Upkeep::ManaLeft());
    const bool needsBoons = GameParty::SecretPlaceData()->secretPlaceBuffs.size() < plenty;
    const auto stepTo = [this](SecretPlaceLotType kind, double courage = careful)
    {
        return StepTowards([=](const SecretPlaceLot& lot) { return lot.LotType() == kind; }, courage);
    };
    if (fitness < tired)
        if (const auto step = stepTo(恢复))
            return step;
    if (const auto step = stepTo(增益, needsBoons || seeksFights ? careful : 0))
        return step;
    for (const SecretPlaceLotType foes : {BOSS敌人, 精英敌人, 敌人})
        if (const auto step = seeksFights ? stepTo(foes) : std::nullopt)
            return step;
    if (const auto step = StepTowards(IsQuiet, seeksFights ? careful : 0))
        return step;
    // From 西蜀 on boons no longer make up for a hard fight.
    if (const auto step = needsBoons ? stepTo(增益, Level() < 65 ? bold : careful) : std::nullopt)
        return step;
    const auto task = Explorer::Find(任务);
    const bool hasFightsBeforeHim = !seeksFights && task && !Explorer::Lot(*task).Revealed();
    return fitness < rested && !hasFightsBeforeHim ? stepTo(恢复) : std::nullopt;
}

// The next lot on the shortest way to one that he wants. Of those that are still hidden he sees only boons
// and springs.
std::optional<GridPos> Novice::StepTowards(const std::function<bool(const SecretPlaceLot&)>& wanted,
                                           double courage) const
{
    std::deque<std::pair<SecretPlaceLot, GridPos>> open; // each with the first step there
    std::set<GridPos> seen;
    for (const auto& [pos, record] : GameParty::GetSecretPlaceInfo()->lotDatas)
        if (const SecretPlaceLot lot = Explorer::Lot(pos); lot.Revealed() && !lot.Explored())
        {
            open.emplace_back(lot, pos);
            seen.insert(pos);
        }
    for (; !open.empty(); open.pop_front())
    {
        const auto [lot, first] = open.front();
        const SecretPlaceLotType kind = lot.LotType();
        if (Explorer::Bars(lot) ||
            (lot.Revealed() && !(lot.FoesGrade() ? Dares(lot, courage) : HasStamina())))
            continue;
        if ((lot.Revealed() || kind == 恢复 || kind == 增益) && wanted(lot))
            return first;
        if (kind != 恢复)
            for (const SecretPlaceLot& next : lot.GetAdjcentLots())
                if (seen.insert(next.pos).second)
                    open.emplace_back(next, first);
    }
    return std::nullopt;
}

// Wounds don't heal between the fights of a dungeon, so the life and mana that are left count, too.
bool Novice::Dares(const SecretPlaceLot& lot, double courage) const
{
    const GameEventType foes = lot.place.DrawFoes(lot.FoesGrade().value());
    const auto defeat = lostAt.find(foes);
    if (defeat != lostAt.end() && Level() <= defeat->second + 1)
        return false;
    const double boons = WithBoons(GameParty::SecretPlaceData()->secretPlaceBuffs.size());
    return Dares(foes, 0, courage * boons * std::sqrt(std::min(Upkeep::LifeLeft(), Upkeep::ManaLeft())));
}

// Buys pieces that are worth their price, and blind boxes that cost no more than an eighth of his purse.
bool Novice::Trade()
{
    const SecretPlaceLotData& lot = Explorer::Lot(Explorer::Pos()).Data();
    if (savesSilver)
        return false;
    if (lot.type != 黑市商人)
        return you.OpenABlindBox(GameParty::Gold() / 8);
    for (const GameItemPtr& ware : GameItemList(*lot.gameItems))
        if (ware->IsEquipment() && ware->GetPrice() <= GameParty::Gold() && IsWorthItsPrice(ware))
        {
            you.BuyHere(ware);
            TidyUp();
        }
    return false;
}
