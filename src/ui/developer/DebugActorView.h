#pragma once

#include "foundation/views/View.h"

class DebugActorCell;

// Everybody who can join the party.
class DebugActorView : public stage::Component
{
    void OnMade() override;
    void OnShown() override;

    CellList<DebugActorCell> actorCells;
};
