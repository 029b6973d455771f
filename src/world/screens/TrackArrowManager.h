#pragma once

#include "foundation/Listeners.h"
#include "foundation/views/View.h"
#include "tasks/GameTask.h"

// Circles the party, and points at the goal of a task. It is unseen while the task has none.
class TrackArrow : public stage::Component
{
public:
    void SetTrackTask(GameTaskPtr gameTask);

private:
    void OnLateFrame() override { Point(); }
    void Point();

    GameTaskPtr trackTask;
};

// An arrow for each task that the party tracks. It hangs below the party on the world map.
class TrackArrowManager : public stage::Component
{
    void OnMade() override;
    void OnDestroyed() override { action.reset(); }
    void RefrshTrackTask();

    CellList<TrackArrow> arrowList;
    Listeners<>::Listening action;
};
