#pragma once

#include "foundation/views/SegmentControl.h"
#include "tasks/screens/TaskDetailView.h"

// One notice on a board.
class RewardTaskCell : public stage::Component
{
public:
    void ShowRewardTask(const GameTask& task);
};

// A city's bounty board: its notices, and all about one of them.
class RewardTaskCanvas : public ViewOf<RewardTaskCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/任务/悬赏任务Canvas";
    static constexpr bool lasting = false;

    static void ShowRewardTaskList(CityIndex city);

private:
    void OnMade() override;
    bool OnInput() override;
    // The board as it is now. Selects the notice at this place, if there is one.
    void ShowTaskList(int selected);
    void OnSelect(int index);
    void OnClickAcceptTask(const GameTaskPtr& task);

    SegmentControl* taskListSegmentCtl = nullptr;
    CellList<RewardTaskCell> taskCellList;
    TaskDetailView* taskDetailView = nullptr;
    CityIndex cityIndex = none<CityIndex>;
    GameTaskList rewardTaskList;
};
