#include "battle/BattleManager.h"

#include "battle/BattleCrtl.h"
#include "battle/BattleGrid.h"
#include "battle/BattleMapDress.h"
#include "battle/Settlement.h"
#include "config/Table.h"
#include "config/names/EnemyIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/SceneIndex.h"
#include "content/EnemyGroup.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyScenes.h"
#include "state/StoryGains.h"
#include "story/Deeds.h"
#include "world/Daylight.h"
#include "world/events/GameEvent.h"

namespace
{

// Of the battle that was asked for last.
bool byChance = false;   // a chance encounter, not a story's own battle
std::string namedGround; // its map, if the story named one
// The enemies wait here until the battle begins, the callbacks until it is over, and the words about a
// defeat until the party is back.
std::vector<std::unique_ptr<GameEnemy>> gameEnemies;
BattleManager::EndAction battleEndCallback;
BattleManager::WillEndAction battleWillEndCallback;
std::string defeat;

// Whether a battle has been asked for that hasn't begun.
bool IsBattleAhead()
{
    return !gameEnemies.empty();
}

// In stories, some foes are always fought on a map of their own, whichever is asked for. For others only the
// map's BattleMapDress is replaced.
struct OwnGround
{
    GameEventType foes{};
    std::string ground, dress;
    std::string plan; // how to win there, for the advice after a defeat
    float alone = 0;  // for so many rounds somebody has to stand there alone; 0 if nobody has to
};

std::string Problem(const OwnGround& row)
{
    if (!row.ground.empty() && !BattleGrid::Exists(row.ground))
        return "ground: there is no map \"" + row.ground + "\"";
    if (row.ground.empty() && !row.plan.empty())
        return "plan: without a ground it is never told";
    const bool hasDress = row.dress.empty() || BattleMapDress::Named(row.dress);
    return hasDress ? "" : "dress: battle_dresses.tsv has no \"" + row.dress + "\"";
}

const std::vector<OwnGround>& OwnGrounds()
{
    static const auto all = ReadTable<OwnGround>("battle_grounds",
                                                 {{Key("foes"), &OwnGround::foes},
                                                  {"ground", &OwnGround::ground},
                                                  {"dress", &OwnGround::dress},
                                                  {"plan", &OwnGround::plan},
                                                  {"alone", &OwnGround::alone}},
                                                 Problem);
    return all;
}

const ReadAtStart readAtStart([] { OwnGrounds(); });

const OwnGround* GroundOf(GameEventType foes)
{
    const auto own = std::ranges::find(OwnGrounds(), foes, &OwnGround::foes);
    return own == OwnGrounds().end() ? nullptr : &*own;
}

Story::BattleMap OwnMap(Story::Enemies enemies, const Story::BattleMap& map)
{
    const OwnGround* own = GroundOf(enemies.type);
    if (map.underfoot || !own)
        return map;
    Story::BattleMap ground = own->ground.empty() ? map : own->ground.c_str();
    ground.dress = own->dress;
    return ground;
}

// Whether the battle shows day or night, as the talk around it does: on the land, and in a place that has a
// picture of its night.
bool ShowsTheHour()
{
    return GameParty::isInWorldScene() ||
           Daylight::HasNight("场景/", std::string(NameOf(GameParty::CityIndex())));
}

void DressForTheHour(stage::TileMap::Properties& look)
{
    constexpr const char* moonlight = "#dce8fc";
    const std::string byDay = look.Text("backdrop"), now = Daylight::PictureNow("战场/远景/", byDay);
    if (now == byDay)
        return;
    look.all["backdrop"] = now;
    look.all["light"] = moonlight;
}

std::optional<BattleGrid> LoadMap(const Story::BattleMap& map, GameEventType type, GridPos pos)
{
    const bool isNamed = !map.name.empty();
    auto grid = isNamed ? BattleGrid::Load(map.name)
                        : BattleGrid::Load(GameEvent::GetBattleSceneFolder(type, pos), map.number);
    const BattleMapDress* dress = isNamed             ? BattleMapDress::Named(map.dress)
                                  : map.dress.empty() ? BattleMapDress::At(pos)
                                                      : BattleMapDress::Named(map.dress, pos);
    if (grid && dress)
        dress->PutOn(grid->tiles);
    if (grid && ShowsTheHour())
        DressForTheHour(grid->tiles.properties);
    return grid;
}

void Enter(Story::Enemies enemies, const Story::BattleMap& map, GridPos pos,
           BattleManager::EndAction endAction, BattleManager::WillEndAction willEndAction)
{
    const int subType = enemies.subType < 0 ? EnemyGroup::GetRandomSubType(enemies.type) : enemies.subType;
    const EnemyGroup& group = EnemyGroup::GetEnemyGroup(enemies.type, subType);
    if (group.indexList.empty())
        ToastManager::ShowToast("敌人数目为0！");
    auto grid = group.indexList.empty() ? std::nullopt : LoadMap(map, enemies.type, pos);
    if (!grid)
    {
        Run(endAction, EventTriggerResult::BattleFail);
        return;
    }
    BattleManager::eventType = enemies.type;
    BattleManager::subType = subType;
    BattleManager::battleGrid = std::make_shared<BattleGrid>(std::move(*grid));
    gameEnemies = group.GetEnemyList();
    battleEndCallback = std::move(endAction);
    battleWillEndCallback = std::move(willEndAction);
    GameParty::GotoScene(SceneIndex::BattleScene);
}

// Compares the maps too: on one of them, the hero may have to fight the same foes alone.
bool IsSameBattle(const StoryGain& won, Story::Enemies enemies)
{
    return won.enemies == enemies.type && (enemies.subType < 0 || won.subType == enemies.subType) &&
           (won.ground.empty() || won.ground == namedGround);
}

// Whether the battle was won before the game was closed in the middle of its story. If so, it isn't fought
// again, and what it brought is shown.
bool IsWonAlready(Story::Enemies enemies, const BattleManager::EndAction& endAction)
{
    const auto battle = StoryGains::Take(
        [&](const StoryGain& gain)
        {
            return gain.kind == StoryGain::Kind::Spoils && gain.byChance == byChance &&
                   (byChance || IsSameBattle(gain, enemies));
        });
    if (!battle)
        return false;
    // As after the battle, the party's place is loaded anew.
    const auto goOn = [battle, endAction](int)
    {
        StoryGains::HandOut(*battle);
        GameParty::GotoCurrentScence();
        Run(endAction, EventTriggerResult::BattleVictory);
    };
    EventDisplayView::Show(battle->rewards, goOn, "此战已胜");
    return true;
}

void HandBack(EventTriggerResult result)
{
    Run(std::exchange(battleEndCallback, nullptr), result);
    if (!IsBattleAhead())
        GameParty::GotoCurrentScence();
}

} // namespace

