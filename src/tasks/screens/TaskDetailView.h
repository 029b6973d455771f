#pragma once

#include "foundation/views/View.h"
#include "tasks/GameTask.h"

// All that there is to say of one task: what it asks, what it brings, what can be done with it.
class TaskDetailView : public stage::Component
{
public:
    void ShowTaskDetail(const GameTaskPtr& task);

    Action<const GameTaskPtr&> giveUpCallback, submitCallback;
    // Set only beside a bounty board: then there is a button to accept the task.
    Action<const GameTaskPtr&> acceptCallback;

private:
    void OnMade() override;
    void Write(const char* label, const std::string& text);
    void ShowButtons();

    GameTaskPtr currentTask;
};
