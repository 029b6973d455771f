#pragma once

#include "foundation/InstanceBase.h"
#include "npc/GameCharacter.h"

#include <map>

// The people of this run, by their index.
class CharacterConfig : public InstanceBase<CharacterConfig>
{
public:
    using Characters = std::map<CharacterIndex, std::unique_ptr<GameCharacter>>;

    CharacterConfig();

    // Null for an index that is nobody.
    static GameCharacter* GetGameCharacter(CharacterIndex index);

    static void InitCharacters();
    static void EveryOneRefreshCarryItems();
    static void EveryOneRefreshAllItems();
    // But not of those whose errand the party has taken on.
    static void EveryOneRefreshEntrustTask();
    // Everybody stays who they are and becomes as they were saved.
    static void LoadCharacter(Characters saved);

    Characters characterDic;
};
