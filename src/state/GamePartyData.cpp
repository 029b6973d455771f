#include "state/GamePartyData.h"

#include "config/names/GameTaskType.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "dungeon/SecretPlace.h"
#include "state/PartyPurse.h"
#include "state/progress/StarDiskManager.h"

#include <algorithm>

bool GamePartyData::IsInRift() const
{
    return secretPlaceData && SecretPlace(secretPlaceData->index).IsRift();
}

void GamePartyData::MakeSaveData()
{
    // Members that are missing from the tables are kept at the end, until the tables have them.
    std::vector<CharacterIndex> members;
    for (const GameCharacter* character : gameCharacters)
        members.push_back(character->index);
    std::ranges::copy_if(characterIndexList, std::back_inserter(members),
                         [](CharacterIndex index) { return !ActorConfig::GetActorData(index); });
    characterIndexList = std::move(members);
    trackTaskIndexs.clear();
    for (const GameTaskPtr& task : trackTasks)
        if (const auto found = std::ranges::find(acceptTasks, task); found != acceptTasks.end())
            trackTaskIndexs.push_back(static_cast<int>(found - acceptTasks.begin()));
}

void GamePartyData::LoadSaveData()
{
    prestigeLevel = std::clamp(prestigeLevel, 1, GameParty::MaxPrestigeLevel);
    gameCharacters.clear();
    for (const CharacterIndex index : characterIndexList)
        if (GameCharacter* character = CharacterConfig::GetGameCharacter(index);
            character && character->actor())
            gameCharacters.push_back(character);
    for (const GameTaskList* tasks : {&acceptTasks, &completedTasks})
        for (const GameTaskPtr& task : *tasks)
            if (task->GetTaskType() != GameTaskType::Reward) // bounties already have their texts
                task->InitWithIndex();
    trackTasks.clear();
    for (const int place : trackTaskIndexs)
        if (place >= 0 && place < static_cast<int>(acceptTasks.size()))
            trackTasks.push_back(acceptTasks[static_cast<std::size_t>(place)]);
    // Loops over a copy and erases one by one, because CreateGameEvent looks at the other tasks in
    // acceptTasks.
    for (const GameTaskPtr& task : GameTaskList(acceptTasks))
        if (!task->CreateGameEvent())
        {
            std::erase(trackTasks, task);
            std::erase(acceptTasks, task);
        }
    StarDiskManager::UpdateAttributeDic();
}
