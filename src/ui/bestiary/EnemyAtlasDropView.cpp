#include "ui/bestiary/EnemyAtlasDropView.h"

#include "Button.h"
#include "ScrollView.h"
#include "state/progress/Bestiary.h"
#include "ui/items/ItemAtlasCell.h"

using namespace stage;

void EnemyAtlasDropView::OnMade()
{
    itemAtlasCells = {Owner(), "Prefab/UI/物品相关/图鉴图标"};
}

void EnemyAtlasDropView::ShowEnemyDropItems(const EnemyData& kind)
{
    filling.Stop();
    Owner().Get<ScrollView>().SetPosition({0, 1});
    filling = Owner().Run(Fill(Bestiary::DropsOf(kind)));
}

// Those in view are there at once, the others come row by row: there may be a hundred drops, and each picture
// is made when it is first shown.
Routine EnemyAtlasDropView::Fill(std::vector<const ItemData*> items)
{
    constexpr std::size_t row = 11, inView = 3 * row;
    itemAtlasCells.HideFrom(items.size());
    for (std::size_t i = 0; i < items.size(); i++)
    {
        if (i >= inView && i % row == 0)
            co_await NextFrame();
        ItemAtlasCell& cell = itemAtlasCells.At(i);
        cell.showItem(items[i]);
        // Get makes each cell a control: the arrow keys stop only at those.
        cell.Owner().Get<Button>().face = ControlFace::Frame("物品格");
    }
}
