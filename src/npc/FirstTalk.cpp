#include "npc/FirstTalk.h"

#include "Random.h"
#include "config/registries/CharacterConfig.h"

FirstTalk::FirstTalk(CharacterIndex with_)
    : with(with_), first(CharacterConfig::GetGameCharacter(with)->dataValue1 == 0)
{
}

void FirstTalk::Reward() const
{
    Reward(stage::Random::Int(8, 13));
}

void FirstTalk::Reward(int favor) const
{
    if (!first)
        return;
    GameCharacter& character = *CharacterConfig::GetGameCharacter(with);
    character.dataValue1 = 1;
    character.ChangeFavorability(favor);
}
