#pragma once

#include "Geometry.h"
#include "foundation/Listeners.h"
#include "foundation/views/View.h"
#include "tasks/GameTask.h"

class EventTitle;

// Circles the party, and points at the goal of a task. Until that is in view, it may bear the task's name.
// It is unseen while the task has no goal.
class TrackArrow : public stage::Component
{
public:
    void SetTrackTask(GameTaskPtr gameTask);
    // From the party to the goal, in tiles; endless without one.
    float Distance() const;
    // With `isNamed` it shows the name of the task, clear of the areas in `taken`, and adds the name's own
    // area to them. Otherwise the needle is small and faint.
    void Point(std::vector<stage::Rect>& taken, bool isNamed);
    const std::string& Title() const { return trackTask->title; }

private:
    void OnMade() override;
    std::optional<stage::Vec2> Way() const;
    void PutTitle(stage::Vec2 direction, std::vector<stage::Rect>& taken);

    GameTaskPtr trackTask;
    stage::Object* needle = nullptr;
    EventTitle* title = nullptr;
};

// An arrow for each task that the party tracks. Its object is a child of the party's on the world map. The
// nearest three goals bear their names; of tasks with the same name, only the nearest does.
class TrackArrowManager : public stage::Component
{
    void OnMade() override;
    void OnLateFrame() override;
    void RefrshTrackTask();

    CellList<TrackArrow> arrowList;
    Listeners<>::Listening action;
};
