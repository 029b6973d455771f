// Which soul stones somebody wears.

#include "battle/Upkeep.h"
#include "config/names/SoulStoneType.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"

namespace
{

using Sockets = std::array<SoulStoneSlot, 5>;

// The finest few of each element; the others hardly ever matter.
GameItemList Candidates(const Sockets& sockets)
{
    constexpr int few = 6;
    GameItemList stones = GameParty::GetItemListWithType(ItemType::魂石);
    std::ranges::stable_sort(stones, std::greater(),
                             [](const GameItemPtr& stone) { return stone->level() + stone->grade(); });
    std::array<int, 6> counts{};
    std::erase_if(stones, [&](const GameItemPtr& stone)
                  { return counts.at(static_cast<std::size_t>(stone->itemData->soulStoneType))++ >= few; });
    for (const SoulStoneSlot& socket : sockets)
        if (socket.soulStone)
            stones.push_back(socket.soulStone);
    return stones;
}

bool IsIn(const Sockets& sockets, const GameItemPtr& stone)
{
    return std::ranges::count(sockets, stone, &SoulStoneSlot::soulStone) > 0;
}

// Changes one stone at a time, as long as that helps.
double Improve(GameActor& actor, const GameItemList& stones)
{
    Sockets& sockets = actor.SoulStoneSlotList();
    double best = Upkeep::FightingWorth(actor);
    for (bool improved = true; std::exchange(improved, false);)
        for (SoulStoneSlot& socket : sockets)
            for (const GameItemPtr& stone : stones)
            {
                if (!socket.isOpen || IsIn(sockets, stone))
                    continue;
                const GameItemPtr former = std::exchange(socket.soulStone, stone);
                if (const double worth = Upkeep::FightingWorth(actor); worth > best * 1.0001)
                    best = worth, improved = true;
                else
                    socket.soulStone = former;
            }
    return best;
}

void Fill(Sockets& sockets, const GameItemList& stones, SoulStoneType element)
{
    auto stone = stones.begin();
    const auto next = [&]
    {
        return stone = std::find_if(stone, stones.end(), [element](const GameItemPtr& other)
                                    { return other->itemData->soulStoneType == element; });
    };
    for (SoulStoneSlot& socket : sockets)
        if (socket.isOpen && next() != stones.end())
            socket.soulStone = *stone++;
}

} // namespace

void Upkeep::SetTheBestStones(GameActor& actor)
{
    Sockets& sockets = actor.SoulStoneSlotList();
    const Sockets own = sockets;
    const GameItemList stones = Candidates(own);
    double most = Improve(actor, stones);
    Sockets best = sockets;
    for (const SoulStoneType element : Members<SoulStoneType>())
    {
        sockets = own;
        for (SoulStoneSlot& socket : sockets)
            socket.soulStone = nullptr;
        Fill(sockets, stones, element);
        if (const double worth = Improve(actor, stones); worth > most)
            most = worth, best = sockets;
    }
    sockets = own;
    for (std::size_t i = 0; i < sockets.size(); i++)
        if (!IsIn(best, sockets[i].soulStone))
            sockets[i].SetSoulStone(nullptr);
    for (const SoulStoneSlot& wanted : best)
        if (wanted.soulStone && !IsIn(sockets, wanted.soulStone))
            std::ranges::find_if(sockets, [](const SoulStoneSlot& socket)
                                 { return socket.isOpen && !socket.soulStone; })
                ->SetSoulStone(wanted.soulStone);
}
