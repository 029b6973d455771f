#include "ui/party/BattleFetterView.h"

#include "ui/party/BattleFetterIcon.h"

void BattleFetterView::OnMade()
{
    battleFetterIcons = {Owner(), "Prefab/UI/战斗界面/战斗羁绊图标"};
}

void BattleFetterView::ShowGameFetters(const std::vector<GameFetter>& gameFetters)
{
    battleFetterIcons.Show(gameFetters, [](BattleFetterIcon& icon, const GameFetter& fetter)
                           { icon.ShowGameFetter(fetter); });
}
