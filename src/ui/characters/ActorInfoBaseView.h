#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

class GameCharacter;

// Whom a screen is about. It sits on the screen's canvas, where all that lies on it can find it.
class ActorInfoBaseView : public stage::Component
{
public:
    // Of the screen that the object lies on; nullptr if that is about nobody.
    static GameCharacter* CharacterOf(const stage::Object& object);

    GameCharacter* CurrentCharacter() const { return character; }
    void SetCurrentCharacter(GameCharacter* value);

    // Comes while the screen shows, when the character's HP, MP, rage, states, level or equipment change.
    Action<> attributeChangeNotify;

private:
    GameCharacter* character = nullptr;
    Listeners<>::Listening attributeChangeAction;
};
