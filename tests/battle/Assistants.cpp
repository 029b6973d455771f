// Who lends a hand from behind.

#include "battle/Upkeep.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/progress/GameFetter.h"

namespace
{

// How many of the fighters gain something by a bond, each counted once for every bond.
std::ptrdiff_t BondsOf(const std::vector<GameActor*>& fighters, const std::vector<GameActor*>& assistants)
{
    std::vector<GameActor*> all = fighters;
    all.insert(all.end(), assistants.begin(), assistants.end());
    std::ptrdiff_t bonds = 0;
    for (const GameFetter& bond : GameFetter::GetFetterList(all))
        if (bond.GetFetterLevel() > 0)
            bonds += std::ranges::count_if(fighters, [&](const GameActor* fighter)
                                           { return std::ranges::count(bond.members, fighter->index) > 0; });
    return bonds;
}

} // namespace

void Upkeep::CallForAssistance()
{
    const std::vector<GameActor*> fighters = OnTheField();
    std::vector<GameActor*> others = GameParty::GameBattlers();
    std::erase_if(others, [&](GameActor* actor) { return std::ranges::count(fighters, actor) > 0; });

    const auto places = std::min(GameParty::GetMaxAssistCount(), static_cast<int>(others.size()));
    std::vector<bool> isCalled(others.size());
    std::fill_n(isCalled.begin(), places, true);
    std::ptrdiff_t most = -1;
    std::vector<GameActor*> best;
    do
    {
        std::vector<GameActor*> called;
        for (std::size_t i = 0; i < others.size(); i++)
            if (isCalled[i])
                called.push_back(others[i]);
        if (const std::ptrdiff_t bonds = BondsOf(fighters, called); bonds > most)
            most = bonds, best = called;
    } while (std::prev_permutation(isCalled.begin(), isCalled.end()));
    for (int place = 0; GameActor * actor : best)
        GameParty::SetAssistActor(*actor, place++);
}
