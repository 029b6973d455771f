#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

class GameCharacter;

// Holds the character that a screen is about. It sits on the screen's canvas, where CharacterOf finds it for
// everything on the screen.
class ActorInfoBaseView : public stage::Component
{
public:
    // The character of the screen that the object lies on; nullptr if it has none.
    static GameCharacter* CharacterOf(const stage::Object& object);

    GameCharacter* CurrentCharacter() const { return character; }
    // Doesn't call attributeChangeNotify: the caller redraws the screen.
    void SetCurrentCharacter(GameCharacter* value);

    // Called when the character's HP, MP, rage, states, level or equipment change while the screen shows.
    Action<> attributeChangeNotify;

private:
    GameCharacter* character = nullptr;
    Listeners<>::Listening attributeChangeAction;
};
