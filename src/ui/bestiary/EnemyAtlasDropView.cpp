#include "ui/bestiary/EnemyAtlasDropView.h"

#include "Button.h"
#include "ScrollView.h"
#include "state/progress/Bestiary.h"
#include "ui/items/ItemAtlasCell.h"

using namespace stage;

void EnemyAtlasDropView::OnMade()
{
    itemAtlasCells = {Owner().Get<ScrollView>().Content(), "Prefab/UI/物品相关/图鉴图标"};
}

void EnemyAtlasDropView::ShowEnemyDropItems(const EnemyData& kind)
{
    itemAtlasCells.Show(Bestiary::DropsOf(kind),
                        [](ItemAtlasCell& cell, const ItemData* item)
                        {
                            cell.showItem(item);
                            // For the keys to stop at.
                            cell.Owner().Get<Button>().face = ControlFace::Frame("物品格");
                        });
    Owner().Get<ScrollView>().SetPosition({0, 1});
}
