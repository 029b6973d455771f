#include "npc/screens/SceneCharacterView.h"

#include "Stack.h"
#include "state/PartyTasks.h"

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
    Spread();
    Refresh();
}

// So far apart that nobody's blade touches his neighbour, unless the street is too full for that.
void SceneCharacterView::Spread()
{
    constexpr float street = 3340, cell = 370, widestGap = 130;
    const float count = std::max(2.f, static_cast<float>(characters.size()));
    Owner().Get<stage::Stack>().spacing.x = std::min(widestGap, (street - count * cell) / (count - 1));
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
