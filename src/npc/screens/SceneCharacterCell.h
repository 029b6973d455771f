#pragma once

#include "Component.h"
#include "npc/GameCharacter.h"

namespace stage
{
class Figure;
}

// One of the people present: their puppet in the street, and what the party is to them. Seals
// tell who has a hand in a task, who wants something done and who may join the party.
class SceneCharacterCell : public stage::Component
{
public:
    void ShowCharacter(GameCharacter& character);

    Action<GameCharacter&> clickAction;
    bool isNight = false;

private:
    void OnMade() override;
    void OnFrame() override;
    void ShowFavor(int favorability);

    GameCharacter* shown = nullptr;
    stage::Figure* puppet = nullptr;
    float shade = 0; // from 0 to 1: how dim it is while the party deals with somebody else
    Listeners<int>::Listening favorChangeAction;
};
