#include "state/PartyMembers.h"

#include "config/Names.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyRecord.h"
#include "state/PartyTasks.h"
#include "state/StoreTools.h"

#include <algorithm>

Listeners<GameCharacter&, bool> GameParty::characterListChangeCallback;
Listeners<> GameParty::characterSortCallback;

namespace
{

constexpr std::size_t embattlePlaces = 20; // of the field
constexpr int smallestEmbattle = 3;
constexpr int noPlace = -1;

// How far somebody is when they join.
struct Beginning
{
    CharacterIndex index;
    int level, breachCount;
};

using enum CharacterIndex;
constexpr Beginning beginnings[] = {
    {萧凌云, 30, 5}, {岩刚, 30, 5},   {紫夜, 30, 5},   {凛月, 2, 0},    {牛半山, 3, 0},  {杨成, 3, 0},
    {洛羽, 5, 0},    {啸天, 10, 1},   {戒空, 10, 1},   {唐果, 10, 1},   {夏菡柳, 20, 3}, {唐彬, 20, 3},
    {沈清雨, 25, 3}, {封玲露, 25, 3}, {黎暮芸, 25, 3}, {付轻歌, 35, 5}, {苏七七, 35, 5}, {唐风, 40, 5},
};

bool IsMember(const GameCharacter* character)
{
    const auto& members = GameParty::GameCharacters();
    return character && std::ranges::find(members, character) != members.end();
}

int StarLevel(StarDiskIndex first, StarDiskIndex last)
{
    int level = 0;
    for (const auto& [node, learned] : GameParty::StarPartyDic())
        if (node >= first && node <= last)
            level += learned;
    return level;
}

// Puts a member into the line-up if there is room: where they stood before they stayed behind, else on the
// first free place. If it is full, whoever had a place waits until somebody leaves the party.
void StepIn(CharacterIndex member)
{
    std::vector<CharacterIndex>& places = GameParty::EmbattleIndexList();
    auto absence = GameParty::partyData->absentDic.extract(member);
    const bool hadPlace = absence && static_cast<std::size_t>(absence.mapped()) < places.size();
    const bool hasPlace = std::ranges::find(places, member) != places.end();
    if (hasPlace || !(GameParty::partyData->embattleJoiner || hadPlace))
        return;
    if (GameParty::GetEmbattleCount() < GameParty::GetMaxEmbattleCount())
    {
        const auto free = std::ranges::find(places, Null);
        const auto own = hadPlace ? places.begin() + absence.mapped() : free;
        *free = *own; // whoever stands there now steps aside
        *own = member;
    }
    else if (hadPlace)
        GameParty::partyData->absentDic.insert(std::move(absence));
}

void Enlist(GameCharacter& character)
{
    GameParty::GameCharacters().push_back(&character);
    StepIn(character.index);
    GameParty::characterListChangeCallback.Call(character, true);
}

// The plainest piece of this kind in the bag that they can put on; nullptr without one.
GameItemPtr PlainestInBag(const GameActor& actor, ItemIndex kind)
{
    GameItemPtr plainest;
    for (const GameItemPtr& item : GameParty::ItemList())
        if (item->itemIndex == kind && !item->mythItem && !item->locked && actor.CanEquipItem(*item, false) &&
            (!plainest || item->strengthenLevel < plainest->strengthenLevel))
            plainest = item;
    return plainest;
}

// From the bag, wherever it has something better than what they wear.
void WearTheBest(GameActor& actor)
{
    const auto worth = [](const GameItem& piece)
    {
        return std::tuple(piece.level(), piece.grade(), piece.strengthenLevel);
    };
    for (const GameItemPtr& piece : GameItemList(GameParty::ItemList()))
        if (!piece->locked && actor.CanEquipItem(*piece, false))
            if (const GameItemPtr worn = actor.equipmentSlots.GetEquipment(piece->itemData->equipmentType);
                !worn || worth(*worn) < worth(*piece))
                actor.EquipmentAdd(piece, false);
}

void TakeOwnThings(GameActor& actor)
{
    for (const ItemIndex kind : actor.actorData().initialEquipment)
        if (const GameItemPtr own = PlainestInBag(actor, kind);
            own && !actor.equipmentSlots.GetEquipment(own->itemData->equipmentType))
        {
            GameParty::LoseItem(own);
            actor.equipmentSlots.addEquipment(own);
        }
}

// True if there were any.
bool TakeBackLoansOf(GameActor& actor)
{
    const GameItemList lent = actor.HandBackLoans();
    if (!lent.empty())
        GameParty::GainItemList(lent);
    return !lent.empty();
}

void Replace(std::vector<CharacterIndex>& list, CharacterIndex from, CharacterIndex to)
{
    std::ranges::replace(list, from, to);
}

// Whether a member neither fights nor assists although the line-up has room.
bool IsAnyIdle()
{
    const std::vector<CharacterIndex>& helpers = GameParty::AssistIndexList();
    const auto busy = GameParty::GetEmbattleCount() +
                      std::ranges::count_if(helpers, [](CharacterIndex helper) { return helper != Null; });
    return GameParty::GetEmbattleCount() < GameParty::GetMaxEmbattleCount() &&
           busy < std::ssize(GameParty::GameCharacters());
}

void SeeOff(GameCharacter& member)
{
    std::erase(GameParty::GameCharacters(), &member);
    Replace(GameParty::EmbattleIndexList(), member.index, Null);
    for (const GameCharacter* waiting : GameParty::GameCharacters())
        if (GameParty::partyData->absentDic.contains(waiting->index))
            StepIn(waiting->index);
    GameParty::characterListChangeCallback.Call(member, false);
    GameParty::TriggerCharacterSortCallback();
}

} // namespace

