#pragma once

#include "foundation/views/SegmentControl.h"
#include "tasks/screens/TaskDetailView.h"
#include "tasks/screens/TaskListCell.h"

// The log of all tasks, by their kind, with the details of one of them.
class TaskViewCanvas : public ViewOf<TaskViewCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/任务/任务列表Canvas";
    static constexpr bool lasting = false;

    enum Tab
    {
        All,
        Main,
        Side,
        Random,
        Completed
    };
    static void ShowTaskView(int index = All);

private:
    void OnMade() override;
    void OnFrame() override;
    bool OnInput() override;
    // The tab's list as it is now, with this one selected.
    void LoadTaskList(int selected);
    static void MoveToTop(const GameTaskPtr& task);
    void OnClickGiveUpButton(const GameTaskPtr& task);
    void OnClickSubmitButton(const GameTaskPtr& task);
    static Script Submit(stage::Handle<TaskViewCanvas> view, GameTaskPtr task);

    SegmentControl *typeSegmentCtl = nullptr, *listSegmentCtl = nullptr;
    CellList<TaskListCell> taskListCells;
    TaskDetailView* taskDetailView = nullptr;
    GameTaskList taskList;
};
