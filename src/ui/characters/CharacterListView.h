#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"
#include "ui/characters/CharacterListCell.h"

// The party's people in a column, one of them selected. It sits on the layout "Prefab/UI/角色列表/人物列表".
class CharacterListView : public stage::Component
{
public:
    // Each of them must have an actor(). None is selected afterwards.
    void LoadCharacterList(const std::vector<GameCharacter*>& gameCharacters);
    // Only marks them, without `callback`. An index beyond the list selects none.
    void SelectCharacter(int index);
    // Selects the character whose portrait lies at that point, as a click does, and runs `use`. An item that
    // somebody wears is taken off them first. But if the character wears it already, or can't wear it, it
    // stays there, and `use` isn't run. False if there is no portrait.
    bool GiveAt(stage::Vec2 windowPixels, const GameItemPtr& item, const Action<const GameItemPtr&>& use);

    // Called with the character who was clicked, after they were selected.
    Action<GameCharacter&> callback;

private:
    void OnMade() override;
    CellList<CharacterListCell> cellList;
};
