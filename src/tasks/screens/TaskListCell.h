#pragma once

#include "foundation/views/View.h"
#include "tasks/GameTask.h"

namespace stage
{
class Label;
class Toggle;
} // namespace stage

// A task in the log. One that is under way has three controls: whether an arrow shows the way to it, whether
// it is among the tips, and a way to the top.
class TaskListCell : public stage::Component
{
public:
    void ShowTask(const GameTaskPtr& task, bool isUnderWay);

    Action<const GameTaskPtr&> moveToTopAction;

private:
    void OnMade() override;

    GameTaskPtr currentTask;
    stage::Label* taskTitleText = nullptr;
    stage::Toggle *trackToggle = nullptr, *showToggle = nullptr;
    stage::Object* upArrow = nullptr;
};
