#include "ui/characters/CharacterListView.h"

#include "ScrollView.h"

void CharacterListView::OnMade()
{
    cellList = {Owner(), "Prefab/UI/角色列表/人物列表Cell"};
}

void CharacterListView::LoadCharacterList(const std::vector<GameCharacter*>& gameCharacters)
{
    int count = 0;
    cellList.Show(gameCharacters,
                  [&](CharacterListCell& cell, GameCharacter* character)
                  {
                      cell.LoadCharacter(*character);
                      cell.callback = [this, character, index = count++]
                      {
                          SelectCharacter(index);
                          Run(callback, *character);
                      };
                  });
    SelectCharacter(-1);
    Owner().Get<stage::ScrollView>().SetPosition({0, 1});
}

void CharacterListView::SelectCharacter(int index)
{
    for (int place = 0; CharacterListCell * cell : cellList.All())
        cell->SetSelected(place++ == index);
}
