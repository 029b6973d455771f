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

// Fills the cells that there are at once, and makes further ones a few per frame: there may be a hundred
// drops.
Routine EnemyAtlasDropView::Fill(std::vector<const ItemData*> items)
{
    constexpr std::size_t perFrame = 4;
    itemAtlasCells.HideFrom(items.size());
    for (std::size_t i = 0; i < items.size(); i++)
    {
        if (i >= itemAtlasCells.All().size() && i % perFrame == 0)
            co_await NextFrame();
        ItemAtlasCell& cell = itemAtlasCells.At(i);
        cell.showItem(items[i]);
        // Get makes each cell a control: the arrow keys stop only at those.
        cell.Owner().Get<Button>().face = ControlFace::Frame("物品格");
    }
}
