#include "ui/run/InheritItemCell.h"

#include "Label.h"
#include "Templates.h"
#include "config/registries/ItemConfig.h"
#include "ui/items/ItemAtlasCell.h"

using namespace stage;

void InheritItemCell::Show(const ItemCount& item)
{
    const ItemData* kind = ItemConfig::GetItemData(item.index);
    const bool onePiece = kind && kind->independent && item.count < 2;
    Bind<ItemAtlasCell>(Owner(), "物品").showItem(kind);
    Bind<Label>(Owner(), "数量").SetText(onePiece ? "" : std::to_string(item.count));
    Bind<Label>(Owner(), "品名").SetText(ItemConfig::GetColorName(item.index));
}