void BattleManager::GotoBattleScene(Story::Enemies enemies, const Story::BattleMap& map, EndAction endAction,
                                    WillEndAction willEndAction)
{
    byChance = map.underfoot;
    namedGround = map.name;
    if (willEndAction || !IsWonAlready(enemies, endAction))
        Enter(enemies, OwnMap(enemies, map), GameParty::Pos(), std::move(endAction),
              std::move(willEndAction));
}

void BattleManager::GotoBattleScene(const GameEvent& gameEvent, EndAction endAction)
{
    byChance = true;
    namedGround.clear();
    Enter({gameEvent.eventType, gameEvent.subType}, gameEvent.battleSceneIndex, gameEvent.pos,
          std::move(endAction), {});
}

std::vector<std::unique_ptr<GameEnemy>> BattleManager::TakeEnemies()
{
    if (gameEnemies.empty())
        return EnemyGroup{{EnemyIndex::郊狼, EnemyIndex::郊狼}}.GetEnemyList();
    return std::exchange(gameEnemies, {});
}

// Nullptr if the foes are fought elsewhere.
static const OwnGround* GroundOfTheirOwn()
{
    const OwnGround* own = GroundOf(BattleManager::eventType);
    return own && own->ground == BattleManager::battleGrid->name ? own : nullptr;
}

std::string BattleManager::PlanOfGround()
{
    const OwnGround* own = GroundOfTheirOwn();
    return own ? own->plan : "";
}

float BattleManager::RoundsAlone()
{
    const OwnGround* own = GroundOfTheirOwn();
    return own ? own->alone : 0;
}

// Bonds

void BattleManager::RefreshFetters(const BattleCrtl& battleCrtl)
{
    std::vector<GameActor*> actors = battleCrtl.actorList;
    actors.insert(actors.end(), battleCrtl.assistActorList.begin(), battleCrtl.assistActorList.end());
    gameFetters = GameFetter::GetFetterList(actors);
}

const GameFetter* BattleManager::GetFetter(FetterIndex fetterIndex)
{
    for (const GameFetter& fetter : gameFetters)
        if (fetter.index == fetterIndex && fetter.GetFetterLevel() >= 1)
            return &fetter;
    return nullptr;
}

// The way out

void BattleManager::BattleEnd(BattleCrtl& battleCrtl, EventTriggerResult result)
{
    const bool won = result == EventTriggerResult::BattleVictory;
    const Settlement settlement(battleCrtl);
    const auto leave = [settlement, result]
    {
        settlement.ReleaseFighters();
        BattleCallback(result);
    };
    gameFetters.clear();
    settlement.Record(won);
    defeat = won ? "" : settlement.TellDefeat();
    if (!won)
    {
        settlement.LoseFavor();
        leave();
        return;
    }
    const GameRewards rewards = settlement.GetRewards();
    battleCrtl.show.showSettlement(settlement.actors, rewards, leave);
    StoryGains::Keep({.enemies = eventType,
                      .subType = subType,
                      .ground = namedGround,
                      .byChance = byChance,
                      .rewards = rewards,
                      .fighters = settlement.Fighters(),
                      .favor = settlement.MoveFavor()});
    GameParty::GainRewards(rewards, settlement.actors, 1);
    BattleAchievement(eventType);
}

void BattleManager::BattleCallback(EventTriggerResult result)
{
    gameEnemies.clear();
    const WillEndAction willEnd = std::exchange(battleWillEndCallback, nullptr);
    if (!willEnd)
    {
        HandBack(result);
        return;
    }
    willEnd(result,
            [result](bool callEnd)
            {
                if (callEnd)
                    HandBack(result);
            });
}

void BattleManager::TellDefeat()
{
    if (!defeat.empty())
        ToastManager::ShowOnceBack(std::exchange(defeat, {}));
}

void BattleManager::BattleLeft()
{
    gameFetters.clear();
    if (IsBattleAhead())
        return; // the callbacks are the next battle's
    battleWillEndCallback = nullptr;
    battleEndCallback = nullptr;
}
