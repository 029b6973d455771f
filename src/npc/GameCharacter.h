#pragma once

#include "Picture.h"
#include "config/CharacterIndex.h"

#include <string>

// One person of the game.
class GameCharacter
{
public:
    explicit GameCharacter(CharacterIndex index_) : index(index_) {}

    CharacterIndex index;

    // As players read it.
    std::string Name() const;
    // Null for someone without a picture.
    stage::PicturePtr portrait() const;
};
