#pragma once

#include "foundation/views/View.h"

class DebugDataCell;

// All story variables.
class DebugDataView : public stage::Component
{
    void OnMade() override;
    void OnShown() override;

    CellList<DebugDataCell> dataCells;
};
