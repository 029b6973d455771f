#include "state/progress/GameFetter.h"

#include "model/GameActor.h"

#include <algorithm>

std::vector<GameFetter> GameFetter::GetFetterList(const std::vector<GameActor*>& group)
{
    std::vector<GameFetter> fetters;
    for (const GameActor* actor : group)
    {
        if (!actor)
            continue;
        for (const ActorFetter& entry : actor->actorData().fetterList)
        {
            const auto known = std::ranges::find(fetters, entry.fetterIndex, &GameFetter::index);
            GameFetter& fetter = known != fetters.end() ? *known : fetters.emplace_back(entry.fetterIndex);
            fetter.members.push_back(actor->index);
        }
    }
    std::ranges::stable_sort(fetters, std::greater{}, &GameFetter::GetFetterLevel);
    return fetters;
}

int GameFetter::GetFetterLevel() const
{
    const std::vector<int>& needed = fetterData->memberCountList;
    return static_cast<int>(std::ranges::upper_bound(needed, std::ssize(members)) - needed.begin());
}
