#include "ui/characters/PelletView.h"

#include "Button.h"
#include "Grid.h"

#include <ranges>

using namespace stage;

void PelletView::OnMade()
{
    pelletCells = {BindObject(Owner(), "所服"), "Prefab/UI/物品相关/ItemBackground"};
    OnClick(Owner(), "展开",
            [this]
            {
                extraFlag = !extraFlag;
                ShowCells();
            });
}

void PelletView::ShowPelletList(const GameItemList& gameItems)
{
    pelletList = gameItems;
    Owner().SetActive(!pelletList.empty());
    ShowCells();
}

void PelletView::ShowCells()
{
    const std::size_t folded = maxColumn * static_cast<std::size_t>(Bind<Grid>(Owner(), "所服").rows);
    pelletCells.Show(pelletList | std::views::take(extraFlag ? pelletList.size() : folded),
                     [](ItemCell& cell, const GameItemPtr& pill) { cell.showItem(pill); });
    Object& extraMark = BindObject(Owner(), "展开");
    extraMark.SetActive(pelletList.size() > folded);
    extraMark.scale.x = extraFlag ? -1 : 1;
}
