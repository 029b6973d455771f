#include "npc/GameCharacter.h"

#include "Random.h"
#include "config/ActorConfig.h"
#include "config/CharacterConfig.h"
#include "config/GameConfig.h"
#include "npc/CharacterData.h"
#include "state/GameParty.h"

const CharacterData* GameCharacter::characterData() const
{
    return CharacterData::Of(index);
}

std::string GameCharacter::Name() const
{
    const CharacterData* data = characterData();
    return data ? data->Name() : std::string(NameOf(index));
}

std::string GameCharacter::conspicuousName() const
{
    return GameConfig::GetConspicuousText(Name());
}

stage::PicturePtr GameCharacter::portrait() const
{
    const CharacterData* data = characterData();
    return data ? stage::Pictures::Load("UIResource/立绘/" + data->Look()) : nullptr;
}

GameActor* GameCharacter::actor() const
{
    return ActorConfig::GetGameActor(index);
}

void GameCharacter::Init()
{
    if (const CharacterData* data = characterData())
        favorability = favorabilityMax = data->initialFavorability;
    RefreshAllItems();
}

static GameItemList Made(const std::vector<ItemCount>& counts)
{
    GameItemList items;
    for (const ItemCount& each : counts)
        items.push_back(MakeItem(each.index, each.count));
    return items;
}

void GameCharacter::RefreshAllItems()
{
    const CharacterData* data = characterData();
    if (!data)
        return;
    carryItems = Made(data->carryItems);
    randomCarryItems.clear();
    for (const CarryItemType type : data->carryItemTypeList)
        if (const auto item = CharacterData::GetRandomCarryItem(type))
            randomCarryItems.push_back(MakeItem(item->index, item->count));
    RefreshCarryItems();
}

void GameCharacter::RefreshCarryItems()
{
    if (const CharacterData* data = characterData())
        refeshCarryItems = Made(data->carryRefreshItems);
}

void GameCharacter::RefreshEntrustTask()
{
    constexpr int day = GameParty::stepPerDay;
    entrustTaskRefreshTime = GameParty::Time();
    entrustTaskRefreshInterval = stage::Random::Int(2 * day, 3 * day);
}

void GameCharacter::CheckRefreshEntrustTask()
{
    const int time = GameParty::Time();
    for (const auto& [index, character] : CharacterConfig::GetInstance().characterDic)
        if (time - character->entrustTaskRefreshTime >= character->entrustTaskRefreshInterval &&
            !GameParty::IsClient(index))
            character->RefreshEntrustTask();
}
