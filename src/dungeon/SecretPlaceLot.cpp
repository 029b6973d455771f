#include "dungeon/SecretPlaceLot.h"

#include "config/SystemConfig.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "foundation/CommonTools.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "state/StoryGains.h"
#include "state/progress/StatisticsData.h"

#define X(key, script) Script script(SecretPlaceLot lot);
#include "dungeon/Lots.inc"
#include "dungeon/StoryLots.inc"
#undef X

using LotScript = Script (*)(SecretPlaceLot);

static LotScript ScriptFor(SecretPlaceLotType type)
{
#define X(key, script) {SecretPlaceLotType::key, script},
    static const std::map<SecretPlaceLotType, LotScript> scripts = {
#include "dungeon/Lots.inc"
    };
#undef X
    return scripts.contains(type) ? scripts.at(type) : nullptr;
}

static LotScript ScriptFor(GameTaskIndex task)
{
#define X(key, script) {GameTaskIndex::key, script},
    static const std::map<GameTaskIndex, LotScript> scripts = {
#include "dungeon/StoryLots.inc"
    };
#undef X
    return scripts.contains(task) ? scripts.at(task) : nullptr;
}

Script MoveToTask(SecretPlaceLot lot)
{
    if (const LotScript scene = ScriptFor(static_cast<GameTaskIndex>(lot.Data().dataValue1)))
        co_await scene(lot);
}

SecretPlaceLotData& SecretPlaceLot::Data() const
{
    SecretPlaceInfo& info = place.Info();
    const auto saved = info.lotDatas.find(pos);
    return saved != info.lotDatas.end() ? saved->second : info.unsavedLots[pos];
}

bool SecretPlaceLot::HasOffer() const
{
    using enum SecretPlaceLotType;
    const SecretPlaceLotData& data = Data();
    switch (data.type)
    {
    case 恢复:
        return !Explored() || data.dataValue1 == 0;
    case 装备重铸:
    case 魂石重铸:
    case 黑市商人:
        return true;
    case 装备盲盒:
    case 魂石盲盒:
        return !Explored() || !data.blindBoxes ||
               !std::ranges::all_of(*data.blindBoxes, &BlindBoxData::isOpen);
    default:
        return !Explored();
    }
}

std::optional<EnemyGrade> SecretPlaceLot::FoesGrade() const
{
    switch (LotType())
    {
    case SecretPlaceLotType::敌人:
        return EnemyGrade::Minion;
    case SecretPlaceLotType::精英敌人:
        return EnemyGrade::Elite;
    case SecretPlaceLotType::BOSS敌人:
        return EnemyGrade::BOSS;
    default:
        return std::nullopt;
    }
}

std::vector<SecretPlaceLot> SecretPlaceLot::GetAdjcentLots() const
{
    const int left = pos.y % 2 == 0 ? -1 : 0, right = left + 1;
    std::vector<SecretPlaceLot> lots;
    for (const GridPos step : {GridPos{left, 1}, {right, 1}, {-1, 0}, {1, 0}, {left, -1}, {right, -1}})
        if (place.Info().HasLot(pos + step))
            lots.push_back({place, pos + step});
    return lots;
}

// Start() first keeps a copy of the run, to be saved if the window closes meanwhile. `script` is called only
// after that, since some lot scripts are no coroutines and act as soon as they are called.
static Script Tell(LotScript script, SecretPlaceLot lot)
{
    co_await script(lot);
}

void SecretPlaceLot::MoveToLot() const
{
    // StoryGains recognizes the lot's story by this. The next visit draws new lots, so a position is good for
    // this visit only; a task keeps its name.
    const bool isTask = LotType() == SecretPlaceLotType::任务;
    const StoryGains::Subject whatLiesHere(
        isTask ? std::string(NameOf(static_cast<GameTaskIndex>(Data().dataValue1)))
               : CommonTools::GetKeyWithPos(pos));
    if (const LotScript script = ScriptFor(LotType()); script && HasOffer())
        Tell(script, *this).Start();
    else
        PartyLotIndexUpdate();
}

static void StandOn(GridPos pos)
{
    if (SecretPlaceData* visit = GameParty::SecretPlaceData())
        visit->currentLotPos = pos;
}

void SecretPlaceLot::PartyLotIndexUpdate() const
{
    StandOn(pos);
    for (const SecretPlaceLot& neighbour : GetAdjcentLots())
        if (!neighbour.Revealed())
            neighbour.Data().exploreState = 1;
    if (Explored())
        return;
    Data().exploreState = 2;
    GameParty::TimeElapse(SecretPlace::stepTime);
    if (!SystemConfig::StaminaNotCost())
        GameParty::GainStamina(-1);
    ++GameParty::StatisticsData().staminaCost;
}

void SecretPlaceLot::BattleEndUpdatePos() const
{
    StandOn(pos);
    GameParty::TimeElapse(SecretPlace::stepTime);
    if (place.Info().HasLot(pos))
        Data().exploreState = 2;
}

ScriptOf<bool> Story::Fight(SecretPlaceLot lot, Enemies enemies, BattleMap map)
{
    const bool won = co_await Fight(enemies, std::move(map));
    if (won)
        lot.BattleEndUpdatePos();
    co_await BackInPlace();
    co_return won;
}

Script Story::Win(SecretPlaceLot lot, EnemyGrade worth, Enemies enemies, BattleMap map)
{
    Checkpoint();
    if (co_await Fight(lot, enemies, std::move(map)))
    {
        lot.place.UpdateRewardProcess(worth);
        co_return;
    }
    co_await GoBack();
    co_await End();
}
