#include "ui/items/ItemCollectionView.h"

#include "Button.h"
#include "Grid.h"
#include "ScrollView.h"
#include "foundation/Numbers.h"
#include "foundation/views/KeyWalk.h"
#include "ui/items/ItemInfoView.h"

using namespace stage;

static constexpr std::size_t nowhere = std::numeric_limits<std::size_t>::max();

static std::size_t AtLeast(std::size_t least, float count)
{
    return std::max(least, static_cast<std::size_t>(std::max(count, 0.f)));
}

void ItemCollectionView::OnMade()
{
    scrollView = &Owner().Get<ScrollView>();
    Object& content = scrollView->Content();
    Grid& grid = content.Get<Grid>();
    cellSize = grid.cell;
    pitch = grid.cell + grid.spacing;
    padding = grid.padding;
    fixedColumns = static_cast<std::size_t>(grid.columns);
    content.Remove(grid);
    content.Get<Box>().fitHeight = false;
    itemCellList = {content, "Prefab/UI/物品相关/ItemBackground"};
}

void ItemCollectionView::LoadItemCollectionList(GameItemList itemCollections)
{
    itemCollectionList = std::move(itemCollections);
    Refresh();
}

void ItemCollectionView::Refresh()
{
    Measure();
    itemCellList.HideFrom(std::min(places.size(), rows * columns));
    ShowRows();
}

void ItemCollectionView::ScrollToTop()
{
    scrollView->SetPosition({0, 1});
    ShowRows();
}

ItemCell* ItemCollectionView::CellAt(std::size_t index) const
{
    const bool made = !places.empty() && places[index % places.size()] == index;
    return made ? itemCellList.All()[index % places.size()] : nullptr;
}

void ItemCollectionView::BeginKeysHere(std::size_t index) const
{
    if (itemCollectionList.empty())
        return;
    if (const ItemCell* cell = CellAt(std::min(index, itemCollectionList.size() - 1)))
        KeyWalk::BeginAt(cell->Owner().Get<Button>());
}

void ItemCollectionView::ChooseWith(ItemInfoViewType buttons, Action<GameItemPtr> choose)
{
    mouseDownLeftCallback = mouseDownRightCallback = [buttons, choose](ItemCell& cell)
    {
        const GameItemPtr item = cell.gameItem();
        if (buttons != ItemInfoViewType::Null && cell.AsksByTooltip())
            cell.ShowItemInfo(buttons, [choose, item](const std::string&) { choose(item); });
        else
            Action<GameItemPtr>{choose}(item); // a copy: redrawing the cell replaces this callback
    };
}

void ItemCollectionView::OnLateFrame()
{
    if (opening == scrollView->Viewport().Get<Box>().Size())
        ShowRows();
    else
        Refresh();
}

void ItemCollectionView::Measure()
{
    opening = scrollView->Viewport().Get<Box>().Size();
    const Vec2 spacing = pitch - cellSize;
    const float width = opening.x + spacing.x - padding.left - padding.right;
    columns = fixedColumns ? fixedColumns : AtLeast(1, width / pitch.x);
    const std::size_t filled = std::max<std::size_t>((itemCollectionList.size() + columns - 1) / columns, 1);
    scrollView->Content().Get<Box>().SetLength(Axis::Down, pitch.y * static_cast<float>(filled) +
                                                               padding.top + padding.bottom - spacing.y);
    rows = AtLeast(filled, static_cast<float>(Round((spacing.y + opening.y - padding.top) / pitch.y)));

    // Two rows that the edges cut off, and one beyond each edge for the arrow keys to go to.
    constexpr std::size_t spareRows = 4;
    places.assign((AtLeast(0, opening.y / pitch.y) + spareRows) * columns, nowhere);
}

void ItemCollectionView::ShowRows()
{
    const float scrolled = (1 - std::clamp(scrollView->Position().y, 0.f, 1.f)) * scrollView->Overflow().y;
    const std::size_t end =
        std::min(rows * columns, AtLeast(0, scrolled / pitch.y - 1) * columns + places.size());
    for (std::size_t index = end - std::min(end, places.size()); index < end; index++)
        if (std::exchange(places[index % places.size()], index) != index)
            ShowCell(index);
}

void ItemCollectionView::ShowCell(std::size_t index)
{
    ItemCell& cell = itemCellList.At(index % places.size());
    const Vec2 corner{padding.left + static_cast<float>(index % columns) * pitch.x,
                      -padding.top - static_cast<float>(index / columns) * pitch.y};
    Box& box = cell.Owner().Get<Box>();
    box.SetSize(cellSize);
    box.Tie({.least = {0, 1}, .most = {0, 1}, .offset = corner + Vec2{cellSize.x / 2, -cellSize.y / 2}});

    cell.type = cellType;
    cell.emptyFrame = emptyFrame;
    cell.mouseDownLeftCallback = mouseDownLeftCallback;
    cell.mouseDownRightCallback = mouseDownRightCallback;
    cell.doubleClickCallback = doubleClickCallback;
    cell.dragEndCallback = dragEndCallback;
    const GameItemPtr item = index < itemCollectionList.size() ? itemCollectionList[index] : nullptr;
    cell.showItem(item, std::ranges::find(selectedItemList, item) != selectedItemList.end());
}
