#include "ui/run/DifficultySelectCanvas.h"

#include "Button.h"
#include "Input.h"
#include "foundation/views/ToastManager.h"
#include "state/saves/GlobalDataManager.h"
#include "ui/run/DifficultySelectCell.h"
#include "ui/run/InheritCanvas.h"

void DifficultySelectCanvas::ShowCanvas()
{
    DifficultySelectCanvas& view = GetInstance();
    for (DifficultySelectCell* cell : view.difficultySelectCells)
        cell->ReloadView();
    view.Show();
}

void DifficultySelectCanvas::OnMade()
{
    for (const auto& child : stage::BindObject(Owner(), "难度").Children())
    {
        const int level = static_cast<int>(difficultySelectCells.size());
        difficultySelectCells.push_back(&child->Add<DifficultySelectCell>());
        difficultySelectCells.back()->Show(level, [this](int chosen) { Choose(chosen); });
    }
    stage::OnClick(Owner(), "关闭", [this] { Hide(); });
}

bool DifficultySelectCanvas::OnInput()
{
    return HideOrWalk(stage::Input::ActionDown("Cancel"));
}

void DifficultySelectCanvas::Choose(int level)
{
    if (level >= DifficultySelectCell::hell && !GlobalDataManager::DidPassGame())
        ToastManager::ShowToast("地狱难度需要通关一次游戏后才会解锁！");
    else
        InheritCanvas::ShowCanvas(level);
}
