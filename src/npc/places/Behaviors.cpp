#include "npc/CharacterBehavior.h"
#include "npc/companions/Behavior_Recruitable.h"
#include "npc/places/Behavior_LinXiSect.h"

std::unique_ptr<CharacterBehavior> CharacterBehavior::CreateCharacterBehavior(CharacterIndex index)
{
    constexpr auto lastCompanion = CharacterIndex{100}, lastFigure = CharacterIndex{1400};
    constexpr auto lastOfLinXiPai = CharacterIndex{2019};
    if (index <= lastCompanion)
        return std::make_unique<Behavior_Recruitable>(index);
    if (index > lastFigure && index <= lastOfLinXiPai)
        return std::make_unique<Behavior_LinXiSect>(index);
    return std::make_unique<CharacterBehavior>(index);
}
