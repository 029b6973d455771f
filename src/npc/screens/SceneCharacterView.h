#pragma once

#include "foundation/views/View.h"
#include "npc/screens/SceneCharacterCell.h"

// The people present in a place, side by side. Their marks follow the party's tasks.
class SceneCharacterView : public stage::Component
{
public:
    // The action hears who was clicked.
    void ShowCharacterList(std::vector<GameCharacter*> gameCharacters, Action<GameCharacter&> action);

    const std::vector<GameCharacter*>& People() const { return characters; }

    bool isNight = false; // holds for those who are shown next

private:
    void OnMade() override;
    void Refresh();
    void Spread();

    CellList<SceneCharacterCell> sceneCharacterCells;
    std::vector<GameCharacter*> characters;
    Action<GameCharacter&> clickAction;
    Listeners<>::Listening taskChangeAction;
};
