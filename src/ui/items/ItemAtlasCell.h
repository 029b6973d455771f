#pragma once

#include "Component.h"

struct ItemData;

// A kind of item, rather than a piece: a drop, a recipe, an offer. It shows the kind's tooltip while the
// player looks at it, and lets clicks through. It sits on the layout "Prefab/UI/物品相关/图鉴图标".
class ItemAtlasCell : public stage::Component
{
public:
    // Nullptr empties it. Closes whichever tooltip is open.
    void showItem(const ItemData* item);

    const ItemData* itemData = nullptr;
    bool needShowInfo = true;

private:
    void OnMade() override;
    void ShowItemInfo();
    void HideItemInfo();
};
