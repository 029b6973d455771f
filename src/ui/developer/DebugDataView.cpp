#include "ui/developer/DebugDataView.h"

#include "ui/developer/DebugDataCell.h"

void DebugDataView::OnMade()
{
    dataCells = {Owner(), "Prefab/UI/调试界面/数据调整Cell"};
}

void DebugDataView::OnShown()
{
    dataCells.Show(Members<VariableIndex>(),
                   [](DebugDataCell& cell, VariableIndex index) { cell.UpdateValue(index); });
}
