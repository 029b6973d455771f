#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

class GameCharacter;

// One member of the party: figure, name, level, bars, pills and favour, with the buttons that raise the
// level and give a present. Changes of favour show at once, all others with the next ShowBaseInfo. It sits
// on the layout "Prefab/UI/人物信息/人物概况".
class ActorBaseInfoView : public stage::Component
{
public:
    void ShowBaseInfo(GameCharacter& currentCharacter);

private:
    void OnMade() override;
    void ShowLevel();
    // The light behind a character who has just broken through.
    void Shine();
    void RefreshFavorability();
    void OnClickLevelUpButton();
    void OnClickGiftButton();

    GameCharacter* character = nullptr;
    int breaches = 0; // of `character`, as shown
    Listeners<int>::Listening favorChangeAction;
};
