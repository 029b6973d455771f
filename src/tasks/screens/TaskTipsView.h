#pragma once

#include "foundation/Listeners.h"
#include "foundation/views/View.h"
#include "tasks/GameTask.h"
#include "tasks/screens/TipsPlace.h"

// One card: what a task wants next, and how much of it the party has.
class TaskTipCell : public stage::Component
{
public:
    void ShowTask(const GameTask& task);
    // Only the heading stays, until it shows a task again.
    void Fold();
};

// The first few of the accepted tasks, at the edge of the scene that it is added to. A button pushes them out
// of the way, and the party remembers that.
class TaskTipsView : public stage::Component
{
public:
    explicit TaskTipsView(TipsPlace place_ = {}) : place(place_) {}

private:
    void OnMade() override;
    void OnFrame() override;
    void OnDestroyed() override;
    // Folds cards from the last, as far as the room asks, and those of the main story after all others.
    void RefrshTaskTips();
    void OnClickShowOrHideButton();
    bool CardsFit();
    bool& ShowTips();
    float TargetX();

    static constexpr float speed = 2000; // units a second
    static constexpr std::size_t maxTaskCount = 3;

    const TipsPlace place;
    bool showTips = false; // of an individual one
    stage::Object *taskPanel = nullptr, *showOrHideButton = nullptr;
    float shownX = 0;
    CellList<TaskTipCell> taskTipCells;
    Listeners<>::Listening taskChange, itemChange;
};
