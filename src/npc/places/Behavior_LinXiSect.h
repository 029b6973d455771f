#pragma once

#include "npc/CharacterBehavior.h"

// The brothers of the hero's own sect, who grew up with him and talk to him that way.
class Behavior_LinXiSect : public CharacterBehavior
{
public:
    using CharacterBehavior::CharacterBehavior;

protected:
    std::string AskForSuccessText(const GameItem& item) const override;
    std::string AskForRefuseText(const GameItem& item) const override;
};
