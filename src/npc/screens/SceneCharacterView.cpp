#include "npc/screens/SceneCharacterView.h"

#include "state/GameParty.h"

void SceneCharacterView::OnMade()
{
    sceneCharacterCells = {Owner(), "Prefab/UI/角色列表/场景角色Cell"};
    taskChangeAction = GameParty::taskChangeActions.Add([this] { Refresh(); });
}

void SceneCharacterView::ShowCharacterList(std::vector<GameCharacter*> gameCharacters,
                                           Action<GameCharacter&> action)
{
    characters = std::move(gameCharacters);
    clickAction = std::move(action);
    Refresh();
}

void SceneCharacterView::Refresh()
{
    sceneCharacterCells.Show(characters,
                             [this](SceneCharacterCell& cell, GameCharacter* character)
                             {
                                 cell.ShowCharacter(*character);
                                 cell.clickAction = clickAction;
                             });
}
