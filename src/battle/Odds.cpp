#include "battle/Odds.h"

#include "config/registries/DifficultySetting.h"
#include "config/registries/EnemyConfig.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "skills/Damage.h"
#include "state/GamePartyData.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace
{

struct Fighter
{
    float life = 0, attack = 0, defence = 0;
    float force = 1; // by which its blows are multiplied
    float ignoresDef = 0;
};
using Side = std::vector<Fighter>;

Fighter Estimate(const GameActor& actor)
{
    const float kind = std::max(actor.GetPhyDmgAddition(), actor.GetMagDmgAddition());
    const float criticals = std::min(actor.GetCri(), 1.f) * (actor.GetCriDmg() - 1);
    const float wards = (actor.GetPhyDmgReduce() + actor.GetMagDmgReduce()) / 2;
    return {.life = static_cast<float>(actor.GetMaxHp()) /
                    std::max((1 - actor.GetDmgReduce()) * (1 - wards), 0.1f),
            .attack = static_cast<float>(actor.GetAtk()),
            .defence = static_cast<float>(actor.GetDef()),
            .force = (1 + actor.GetDmgAddition()) * (1 + kind) * (1 + criticals) *
                     (1 + actor.GetSkillDmgAddition()) * (1 + actor.GetAtkSpd()) / 2,
            .ignoresDef = static_cast<float>(actor.GetIgnoreDefBase())};
}

// As strong as its kind is on average.
Fighter Estimate(const EnemyData& kind)
{
    const int difficulty = GameParty::partyData->level;
    const BattlerAttribute least = kind.GetMinAttribute(difficulty), most = kind.GetMaxAttribute(difficulty);
    const auto mean = [&](int BattlerAttribute::* value)
    {
        return static_cast<float>(least.*value + most.*value) / 2;
    };
    return {.life = mean(&BattlerAttribute::hpBase) / (1 - least.dmgReduce),
            .attack = mean(&BattlerAttribute::atkBase),
            .defence = mean(&BattlerAttribute::defBase),
            .force = 1 + DifficultySetting::PhyDmgAddition(difficulty)};
}

// By one blow.
float Harm(const Fighter& striker, const Fighter& struck)
{
    return AgainstDefence(striker.attack * striker.force, striker.attack,
                          std::max(struck.defence - striker.ignoresDef, 0.f));
}

// The rounds for which a side lasts if each of the others strikes once a round.
float Lasts(const Side& side, const Side& others)
{
    float life = 0, loss = 0;
    for (const Fighter& struck : side)
    {
        life += struck.life;
        for (const Fighter& other : others)
            loss += Harm(other, struck);
    }
    return life * static_cast<float>(side.size()) / std::max(loss, 1.f);
}

Side Estimate(const std::vector<GameActor*>& party)
{
    Side side;
    for (const GameActor* actor : party)
        side.push_back(Estimate(*actor));
    return side;
}

Side Estimate(Odds::Foes foes)
{
    Side side;
    for (const EnemyIndex index : foes)
        side.push_back(Estimate(EnemyConfig::GetEnemyData(index)));
    return side;
}

} // namespace

float Odds::RoundsOfParty(const std::vector<GameActor*>& party, Foes foes)
{
    return Lasts(Estimate(party), Estimate(foes));
}

float Odds::RoundsOfFoes(const std::vector<GameActor*>& party, Foes foes)
{
    return Lasts(Estimate(foes), Estimate(party));
}

float Odds::Of(const std::vector<GameActor*>& party, Foes foes)
{
    constexpr float fewRounds = 5;
    const float rounds = RoundsOfParty(party, foes);
    return rounds / std::max(RoundsOfFoes(party, foes), 0.01f) * rounds / fewRounds;
}

float Odds::Worth(const GameActor& actor, Foes foes)
{
    const Fighter fighter = Estimate(actor);
    float dealt = 0, taken = 1;
    for (const Fighter& foe : Estimate(foes))
    {
        dealt += Harm(fighter, foe);
        taken += Harm(foe, fighter);
    }
    return std::sqrt(dealt * fighter.life / taken);
}

std::string Odds::Tell(std::span<const EnemyGroup> lineUps)
{
    struct Verdict
    {
        float least;
        std::string_view words;
        unsigned color;
    };
    static constexpr Verdict verdicts[] = {{2, "手到擒来", 0x8fd08a},
                                           {0.7f, "颇有胜算", 0xc8dc78},
                                           {0.2f, "胜负难料", 0xf2c65a},
                                           {0, "凶多吉少", 0xff7a50}};
    if (lineUps.empty())
        return "";
    const std::vector<GameActor*> party = GameParty::GetEmbattleActorList();
    float odds = std::numeric_limits<float>::max();
    for (const EnemyGroup& lineUp : lineUps)
        odds = std::min(odds, Of(party, lineUp.indexList));
    const auto verdict =
        std::ranges::find_if(verdicts, [odds](const Verdict& one) { return odds >= one.least; });
    return CommonTools::GetColorTextString(stage::Color::Hex(verdict->color), verdict->words);
}
