#pragma once

#include "foundation/views/View.h"
#include "model/ActorData.h"

class FetterIcon;

// The bonds of one companion. Add it to a row, a column or a grid.
class FetterListView : public stage::Component
{
public:
    void ShowFetterList(const std::vector<ActorFetter>& fetterList);

    // Their pop-ups stand to the left of them.
    bool inheritIcon = false;

private:
    void OnMade() override;

    CellList<FetterIcon> fetterIconList;
};
