#include "npc/GameCharacter.h"

std::string GameCharacter::Name() const
{
    return index == CharacterIndex::zud ? "弈长风" : std::string(NameOf(index));
}

stage::PicturePtr GameCharacter::portrait() const
{
    return stage::Pictures::Load("UIResource/立绘/" + std::string(NameOf(index)));
}
