#include "tasks/screens/TaskListCell.h"

#include "Button.h"
#include "Label.h"
#include "Toggle.h"
#include "state/PartyTasks.h"

#include <algorithm>

using stage::Bind;

void TaskListCell::OnMade()
{
    taskTitleText = &Bind<stage::Label>(Owner(), "标题");
    trackToggle = &Bind<stage::Toggle>(Owner(), "追踪");
    showToggle = &Bind<stage::Toggle>(Owner(), "提示");
    upArrow = &stage::BindObject(Owner(), "置顶");
    trackToggle->changed.Add(
        [this](bool on)
        { on ? GameParty::AddTrackTask(currentTask) : GameParty::GiveUpTrackTask(currentTask); });
    showToggle->changed.Add(
        [this](bool on)
        {
            currentTask->show = on;
            GameParty::SendTaskChangeAction();
        });
    upArrow->Get<stage::Button>().clicked.Add([this] { Run(moveToTopAction, currentTask); });
}

void TaskListCell::ShowTask(const GameTaskPtr& task, bool isUnderWay)
{
    currentTask = task;
    taskTitleText->SetText(task->GetTitleDisplayString());
    trackToggle->Owner().SetActive(isUnderWay && task->canTrack);
    trackToggle->Set(std::ranges::count(GameParty::GetTrackTasks(), task) > 0, true);
    showToggle->Owner().SetActive(isUnderWay);
    showToggle->Set(task->show, true);
    upArrow->SetActive(isUnderWay);
}