std::vector<GameCharacter*>& GameParty::GameCharacters()
{
    return partyData->gameCharacters;
}

std::vector<GameActor*> GameParty::GameBattlers()
{
    std::vector<GameActor*> battlers;
    for (const GameCharacter* character : GameCharacters())
        battlers.push_back(character->actor());
    return battlers;
}

bool GameParty::IsCharacterInTeam(CharacterIndex characterIndex)
{
    return IsMember(CharacterConfig::GetGameCharacter(characterIndex));
}

void GameParty::RecruitCharacter(CharacterIndex index, bool showToast)
{
    if (GameCharacter* character = CharacterConfig::GetGameCharacter(index))
        RecruitCharacter(*character, true, showToast);
}

void GameParty::RecruitCharacter(GameCharacter& character, bool initLevel, bool showToast)
{
    std::vector<CharacterIndex>& waiting = partyData->characterIndexList;
    if (!character.actor())
    {
        // This companion is missing from the tables, and joins once the tables have them.
        std::erase(waiting, character.index);
        waiting.push_back(character.index);
    }
    else
    {
        if (initLevel)
            RecruitCharacterInit(character);
        if (!IsMember(&character))
            Enlist(character);
    }
    if (showToast)
        ToastManager::ShowToast(character.conspicuousName() + "加入队伍！" + FullLineUpHint(character.index));
    StoreTools::UnlockAchievement(std::string(NameOf(character.index)) + "入队");
}

std::string GameParty::FullLineUpHint(CharacterIndex member)
{
    const bool findsNoRoom =
        GetEmbattleCount() >= GetMaxEmbattleCount() && std::ranges::count(EmbattleIndexList(), member) == 0;
    return findsNoRoom ? "\n阵中已满，布阵时可换上" : "";
}

void GameParty::RecruitCharacterInit(GameCharacter& character)
{
    GameActor* actor = character.actor();
    if (!actor)
        return;
    const auto beginning = std::ranges::find(beginnings, character.index, &Beginning::index);
    if (beginning != std::end(beginnings))
    {
        actor->level = std::max(actor->level, beginning->level);
        actor->breachCount = std::max(actor->breachCount, beginning->breachCount);
    }
    actor->RecoverAll();
}

void GameParty::ExpelCharacter(CharacterIndex index, bool showToast)
{
    ExpelCharacter(std::vector{index}, showToast);
}

void GameParty::ExpelCharacter(std::vector<CharacterIndex> indexList, bool showToast)
{
    std::string names;
    bool hadLoans = false;
    for (const CharacterIndex index : indexList)
    {
        GameCharacter* character = CharacterConfig::GetGameCharacter(index);
        std::erase(partyData->characterIndexList, index);
        if (!IsMember(character))
            continue;
        SeeOff(*character);
        hadLoans |= TakeBackLoansOf(*character->actor());
        TakeOwnThings(*character->actor());
        names += (names.empty() ? "" : "、") + character->conspicuousName();
    }
    if (showToast && !names.empty())
        ToastManager::ShowToast(names + "离队！" + (hadLoans ? "\n借去的东西已放回背包" : "") +
                                (IsAnyIdle() ? "\n阵中还有空位，布阵时可补上" : ""));
}

