#include "ui/items/ItemStarView.h"

#include "Box.h"
#include "Painter.h"
#include "content/ItemData.h"

void ItemStarView::ShowStar(int starCount)
{
    stars = starCount;
    Owner().SetActive(stars != 0);
}

void ItemStarView::ShowStar(const ItemData& item)
{
    ShowStar(item.type == ItemType::装备 || item.type == ItemType::魂石 ? item.level : 0);
}

void ItemStarView::Draw(stage::Painter& painter, const stage::Affine& place)
{
    // The sheet is one row of square stars.
    const stage::PicturePtr sheet = stage::Pictures::Load("UIResource/UI素材/五角星");
    const auto side = static_cast<float>(sheet->Height());
    const auto count = static_cast<float>(std::max(std::min(stars, sheet->Width() / sheet->Height()), 1));
    const stage::Rect box = Owner().Get<stage::Box>().Local();
    const float size = std::min(box.height, box.width / count);
    painter.DrawPart(sheet, {0, 0, side * count, side}, place,
                     {box.Centre().x - size * count / 2, box.y, size * count, size});
}
