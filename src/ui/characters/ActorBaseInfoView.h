#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

class GameCharacter;

// Who one of the party is and how they fare: figure, name, level, bars, pills and favour, with the buttons
// that raise the level and give a present. It follows their favour by itself, all else when it is told. It
// sits on the layout "Prefab/UI/人物信息/人物概况".
class ActorBaseInfoView : public stage::Component
{
public:
    void ShowBaseInfo(GameCharacter& currentCharacter);

private:
    void OnMade() override;
    void OnDestroyed() override { favorChangeAction.reset(); }
    void ShowLevel();
    // For one who has just broken through.
    void Shine();
    void RefreshFavorability();
    void OnClickLevelUpButton();
    void OnClickGiftButton();

    GameCharacter* character = nullptr;
    int breaches = 0; // of that one, as shown
    Listeners<int>::Listening favorChangeAction;
};