void GameParty::StayBehind(CharacterIndex index)
{
    GameCharacter* character = CharacterConfig::GetGameCharacter(index);
    if (!IsMember(character))
        return;
    const std::vector<CharacterIndex>& places = EmbattleIndexList();
    const auto place = std::ranges::find(places, index);
    partyData->absentDic[index] = place == places.end() ? noPlace : static_cast<int>(place - places.begin());
    SeeOff(*character);
    ToastManager::ShowToast(character->conspicuousName() + "离队！");
}

// Skips companions who seem never to have been in the party: they wear only their own things, even if these
// differ from the tables by now.
static void TakeBackLoans()
{
    const auto hasBeenAlong = [](const GameActor& actor)
    {
        return actor.level > 1 || actor.exp > 0;
    };
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDic)
        if (ActorConfig::GetActorData(index) && !GameParty::IsCharacterInTeam(index) &&
            !GameParty::partyData->absentDic.contains(index) && hasBeenAlong(*actor))
        {
            TakeBackLoansOf(*actor);
            TakeOwnThings(*actor);
        }
}

void GameParty::RepairOldRun()
{
    const bool isIll = GetAcceptTask(GameTaskIndex::祛除蝎毒) && !IsCharacterInTeam(顾梦瑶);
    if (isIll && partyData->absentDic.emplace(顾梦瑶, noPlace).second)
        WearTheBest(*ActorConfig::GetGameActor(顾梦瑶));
    if (!std::exchange(partyData->loansAreBack, true))
        TakeBackLoans();
}

void GameParty::TriggerCharacterSortCallback()
{
    characterSortCallback.Call();
}

int GameParty::GetMaxEmbattleCount()
{
    return smallestEmbattle + StarLevel(StarDiskIndex::出战人数Ⅰ, StarDiskIndex::出战人数Ⅳ);
}

std::vector<CharacterIndex>& GameParty::EmbattleIndexList()
{
    std::vector<CharacterIndex>& places = partyData->embattleIndexList;
    places.resize(std::max(places.size(), embattlePlaces), Null);
    const auto& members = GameCharacters();
    const int most = GetMaxEmbattleCount();
    int count = 0;
    for (CharacterIndex& place : places)
    {
        const bool member = std::ranges::find(members, place, &GameCharacter::index) != members.end();
        if (member && count < most)
            count++;
        else
            place = Null;
    }
    if (count == 0)
        for (std::size_t i = 0; i < std::min({places.size(), members.size(), std::size_t(most)}); i++)
            places[i] = members[i]->index;
    return places;
}

int GameParty::GetEmbattleCount()
{
    return static_cast<int>(GetEmbattleIndexList().size());
}

std::vector<CharacterIndex> GameParty::GetEmbattleIndexList()
{
    std::vector<CharacterIndex> fighters = EmbattleIndexList();
    std::erase(fighters, Null);
    return fighters;
}

std::vector<GameActor*> GameParty::GetEmbattleActorList()
{
    std::vector<GameActor*> fighters;
    for (const CharacterIndex index : GetEmbattleIndexList())
        if (GameActor* actor = ActorConfig::GetGameActor(index))
            fighters.push_back(actor);
    return fighters;
}

int GameParty::GetMaxAssistCount()
{
    return StarLevel(StarDiskIndex::助战位, StarDiskIndex::助战位);
}

std::vector<CharacterIndex>& GameParty::AssistIndexList()
{
    std::vector<CharacterIndex>& places = partyData->assistIndexList;
    places.resize(std::min(places.size(), static_cast<std::size_t>(GetMaxAssistCount())));
    if (places.empty())
        return places;
    const std::vector<CharacterIndex> fighters = GetEmbattleIndexList();
    for (CharacterIndex& place : places)
        if (!IsCharacterInTeam(place) || std::ranges::find(fighters, place) != fighters.end())
            place = Null;
    return places;
}

std::vector<GameActor*> GameParty::GetAssistActorList()
{
    std::vector<GameActor*> helpers;
    for (const CharacterIndex index : AssistIndexList())
        helpers.push_back(ActorConfig::GetGameActor(index));
    return helpers;
}

bool GameParty::SetAssistActor(const GameActor& actor, int index)
{
    if (index < 0 || index >= GetMaxAssistCount() || !IsCharacterInTeam(actor.index))
    {
        ToastManager::ShowToast("助战角色设置失败！");
        return false;
    }
    Replace(EmbattleIndexList(), actor.index, Null);
    std::vector<CharacterIndex>& places = AssistIndexList();
    Replace(places, actor.index, Null);
    places.resize(std::max(places.size(), static_cast<std::size_t>(index) + 1), Null);
    places[static_cast<std::size_t>(index)] = actor.index;
    return true;
}
