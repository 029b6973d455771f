#include "battle/BattleManager.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "dungeon/Loot.h"
#include "dungeon/SecretPlaceLot.h"
#include "story/Condition.h"

using namespace Story;

namespace
{

using Kinds = std::vector<Weighted<GameEventType>>;

struct Foes
{
    std::vector<SecretPlaceIndex> dungeons;
    Condition when;
    Kinds minions, elites, bosses;
};

const std::vector<Foes>& AllFoes()
{
    static const auto rows = ReadTable<Foes>("dungeon_foes", {{Key("dungeons"), &Foes::dungeons},
                                                              {Key("when"), &Foes::when},
                                                              {"minions", &Foes::minions},
                                                              {"elites", &Foes::elites},
                                                              {"bosses", &Foes::bosses}});
    return rows;
}

const ReadAtStart atStart([] { AllFoes(); });

} // namespace

GameEventType SecretPlace::DrawFoes(EnemyGrade grade) const
{
    for (const Foes& foes : AllFoes())
        if (IsAmong(foes.dungeons) && foes.when.Holds())
        {
            const GameEventType* drawn = DrawOneOf(grade == EnemyGrade::Minion  ? foes.minions
                                                   : grade == EnemyGrade::Elite ? foes.elites
                                                                                : foes.bosses);
            return drawn ? *drawn : GameEventType::Null;
        }
    return GameEventType::Null;
}

Script MoveToEnemyLot(SecretPlaceLot lot)
{
    const EnemyGrade grade = lot.FoesGrade().value();
    if (!co_await Fight({lot.place.DrawFoes(grade), -1}, BattleMap::Underfoot()))
    {
        BattleManager::TellDefeat();
        co_return;
    }
    lot.BattleEndUpdatePos();
    lot.place.UpdateRewardProcess(grade);
}
