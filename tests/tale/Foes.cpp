#include "tale/Foes.h"

#include "battle/Upkeep.h"
#include "config/names/EnemyIndex.h"
#include "config/names/GameEventType.h"
#include "content/EnemyGroup.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "state/PartyMembers.h"

#include <cmath>
#include <map>

Prey Assess(GameEventType foes, int subType)
{
    static std::map<std::pair<GameEventType, int>, Prey> known;
    Prey& prey = known[{foes, subType}];
    if (prey.force == 0)
        for (const auto& foe : EnemyGroup::GetEnemyGroup(foes, subType).GetEnemyList())
        {
            prey.exp += foe->enemyData().exp;
            prey.force += std::sqrt(Upkeep::Force(*foe));
        }
    return prey;
}

bool IsBeatable(GameEventType foes, int subType, double force)
{
    const double theirs = Assess(foes, subType).force;
    return theirs < 1.2 * force * std::max(1., std::pow(theirs / 400000, 0.35));
}

// The share of their force that still counts, after the boons of the dungeon in which they wait or the fire
// of 风火燎原.
static double ShareLeft(GameEventType foes)
{
    using enum GameEventType;
    constexpr std::array amongBoons{野狼帮赵天龙, 蛛妖女王, 暗星, 暗星密道};
    constexpr std::array burnt{将军墓炎舞, 玄龟, 狻猊王, 广野原呼延昭, 黑袍尊者};
    if (std::ranges::count(amongBoons, foes) > 0)
        return 0.65;
    return std::ranges::count(burnt, foes) > 0 ? 0.68 : 1;
}

double LeastAgainst(GameEventType foes)
{
    const double force = ShareLeft(foes) * Assess(foes, 0).force;
    return force / (2.8 * std::max(1., std::pow(force / 800000, 0.55)));
}

double PartyForce()
{
    double sum = 0;
    for (const GameActor* actor : Upkeep::OnTheField())
        sum += std::sqrt(Upkeep::Force(*actor));
    return sum;
}

bool MayBeLost(GameEventType foes)
{
    using enum GameEventType;
    return std::ranges::count(std::array{恶霸, 抚远镇炎舞, 申屠狂, 申屠狂魔化, 太玄门呼延昭, 古魔降临,
                                         江南古魔炎, 九黎城护卫},
                              foes) > 0;
}

bool IsOfTheStory(GameEventType foes)
{
    const std::string name(NameOf(foes));
    return !name.ends_with(possessedEnding) && !Parse<GameEventType>(name + std::string(possessedEnding));
}
