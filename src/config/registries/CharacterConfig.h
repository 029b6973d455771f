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

    static void InitCharacters(); // for a new run
    // Restocks only the things that come back every few days.
    static void EveryOneRefreshCarryItems();
    static void EveryOneRefreshAllItems();
    // Renews everybody's offer of an errand, except where the party has accepted theirs.
    static void EveryOneRefreshEntrustTask();
    // Copies the saved fields onto the live people, so pointers to them stay good. Unknown ones are dropped.
    static void LoadCharacter(Characters saved);

    Characters characterDic;
};
