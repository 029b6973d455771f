#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

class GameCharacter;

// One of the party: head, name, level and favour, which it keeps up to date.
class CharacterListCell : public stage::Component
{
public:
    void LoadCharacter(GameCharacter& gameCharacter);
    void SetSelected(bool selected);

    // When it is clicked.
    Action<> callback;

private:
    void OnMade() override;

    Listeners<int>::Listening favorChangeAction;
    Listeners<>::Listening attributeChangeAction;
};
