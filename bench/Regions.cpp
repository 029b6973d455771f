// How the party of each region fares against its foes on 普通, with the computer playing both sides and
// nobody taking medicine. An argument names the only region that is wanted.

#include "../tests/battle/Regions.h"
#include "Files.h"
#include "content/EnemyGroup.h"

#include <cstdio>
#include <filesystem>

namespace
{

constexpr int parties = 10; // each with finds of its own

struct Tally
{
    int battles = 0, wins = 0, rounds = 0;
    double life = 0; // the share that was left, summed over the wins

    void operator+=(const Tally& more)
    {
        battles += more.battles;
        wins += more.wins;
        rounds += more.rounds;
        life += more.life;
    }
};

enum class Rank
{
    Ordinary,
    Elite,
    Leader,
    Story
};

const EnemyData& Leader(GameEventType battle)
{
    return *EnemyGroup::GetEnemyGroup(battle, 0).LeaderEnemy();
}

// What roams the land has possessed twins, or is one; what has none is met in a story.
Rank RankOf(GameEventType battle)
{
    const std::string name(NameOf(battle));
    if (!Parse<GameEventType>(name + "_魔"))
        return Rank::Story;
    const EnemyGrade grade = Leader(battle).grade;
    return grade == EnemyGrade::BOSS    ? Rank::Leader
           : grade == EnemyGrade::Elite ? Rank::Elite
                                        : Rank::Ordinary;
}

std::vector<GameEventType> BattlesOf(const Region& region)
{
    std::vector<GameEventType> battles;
    for (const GameEventType battle : Members<GameEventType>())
        if (!EnemyGroup::GetEnemyGroups(battle).empty() && !NameOf(battle).ends_with("_魔") &&
            !NameOf(battle).starts_with("试炼") && &RegionOf(Leader(battle)) == &region)
            battles.push_back(battle);
    return battles;
}

Tally Fight(Arena& arena, GameEventType foes, int level)
{
    for (GameActor* actor : GameParty::GameBattlers())
    {
        actor->level = level;
        actor->RecoverAll();
    }
    Tally tally{.battles = 1};
    BattleCrtl& battle = arena.Enter({foes, -1});
    const auto listening = battle.decided.Add(
        [&](EventTriggerResult result)
        {
            tally.rounds = battle.round;
            tally.wins = result == EventTriggerResult::BattleVictory;
            for (const GameActor* actor : battle.actorList)
                tally.life += tally.wins * actor->GetHpRate() / static_cast<double>(battle.actorList.size());
        });
    arena.PlayOut();
    GameParty::ItemList().clear();
    return tally;
}

std::map<GameEventType, Tally> FightAll(const Region& party, const std::vector<GameEventType>& battles)
{
    std::map<GameEventType, Tally> tallies;
    for (int seed = 1; seed <= parties; seed++)
    {
        Arena arena(static_cast<std::uint64_t>(seed));
        Muster(party, arena);
        for (const GameEventType battle : battles)
            tallies[battle] += Fight(arena, battle, party.level);
    }
    return tallies;
}

void Print(const Tally& tally)
{
    if (tally.battles == 0)
        std::printf("%24s", "");
    else
        std::printf("   %4.0f %% %6.1f %5.0f %%", 100. * tally.wins / tally.battles,
                    1. * tally.rounds / tally.battles, 100 * tally.life / std::max(tally.wins, 1));
}

void Report(const Region& region)
{
    const std::vector<GameEventType> battles = BattlesOf(region);
    auto settled = FightAll(region, battles);
    auto arriving = &region == regions ? decltype(settled)() : FightAll(*(&region - 1), battles);
    const auto line = [&](std::string_view name, const auto& counts)
    {
        Tally before, after;
        for (const GameEventType battle : battles)
            if (counts(battle))
            {
                before += arriving[battle];
                after += settled[battle];
            }
        Print(before);
        Print(after);
        std::printf("   %s\n", std::string(name).c_str());
    };

    std::printf("\n%s: %d of level %d\n", std::string(region.name).c_str(), region.fighters, region.level);
    std::printf(
        "     as it arrives           as it leaves\n     wins rounds    life     wins rounds    life\n");
    for (const auto& [rank, name] :
         {std::pair(Rank::Ordinary, "ordinary foes"), std::pair(Rank::Elite, "elites"),
          std::pair(Rank::Leader, "their leaders")})
        line(name, [&](GameEventType battle) { return RankOf(battle) == rank; });
    for (const GameEventType story : battles)
        if (RankOf(story) == Rank::Story)
            line(NameOf(story), [&](GameEventType battle) { return battle == story; });
}

} // namespace

int main(int count, char** arguments)
{
    stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-bench-regions");
    for (const Region& region : regions)
        if (count < 2 || region.name == arguments[1])
            Report(region);
}
