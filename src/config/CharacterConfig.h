#pragma once

#include "config/CharacterIndex.h"
#include "foundation/InstanceBase.h"

#include <map>
#include <memory>

class GameCharacter;

// The people of this run, by their index.
class CharacterConfig : public InstanceBase<CharacterConfig>
{
public:
    CharacterConfig();
    ~CharacterConfig();

    // Null for an index that is nobody.
    static GameCharacter* GetGameCharacter(CharacterIndex index);

    std::map<CharacterIndex, std::unique_ptr<GameCharacter>> characterDic;
};
