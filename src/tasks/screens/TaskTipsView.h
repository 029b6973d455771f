#pragma once

#include "foundation/Listeners.h"
#include "foundation/views/View.h"
#include "tasks/GameTask.h"
#include "tasks/screens/TipsPlace.h"

class TipSheet;

// One card: what a task wants next, and how much of it the party has.
class TaskTipCell : public stage::Component
{
public:
    void ShowTask(const GameTask& task);
};

// The accepted tasks, on a sheet at the edge of the scene that it is added to; the newest of the main story
// is on each of its pages. A button pushes it out of the way, and the party remembers that.
class TaskTipsView : public stage::Component
{
public:
    explicit TaskTipsView(TipsPlace place_ = {}) : place(place_) {}

private:
    void OnMade() override;
    void OnFrame() override;
    void RefrshTaskTips();
    // The index of a task that wasn't among the tips before, or that has been moved to the top.
    std::optional<std::size_t> NewsAmong(const GameTaskList& tasks) const;
    void OnClickShowOrHideButton();
    bool& ShowTips();
    float TargetX();

    static constexpr float speed = 2000; // units a second

    const TipsPlace place;
    bool showTips = false; // in place of the party's setting, if `place.individual`
    stage::Object *taskPanel = nullptr, *showOrHideButton = nullptr;
    TipSheet* sheet = nullptr;
    float shownX = 0;
    GameTaskList told;
    int toldOn = -1; // the day on which the texts were written; -1 if they may be out of date
    CellList<TaskTipCell> taskTipCells;
    Listeners<>::Listening taskChange, itemChange;
};
