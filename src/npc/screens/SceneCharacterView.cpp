#include "npc/screens/SceneCharacterView.h"

#include "Stack.h"
#include "state/PartyTasks.h"

void SceneCharacterView::OnMade()
{
    sceneCharacterCells = {Owner(), "Prefab/UI/角色列表/场景角色Cell"};
    taskChangeAction = GameParty::taskChangeActions.Add(*this, [this] { Refresh(); });
}

void SceneCharacterView::ShowCharacterList(std::vector<GameCharacter*> gameCharacters,
                                           Action<GameCharacter&> action)
{
    characters = std::move(gameCharacters);
    clickAction = std::move(action);
    Spread();
    Refresh();
}

// Up to seven people stand on marks, between which the picture has things that must stay in sight. More
// people stand closer together.
void SceneCharacterView::Spread()
{
    constexpr float cell = 370, apart = 500;
    constexpr int marks = 7;
    const int count = static_cast<int>(characters.size());
    auto& row = Owner().Get<stage::Stack>();
    row.spacing.x = (count > marks ? apart * (marks - 1) / static_cast<float>(count - 1) : apart) - cell;
    row.padding.right = count < marks && count % 2 == 0 ? apart : 0; // or an even number would miss the marks
}

void SceneCharacterView::Refresh()
{
    sceneCharacterCells.Show(characters,
                             [this](SceneCharacterCell& cell, GameCharacter* character)
                             {
                                 cell.ShowCharacter(*character);
                                 cell.clickAction = clickAction;
                                 cell.isNight = isNight;
                             });
}
