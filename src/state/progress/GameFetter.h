#pragma once

#include "state/progress/GameFetterData.h"

class GameActor;

// A bond within one group of companions: which of its members are there, and whether that is enough.
class GameFetter
{
public:
    // A bond of which no member is counted yet.
    explicit GameFetter(FetterIndex index_)
        : index(index_), fetterData(&GameFetterData::GetFetterData(index_))
    {
    }
    // Every bond that a member of the group belongs to, the active ones first. nullptr in the group is
    // skipped.
    static std::vector<GameFetter> GetFetterList(const std::vector<GameActor*>& group);

    FetterIndex index;
    std::vector<CharacterIndex> members; // in the group's order
    const GameFetterData* fetterData;

    // 0 if too few of its members are there.
    int GetFetterLevel() const;
    int GetFetterMaxLevel() const { return static_cast<int>(fetterData->memberCountList.size()); }
    std::string GetDescription() const { return fetterData->GetDescription(GetFetterLevel()); }
};
