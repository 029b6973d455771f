#include "dungeon/SecretPlace.h"

#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/EnemyGrade.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/registries/DungeonName.h"
#include "dungeon/SecretPlaceData.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "story/Condition.h"

namespace
{

struct Exit
{
    SecretPlaceIndex dungeon{};
    GridPos pos;
    Condition when;
    std::vector<Direction> facing; // one or none
};

const std::vector<Exit>& Exits()
{
    static const auto rows = ReadTable<Exit>("dungeon_exits", {{Key("dungeon"), &Exit::dungeon},
                                                               {"x", &Exit::pos, &GridPos::x},
                                                               {"y", &Exit::pos, &GridPos::y},
                                                               {Key("when"), &Exit::when},
                                                               {"facing", &Exit::facing}});
    return rows;
}

const ReadAtStart atStart([] { Exits(); });

} // namespace

bool SecretPlace::IsRift() const
{
    return index >= SecretPlaceIndex::魔界裂缝1_1;
}

// Each level has a hundred indexes for dungeons, and two for rifts.
int SecretPlace::GetSecretPlaceLevel(SecretPlaceIndex index)
{
    const int value = static_cast<int>(index), rifts = static_cast<int>(SecretPlaceIndex::魔界裂缝1_1);
    return std::clamp((value < rifts ? value / 100 : (value - rifts) / 2) + 1, 1, 5);
}

bool SecretPlace::IsAmong(const std::vector<SecretPlaceIndex>& dungeons) const
{
    return std::ranges::find(dungeons, index) != dungeons.end();
}

std::string SecretPlace::GetName(SecretPlaceIndex index)
{
    return std::string(DungeonName(index));
}

std::string SecretPlace::GetConspicuousName(SecretPlaceIndex index)
{
    return GameConfig::GetConspicuousText(GetName(index));
}

int SecretPlace::CheckRefreshTime(const SecretPlaceInfo& placeInfo)
{
    constexpr int day = GameParty::stepPerDay;
    if (placeInfo.extraRewardTime == 0)
        return 0;
    return refreshInterval + placeInfo.extraRewardTime / day - GameParty::Time() / day;
}

GridPos SecretPlace::GetSecretPlacePos()
{
    const SecretPlaceData* visit = GameParty::SecretPlaceData();
    for (const Exit& exit : Exits())
        if (visit && exit.dungeon == visit->index && exit.when.Holds())
        {
            if (!exit.facing.empty())
                GameParty::Direction() = exit.facing.front();
            return exit.pos;
        }
    return GameParty::Pos();
}

SecretPlaceInfo& SecretPlace::Info() const
{
    return GameParty::GetSecretPlaceInfo(index);
}

int SecretPlace::ProgressFor(EnemyGrade grade)
{
    return grade == EnemyGrade::Minion ? 10 : grade == EnemyGrade::Elite ? 20 : 50;
}

void SecretPlace::UpdateRewardProcess(EnemyGrade grade) const
{
    Info().rewardsProcess += ProgressFor(grade);
}
