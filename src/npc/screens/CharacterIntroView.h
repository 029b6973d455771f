#pragma once

#include "foundation/views/View.h"
#include "npc/GameCharacter.h"
#include "ui/items/ItemCell.h"

// What the party knows of somebody: who they are, what they like, and what they can do in a fight or
// what they carry about them.
class CharacterIntroView : public stage::Component
{
public:
    void ReloadView(const GameCharacter& character);

private:
    // A skill, as a beginner has it.
    class SkillCell : public stage::Component
    {
    public:
        void Show(const GameSkill& skill);
    };

    void OnMade() override;
    CellList<ItemCell> carryItems;
    CellList<SkillCell> skills;
};
