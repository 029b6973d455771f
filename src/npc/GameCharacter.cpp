#include "npc/GameCharacter.h"

#include "Random.h"
#include "config/GameConfig.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/Story.h"
#include "foundation/views/ToastManager.h"
#include "npc/CharacterBehavior.h"
#include "npc/CharacterData.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"
#include "state/StoreTools.h"
#include "tasks/Errands.h"

#include <array>

const CharacterData* GameCharacter::characterData() const
{
    return CharacterData::Of(index);
}

std::string GameCharacter::GetName(CharacterIndex index)
{
    const CharacterData* data = CharacterData::Of(index);
    return data ? data->Name() : std::string(NameOf(index));
}

std::string GameCharacter::GetConspicuousName(CharacterIndex index)
{
    return GameConfig::GetConspicuousText(GetName(index));
}

stage::PicturePtr GameCharacter::portrait(bool armed, const std::string& skin) const
{
    const CharacterData* data = characterData();
    return data ? stage::Pictures::Load((armed ? "UIResource/出鞘立绘/" : "UIResource/立绘/") + data->Look() +
                                        (skin.empty() ? "" : "/" + skin))
                : nullptr;
}

stage::PicturePtr GameCharacter::smallPortrait() const
{
    const CharacterData* data = characterData();
    return data ? stage::Pictures::Load("UIResource/小立绘/" + data->Look()) : nullptr;
}

GameActor* GameCharacter::actor() const
{
    return ActorConfig::GetGameActor(index);
}

CharacterBehavior& GameCharacter::behavior() const
{
    return CharacterBehavior::Of(index);
}

static std::string FavorText(const std::string& names, int change)
{
    return "与" + names + (change > 0 ? "的好感度+" : "的好感度") + std::to_string(change);
}

void GameCharacter::ChangeFavorability(int value, bool showToast)
{
    const int old = favorability;
    favorability = std::clamp(old + value, -FavorabilityMax, FavorabilityMax);
    favorabilityMax = std::max(favorabilityMax, favorability);
    if (favorability == FavorabilityMax)
        StoreTools::UnlockAchievement(Name() + "好感度");
    favorChangeActions.Call(favorability);
    if (showToast)
        ToastManager::ShowToast(FavorText(Name(), favorability - old));
}

void GameCharacter::ChangeFavorability(const std::vector<CharacterIndex>& characterIndices, int value,
                                       bool showToast)
{
    std::string names;
    for (const CharacterIndex index : characterIndices)
        if (GameCharacter* character = CharacterConfig::GetGameCharacter(index))
        {
            character->ChangeFavorability(value, false);
            names += (names.empty() ? "" : "、") + character->Name();
        }
    if (showToast)
        ToastManager::ShowToast(FavorText(names, value));
}

int GameCharacter::GetRelationshipLevel(int favorability)
{
    constexpr std::array levels{100, 300, 600, FavorabilityMax};
    return static_cast<int>(std::ranges::upper_bound(levels, favorability) - levels.begin());
}

std::string GameCharacter::GetRelationship(int favorability)
{
    return GetRelationshipName(GetRelationshipLevel(favorability));
}

std::string GameCharacter::GetRelationshipName(int level)
{
    constexpr std::array words{"冷漠", "友好", "尊敬", "敬仰", "崇拜"};
    return words.at(static_cast<std::size_t>(level));
}

bool GameCharacter::IsWonOver() const
{
    return favorability >= characterData()->recruitFavorability;
}

void GameCharacter::WinOver()
{
    if (!IsWonOver())
        ChangeFavorability(characterData()->recruitFavorability - favorability, false);
}

static int Today()
{
    return GameParty::Time() / GameParty::stepPerDay;
}

int GameCharacter::GetCanGiftCount() const
{
    return giftDay == Today() ? std::max(GitfCountMax - gitfCount, 0) : GitfCountMax;
}

void GameCharacter::CountGift()
{
    gitfCount = giftDay == Today() ? gitfCount + 1 : 1;
    giftDay = Today();
}

std::string GameCharacter::GetLikeString() const
{
    std::string likes;
    if (const CharacterData* data = characterData())
        for (const ItemType type : data->likeItems)
            likes.append(likes.empty() ? "" : "、").append(NameOf(type));
    return likes.empty() ? "无" : likes;
}

GameItemList GameCharacter::GetCarrayItems() const
{
    GameItemList items;
    for (const GameItemList* list : {&refeshCarryItems, &carryItems, &randomCarryItems})
        items.insert(items.end(), list->begin(), list->end());
    return items;
}

bool GameCharacter::RemoveCarrayItems(GameItemPtr item)
{
    return std::erase(carryItems, item) || std::erase(refeshCarryItems, item) ||
           std::erase(randomCarryItems, item);
}

void GameCharacter::Init()
{
    if (const CharacterData* data = characterData())
        favorability = favorabilityMax = data->initialFavorability;
    giftDay = -1;
    gitfCount = dataValue1 = 0;
    RefreshAllItems();
}

void GameCharacter::RefreshAllItems()
{
    const CharacterData* data = characterData();
    if (!data)
        return;
    carryItems = MakeItemList(data->carryItems);
    randomCarryItems.clear();
    for (const CarryItemType type : data->carryItemTypeList)
        if (const auto item = CharacterData::GetRandomCarryItem(type))
            randomCarryItems.push_back(MakeItem(item->index, item->count));
    RefreshCarryItems();
}

void GameCharacter::RefreshCarryItems()
{
    if (const CharacterData* data = characterData())
        refeshCarryItems = MakeItemList(data->carryRefreshItems);
}

void GameCharacter::RefreshEntrustTask()
{
    constexpr int day = GameParty::stepPerDay;
    entrustTaskRefreshTime = GameParty::Time();
    entrustTaskRefreshInterval = stage::Random::Int(2 * day, 3 * day);
    randomTask = Errands::NewOffer(index);
}

void GameCharacter::CheckRefreshEntrustTask()
{
    const int time = GameParty::Time();
    for (const auto& [index, character] : CharacterConfig::GetInstance().characterDic)
        if (time - character->entrustTaskRefreshTime >= character->entrustTaskRefreshInterval &&
            !GameParty::IsClient(index))
            character->RefreshEntrustTask();
}

Speaker::Speaker(const GameCharacter* character_) : character(character_)
{
    if (!character)
        return;
    name = character->Name();
    const std::string puppet(NameOf(character->index));
    portrait = character->portrait(Story::Puppets().HasDrawn(puppet), Story::Puppets().SkinOf(puppet));
}

std::string LookOf(CharacterIndex who)
{
    const CharacterData* data = CharacterData::Of(who);
    return data ? data->Look() : std::string(NameOf(who));
}

Speaker::Speaker(CharacterIndex index) : Speaker(CharacterConfig::GetGameCharacter(index)) {}
