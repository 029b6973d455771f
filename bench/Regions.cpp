// How the party of each region fares against its foes on 普通, with the computer playing both sides; in the
// story's battles the hurt take medicine. Then what each kind of preparation buys against 陆鼎天. An argument
// names the only region that is wanted, or 陆鼎天.

#include "battle/Regions.h"
#include "Files.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "content/EnemyGroup.h"
#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "state/PartyPlace.h"

#include <cstdio>
#include <filesystem>

namespace
{

using Battle = GameEventType;
using Dungeon = SecretPlaceIndex;

constexpr int parties = 20; // each with finds of its own
constexpr int boons = 3;    // of those that lie in a dungeon

struct Tally
{
    int battles = 0, wins = 0, rounds = 0;
    double life = 0;  // the party's share that was left, summed over the wins
    double taken = 0; // the foes' share that was lost, summed over all

    void operator+=(const Tally& more)
    {
        battles += more.battles;
        wins += more.wins;
        rounds += more.rounds;
        life += more.life;
        taken += more.taken;
    }
};

// Where the story has a battle fought. Battles that aren't listed get any general map.
struct Ground
{
    Battle battle;
    Story::BattleMap map;
    std::optional<Dungeon> dungeon = {};
};

const Ground grounds[] = {
    {Battle::黄土村魔族, "黄土村"},
    {Battle::烈阳古城魔族, "沙漠/2-故城"},
    {Battle::赤炎蝎王, "沙漠/2-故城"},
    {Battle::胡长老, 1},
    {Battle::落华寺僧人BOSS, "落华寺"},
    {Battle::圣天教主, "圣天教", Dungeon::关中_圣天教},
    {Battle::教训岳野, "洛阳街头"},
    {Battle::逆天盟来袭, "正武派"},
    {Battle::申屠狂, 1, Dungeon::中原_邪派总舵},
    {Battle::申屠狂魔化, 1, Dungeon::中原_邪派总舵},
    {Battle::将军墓炎舞, 1, Dungeon::中原_将军墓},
    {Battle::太玄门呼延昭, "太玄门"},
    {Battle::武林大会比武一, "武林大会"},
    {Battle::武林大会比武二, "武林大会"},
    {Battle::武林大会比武三, "武林大会"},
    {Battle::古魔降临, 1},
    {Battle::玄龟, "漩涡", Dungeon::中原_浅滩漩涡},
    {Battle::野狼帮岩刚, 1, Dungeon::江南_竹林},
    {Battle::野狼帮赵天龙, 1, Dungeon::江南_帮派据点},
    {Battle::汪夫人, "汪宅"},
    {Battle::蛛妖女王, "蜘蛛洞", Dungeon::江南_蜘蛛洞},
    {Battle::暗星, 1, Dungeon::江南_杀手据点},
    {Battle::暗星密道, 1, Dungeon::江南_罗刹堂密道},
    {Battle::黑袍尊者, 1},
    {Battle::江南古魔炎, 1},
    {Battle::九黎城护卫, "九黎城"},
    {Battle::广野原呼延昭, 1},
    {Battle::万年玄土龟, "荒地/2-废垒"},
    {Battle::龙宫虾兵群, 1, Dungeon::东海_龙宫},
    {Battle::炎魔统领_魔, 0},
    {Battle::洛阳呼延昭, "洛阳城"},
    {Battle::古魔寒獗, "九黎城"},
    {Battle::岳千山, "武林大会"},
    {Battle::灵汐派杀手, "灵汐派"},
    {Battle::陆鼎天禁地, 1, Dungeon::灵汐派_禁地},
    {Battle::陆鼎天魔渊, 2, Dungeon::西蜀_魔渊},
    {Battle::陆鼎天逃走, "最终决战"},
};

const Ground* GroundOf(Battle battle)
{
    const Ground* ground = std::ranges::find(grounds, battle, &Ground::battle);
    return ground == std::end(grounds) ? nullptr : ground;
}

enum class Rank
{
    Ordinary,
    Elite,
    Leader,
    Story
};

const EnemyData& Leader(Battle battle)
{
    return *EnemyGroup::GetEnemyGroup(battle, 0).LeaderEnemy();
}

// Foes that roam the land have a possessed twin, whose name ends in "_魔". All others count as the story's.
Rank RankOf(Battle battle)
{
    const std::string name(NameOf(battle));
    if (!Parse<Battle>(name + "_魔"))
        return Rank::Story;
    const EnemyGrade grade = Leader(battle).grade;
    return grade == EnemyGrade::BOSS    ? Rank::Leader
           : grade == EnemyGrade::Elite ? Rank::Elite
                                        : Rank::Ordinary;
}

// The battles against foes of this region, but no trials, and against possessed foes only those that a story
// has fought.
std::vector<Battle> BattlesOf(const Region& region)
{
    std::vector<Battle> battles;
    for (const Battle battle : Members<Battle>())
        if (!EnemyGroup::GetEnemyGroups(battle).empty() &&
            (!NameOf(battle).ends_with("_魔") || GroundOf(battle)) && !NameOf(battle).starts_with("试炼") &&
            &RegionOf(Leader(battle)) == &region)
            battles.push_back(battle);
    return battles;
}

double WorthWith(const SecretPlaceBuff& boon)
{
    double worth = 0;
    for (GameActor* actor : GameParty::GetEmbattleActorList())
    {
        boon.BattlerStart({actor});
        worth += Upkeep::Worth(*actor);
        actor->BattleEnd();
    }
    return worth;
}

// Each boon is the best of those offered.
std::unique_ptr<SecretPlaceData> WayThrough(Dungeon dungeon)
{
    auto place = std::make_unique<SecretPlaceData>(SecretPlaceData{.index = dungeon});
    for (int i = 0; i < boons; i++)
        place->secretPlaceBuffs.push_back(
            std::ranges::max(SecretPlaceBuff::DrawOffer(SecretPlace(dungeon)), {}, WorthWith));
    return place;
}

template <class Units>
double ShareOfLife(const Units& units)
{
    double left = 0, all = 0;
    for (const auto& unit : units)
    {
        left += unit->GetHp();
        all += unit->GetMaxHp();
    }
    return left / all;
}

Tally Fight(const Region& party, Arena& arena, Battle foes, bool withMedicine)
{
    const Ground ground = GroundOf(foes) ? *GroundOf(foes) : Ground{foes, {}};
    GameParty::SetSecretPlaceData(ground.dungeon ? WayThrough(*ground.dungeon) : nullptr);
    for (GameActor* actor : GameParty::GameBattlers())
    {
        actor->level = party.level;
        actor->RecoverAll();
    }
    Tally tally{.battles = 1};
    BattleCrtl& battle = arena.Enter({foes, -1}, ground.map);
    const auto listening = battle.decided.Add(
        [&](EventTriggerResult result)
        {
            tally.rounds = battle.round;
            tally.wins = result == EventTriggerResult::BattleVictory;
            tally.life = tally.wins * ShareOfLife(battle.actorList);
            tally.taken = 1 - ShareOfLife(battle.enemyList);
        });
    if (withMedicine)
        PlayOutWithMedicine(party, arena);
    else
        arena.PlayOut();
    GameParty::ItemList().clear();
    return tally;
}

std::map<Battle, Tally> FightAll(const Region& party, const std::vector<Battle>& battles,
                                 bool withMedicine = true)
{
    std::map<Battle, Tally> tallies;
    for (int seed = 1; seed <= parties; seed++)
    {
        Arena arena(static_cast<std::uint64_t>(seed));
        Muster(party, arena);
        for (const Battle battle : battles)
            tallies[battle] += Fight(party, arena, battle, withMedicine && RankOf(battle) == Rank::Story);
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
    const std::vector<Battle> battles = BattlesOf(region);
    auto settled = FightAll(region, battles);
    auto arriving = &region == regions ? decltype(settled)() : FightAll(*(&region - 1), battles);
    const auto line = [&](std::string_view name, const auto& counts)
    {
        Tally before, after;
        for (const Battle battle : battles)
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
        line(name, [&](Battle battle) { return RankOf(battle) == rank; });
    for (const Battle story : battles)
        if (RankOf(story) == Rank::Story)
            line(NameOf(story), [&](Battle battle) { return battle == story; });
}

// Lets the party that leaves 西蜀, put together without a thought, fight 陆鼎天; then ever better ones, up to
// the last region's.
void ReportLadder()
{
    using enum CharacterIndex;
    static constexpr CharacterIndex firstComers[] = {zud,  顾梦瑶, 洛羽, 牛半山, 凛月,
                                                     啸天, 封玲露, 戒空, 萧凌云};
    static constexpr CharacterIndex ofFire[] = {zud,    牛半山, 萧凌云, 苏七七, 洛羽,   顾梦瑶,
                                                夏菡柳, 紫夜,   沈清雨, 啸天,   付轻歌, 杨成};
    const Region& last = std::end(regions)[-1];
    Region party = std::end(regions)[-2];
    party.company = firstComers;
    party.stones = SoulStoneType::Fire;
    party.draws = 1;
    bool withMedicine = false;

    const std::vector battles{Battle::陆鼎天禁地, Battle::陆鼎天魔渊, Battle::陆鼎天逃走};
    const auto rung = [&](const char* name, auto... figures)
    {
        ((party.*figures = last.*figures), ...);
        for (const auto& [battle, tally] : FightAll(party, battles, withMedicine))
            std::printf("   %4.0f %% %6.1f %5.0f %%", 100. * tally.wins / tally.battles,
                        1. * tally.rounds / tally.battles, 100 * tally.taken / tally.battles);
        std::printf("   %s\n", name);
    };

    std::printf("\n陆鼎天: wins, rounds and the foes' life taken; each line adds to those above\n");
    std::printf("     禁地                    魔渊                    逃走, the last battle\n");
    rung("as it leaves 西蜀, put together without a thought");
    rung("levels and pellets", &Region::level, &Region::skillLevel, &Region::pelletPrice);
    rung("stars and the forge", &Region::stars, &Region::strengthened);
    rung("myths in coat and jewel", &Region::myths);
    rung("a fifth socket", &Region::sockets);
    rung("red sets", &Region::bestSets);
    withMedicine = true;
    rung("medicine");
    rung("reforged affixes", &Region::draws);
    rung("soul stones of water, for rage", &Region::stones);
    rung("companions with bonds, and three who assist: the party of 魔劫", &Region::company);
    party.level += 10;
    rung("ten levels more");
    party = last;
    party.company = ofFire;
    rung("instead of those levels, the four of 风火燎原");
    party.level -= 10;
    party.bestSets = party.fighters / 2;
    rung("those four, ten levels fewer and half the red sets");
}

} // namespace

int main(int count, char** arguments)
{
    stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-bench-regions");
    const auto wanted = [&](std::string_view name)
    {
        return count < 2 || name == arguments[1];
    };
    for (const Region& region : regions)
        if (wanted(region.name))
            Report(region);
    if (wanted("陆鼎天"))
        ReportLadder();
}
