#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"
#include "ui/characters/CharacterListCell.h"

// The party's people in a column, one of them selected. It sits on the layout "Prefab/UI/角色列表/人物列表".
class CharacterListView : public stage::Component
{
public:
    // They must all be able to fight. None is selected afterwards.
    void LoadCharacterList(const std::vector<GameCharacter*>& gameCharacters);
    // An index beyond the list selects none.
    void SelectCharacter(int index);
    // Hands an item to whose portrait lies there, whoever wears it now: chooses them as a click does, then
    // has them use it. False if there is no portrait.
    bool GiveAt(stage::Vec2 windowPixels, const GameItemPtr& item, const Action<const GameItemPtr&>& use);

    // With the one who was clicked, and is selected by then.
    Action<GameCharacter&> callback;

private:
    void OnMade() override;
    CellList<CharacterListCell> cellList;
};
