#include "ui/developer/DebugActorView.h"

#include "config/registries/ActorConfig.h"
#include "ui/developer/DebugActorCell.h"

void DebugActorView::OnMade()
{
    actorCells = {Owner(), "Prefab/UI/调试界面/入队离队Cell"};
}

void DebugActorView::OnShown()
{
    actorCells.Show(ActorConfig::GetInstance().actorDataDic,
                    [](DebugActorCell& cell, const auto& actor) { cell.ShowActor(actor.first); });
}
