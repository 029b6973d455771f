#include "config/registries/CharacterConfig.h"

#include "Find.h"
#include "npc/CharacterData.h"
#include "state/PartyTasks.h"
#include "state/saves/SaveFields.h"

CharacterConfig::CharacterConfig()
{
    for (const auto& [index, data] : CharacterData::All())
        characterDic.emplace(index, std::make_unique<GameCharacter>(index));
}

GameCharacter* CharacterConfig::GetGameCharacter(CharacterIndex index)
{
    const auto& people = GetInstance().characterDic;
    return stage::Find(people, index);
}

void CharacterConfig::InitCharacters()
{
    for (const auto& [index, character] : GetInstance().characterDic)
        character->Init();
}

void CharacterConfig::EveryOneRefreshCarryItems()
{
    for (const auto& [index, character] : GetInstance().characterDic)
        character->RefreshCarryItems();
}

void CharacterConfig::EveryOneRefreshAllItems()
{
    for (const auto& [index, character] : GetInstance().characterDic)
        character->RefreshAllItems();
}

void CharacterConfig::EveryOneRefreshEntrustTask()
{
    for (const auto& [index, character] : GetInstance().characterDic)
        if (!GameParty::IsClient(index))
            character->RefreshEntrustTask();
}

void CharacterConfig::LoadCharacter(Characters saved)
{
    for (const auto& [index, character] : GetInstance().characterDic)
        if (!saved[index]) // not in the save yet
        {
            CopySaved(GameCharacter(index), *character);
            character->Init();
        }
    for (auto& [index, character] : saved)
        if (GameCharacter* live = GetGameCharacter(index); live && character)
            CopySaved(std::move(*character), *live);
}
