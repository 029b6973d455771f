#include "ui/party/AssistActorSelectCanvas.h"

#include "Button.h"
#include "ui/party/AssistActorSelectCell.h"

using namespace stage;

void AssistActorSelectCanvas::LoadView(const std::vector<GameActor*>& candidates,
                                       Action<GameActor&> selectCallback)
{
    AssistActorSelectCanvas& view = GetInstance();
    view.selectCallback = std::move(selectCallback);
    view.Show();
    view.ShowView(candidates);
}

void AssistActorSelectCanvas::OnMade()
{
    assistActorSelectCells = {BindObject(Owner(), "人选"), "Prefab/UI/队列/角色选择"};
    OnClick(Owner(), "取消", [this] { Hide(); });
}

void AssistActorSelectCanvas::ShowView(const std::vector<GameActor*>& candidates)
{
    BindObject(Owner(), "无人").SetActive(candidates.empty());
    assistActorSelectCells.Show(candidates,
                                [this](AssistActorSelectCell& cell, GameActor* actor)
                                {
                                    cell.ShowGameActor(*actor);
                                    cell.selectCallback = [this](GameActor& chosen)
                                    {
                                        Select(chosen);
                                    };
                                });
}

void AssistActorSelectCanvas::Select(GameActor& actor)
{
    Hide();
    Run(selectCallback, actor);
}
