#include "tasks/screens/TaskViewCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Layout.h"
#include "ScrollView.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyTasks.h"

#include <algorithm>

using stage::Bind;

static constexpr const char* noTask = "当前任务缺失！";

void TaskViewCanvas::OnMade()
{
    stage::Object& list = Bind<stage::ScrollView>(Owner(), "列表").Content();
    taskListCells = {list, "Prefab/UI/任务/任务列表Cell"};
    listSegmentCtl = &list.Get<SegmentControl>();
    typeSegmentCtl = &Bind<SegmentControl>(Owner(), "类型");
    listSegmentCtl->startReset = typeSegmentCtl->startReset = false;
    typeSegmentCtl->AddButtonsOf(typeSegmentCtl->Owner());
    taskDetailView = &Bind<TaskDetailView>(Owner(), "详情");

    typeSegmentCtl->segmentCallback = [this](int)
    {
        LoadTaskList(0);
    };
    listSegmentCtl->segmentCallback = [this](int index)
    {
        if (index < 0)
            taskDetailView->Owner().SetActive(false);
        else
            taskDetailView->ShowTaskDetail(taskList[static_cast<std::size_t>(index)]);
    };
    taskDetailView->giveUpCallback = [this](const GameTaskPtr& task)
    {
        OnClickGiveUpButton(task);
    };
    taskDetailView->submitCallback = [this](const GameTaskPtr& task)
    {
        OnClickSubmitButton(task);
    };
    stage::OnClick(Owner(), "关闭", [this] { Hide(); });
}

void TaskViewCanvas::ShowTaskView(int index)
{
    TaskViewCanvas& view = GetInstance();
    view.Show();
    view.typeSegmentCtl->SetSegmentIndex(index);
}

static GameTaskList TasksOf(int tab)
{
    switch (tab)
    {
    case TaskViewCanvas::Main:
        return GameParty::GetMainTasks(false);
    case TaskViewCanvas::Side:
        return GameParty::GetSideTasks(false);
    case TaskViewCanvas::Random:
        return GameParty::GetRandomTasks();
    case TaskViewCanvas::Completed:
        return GameParty::CompletedTasks();
    default:
        return GameParty::AcceptTasks();
    }
}

void TaskViewCanvas::LoadTaskList(int selected)
{
    const int tab = typeSegmentCtl->SegmentIndex();
    taskList = TasksOf(tab);
    listSegmentCtl->segmentButtons.clear();
    taskListCells.Show(taskList,
                       [&](TaskListCell& cell, const GameTaskPtr& task)
                       {
                           cell.moveToTopAction = MoveToTop;
                           cell.ShowTask(task, tab != Completed);
                           listSegmentCtl->AddSegmentButton(cell.Owner().Get<SegmentButton>());
                       });
    stage::BindObject(Owner(), "空").SetActive(taskList.empty());
    stage::BindObject(Owner(), "栏目").SetActive(tab != Completed && !taskList.empty());
    stage::BindObject(Owner(), "追踪栏").SetActive(std::ranges::any_of(taskList, &GameTask::canTrack));
    stage::RebuildLayout(Owner());
    listSegmentCtl->SetSegmentIndex(std::min(selected, static_cast<int>(taskList.size()) - 1));
}

// A hunt is completed a moment after its fight, when the log may be open already. The list is loaded anew
// then, with the same task selected.
void TaskViewCanvas::OnFrame()
{
    const GameTaskList now = TasksOf(typeSegmentCtl->SegmentIndex());
    if (taskList == now)
        return;
    const int selected = std::max(listSegmentCtl->SegmentIndex(), 0);
    const auto same =
        taskList.empty() ? now.end() : std::ranges::find(now, taskList[static_cast<std::size_t>(selected)]);
    LoadTaskList(same == now.end() ? selected : static_cast<int>(same - now.begin()));
}

void TaskViewCanvas::MoveToTop(const GameTaskPtr& task)
{
    GameTaskList& tasks = GameParty::AcceptTasks();
    const auto place = std::ranges::find(tasks, task);
    std::rotate(tasks.begin(), place, place == tasks.end() ? place : place + 1);
    GameParty::SendTaskChangeAction();
}

void TaskViewCanvas::OnClickGiveUpButton(const GameTaskPtr& task)
{
    if (!task || !task->CanGiveUp())
        return ToastManager::ShowToast(task ? "当前任务无法放弃！" : noTask);
    AlertViewManager::ShowAlertView(
        "提示", "确定要放弃该任务？", "放弃", [task] { GameParty::GiveUpRandomTask(task); }, "取消");
}

void TaskViewCanvas::OnClickSubmitButton(const GameTaskPtr& task)
{
    if (!task)
        return ToastManager::ShowToast(noTask);
    Submit(*this, task).Start();
}

Script TaskViewCanvas::Submit(stage::Handle<TaskViewCanvas> view, GameTaskPtr task)
{
    co_await GameTask::ProcessTask(task);
    if (view && view->Owner().Active())
        view->LoadTaskList(view->listSegmentCtl->SegmentIndex());
}

bool TaskViewCanvas::OnInput()
{
    return HideOrWalk(stage::Input::ActionDown("Cancel") ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::Task));
}
