#pragma once

#include "Component.h"
#include "model/GameItem.h"

// One item in its slot: picture, number, strength, lock. With nothing, an empty slot.
class ItemCell : public stage::Component
{
public:
    void showItem(const GameItemPtr& item, bool selected = false);
    const GameItemPtr& gameItem() const { return shown; }

    Action<ItemCell&> mouseDownLeftCallback;

private:
    void OnMade() override;
    GameItemPtr shown;
};
