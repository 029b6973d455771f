#pragma once

#include "Component.h"
#include "npc/GameCharacter.h"

// What the party knows of somebody: who they are, what they like, and their bonds and skills or, if they
// don't fight, what they carry about them. A layout without the grid 携带物品 never shows that.
class CharacterIntroView : public stage::Component
{
public:
    void ReloadView(const GameCharacter& character);
};
