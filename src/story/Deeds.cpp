#include "story/Deeds.h"

#include "Log.h"
#include "Scenes.h"
#include "battle/BattleManager.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/SceneIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/CityConfig.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/views/AlertViewManager.h"
#include "model/GameActor.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/StoryGains.h"
#include "tasks/GameTask.h"

#include <functional>
#include <utility>

namespace Story
{

int Get(VariableIndex variable)
{
    return GameData::GetVariable(variable);
}

void Set(VariableIndex variable, int value)
{
    GameData::SetVariable(variable, value);
    GameParty::RetellTasks();
    GameParty::SendTaskChangeAction();
}

bool HasTask(GameTaskIndex task)
{
    return GameParty::GetAcceptTask(task) != nullptr;
}

void Accept(GameTaskIndex task)
{
    GameParty::AcceptTask(MakeTask(task));
}

void Complete(GameTaskIndex task)
{
    GameParty::CompleteTask(task);
}

int FavorOf(CharacterIndex who)
{
    const GameCharacter* character = CharacterConfig::GetGameCharacter(who);
    return character ? character->favorability : 0;
}

int RelationshipWith(CharacterIndex who)
{
    return GameCharacter::GetRelationshipLevel(FavorOf(who));
}

void Favor(CharacterIndex who, int change)
{
    if (GameCharacter* character = CharacterConfig::GetGameCharacter(who))
        character->ChangeFavorability(change);
}

bool InParty(CharacterIndex who)
{
    return GameParty::IsCharacterInTeam(who);
}

CharacterIndex Companion()
{
    using enum CharacterIndex;
    return InParty(顾梦瑶) ? 顾梦瑶 : 洛羽;
}

std::vector<CharacterIndex> HeroAndCompanion()
{
    std::vector both{CharacterIndex::zud};
    if (InParty(Companion()))
        both.push_back(Companion());
    return both;
}

std::vector<CharacterIndex> HeroAndCompanionWith(CharacterIndex who, int place)
{
    std::vector<CharacterIndex> all = HeroAndCompanion();
    all.insert(all.begin() + place, who);
    return all;
}

bool In(CityIndex place)
{
    return GameParty::CityIndex() == place;
}

Option ForGold(std::string text, int price)
{
    return GameParty::Gold() >= price ? Option(std::move(text)) : Option(text + "（银两不足）", false);
}

Option ForItems(std::string text, const GameItemList& items)
{
    return GameParty::IsItemEnough(items) ? Option(std::move(text)) : Option(text + "（材料不足）", false);
}

Script Receive(GameRewards rewards)
{
    rewards = StoryGains::GiftAsBefore(std::move(rewards));
    co_await Show({.title = "获得了", .gameRewards = rewards});
    Puppets().PutAway();
    GameParty::GainRewards(rewards);
}

Script Receive(GameItemPtr item)
{
    return Receive(GameRewards{.items = {std::move(item)}});
}

Reply<bool> Confirm(std::string question)
{
    const Reply<bool> reply;
    AlertViewManager::ShowAlertView(
        "提示", Worded(question), "确定", [answer = reply.Answer()] { answer(true); }, "取消",
        [answer = reply.Answer()] { answer(false); });
    return reply;
}

BattleMap BattleMap::Underfoot(int number)
{
    BattleMap map(number);
    map.underfoot = true;
    return map;
}

ScriptOf<bool> Fight(Enemies enemies, BattleMap map)
{
    if (const GameDialog* line = DialogManager::UnreadLine())
        stage::Log::Error("the fight begins before this line is read, for lack of a co_await: ", line->text);
    constexpr float drawing = 0.5f;
    if (Puppets().DrawAll())
        co_await Wait(drawing);
    Reply<bool> reply;
    BattleManager::GotoBattleScene(enemies, map, [won = reply.Answer()](EventTriggerResult result)
                                   { won(result == EventTriggerResult::BattleVictory); });
    co_return co_await reply;
}

static Reply<bool> Reached(SceneIndex scene, Reply<bool> (*starts)())
{
    const bool isThere = stage::Scenes::Settled() && stage::Scenes::Current() == static_cast<int>(scene);
    return isThere ? Reply<bool>::Given(true) : starts();
}

Reply<bool> BackInPlace()
{
    if (GameParty::InSecretPlace())
        return Reached(SceneIndex::SecretPlaceScene, DungeonStarts);
    if (GameParty::isInWorldScene())
        return Reached(SceneIndex::WorldMapScene, WorldStarts);
    return Reached(SceneIndex::CityScene, CityStarts);
}

ScriptOf<bool> TryToWin(Enemies enemies, BattleMap map)
{
    const bool won = co_await Fight(enemies, std::move(map));
    if (!won)
        BattleManager::TellDefeat();
    co_await BackInPlace();
    co_return won;
}

ScriptOf<bool> PutOff(CharacterIndex who, std::string warning)
{
    std::vector<GameActor*> fighters = GameParty::GetEmbattleActorList();
    std::erase_if(fighters, std::not_fn(&GameActor::NeedsBreach));
    if (fighters.empty())
        co_return false;
    const std::string others = fighters.size() > 1 ? "等" + std::to_string(fighters.size()) + "人" : "";
    co_await SayAndStay(who, warning + "（[" + fighters.front()->Name() + "]" + others + "须先突破）");
    co_return co_await Choose("先去突破", "不必等了") == 0;
}

Script Win(Enemies enemies, BattleMap map, BackTo place)
{
    Checkpoint(place);
    if (co_await Fight(enemies, std::move(map)))
    {
        co_await BackInPlace();
        co_return;
    }
    if (place == BackTo::HereOrSpare)
        co_await OfferToTryAgain();
    else
        co_await GoBack();
    co_await End();
}

void SpareCheckpoint()
{
    GameParty::SpareSave();
}

Script OfferToTryAgain()
{
    BattleManager::TellDefeat();
    co_await BackInPlace();
    Reply<bool> gone;
    GameParty::TemporaryAndSpareLoad([answer = gone.Answer()](SaveData&) { answer(true); });
    co_await gone;
}

void Checkpoint(BackTo place)
{
    if (place == BackTo::Earlier)
        return;
    const CityIndex city = GameParty::CityIndex();
    const int region = GameParty::RegionIndex();
    if (place == BackTo::Street || place == BackTo::Map)
        GameParty::RegionIndex() = 0;
    if (place == BackTo::Map)
    {
        GameParty::Pos() = CityConfig::GetCityPos(city).value_or(GameParty::Pos());
        GameParty::CityIndex() = CityIndex::Null;
    }
    GameParty::TemporarySave();
    GameParty::CityIndex() = city;
    GameParty::RegionIndex() = region;
}

Script GoBack()
{
    BattleManager::TellDefeat();
    co_await BackInPlace();
    Reply<bool> gone;
    GameParty::TemporaryLoad(true, [answer = gone.Answer()](SaveData&) { answer(true); });
    co_await gone;
}

} // namespace Story
