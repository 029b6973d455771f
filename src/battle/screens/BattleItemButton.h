#pragma once

#include "Component.h"
#include "foundation/Action.h"
#include "model/GameItem.h"

class ItemCell;

// A quick slot of the operation bar, with its key. What it holds can be dragged.
class BattleItemButton : public stage::Component
{
public:
    // Null, or an item of no kind, empties it. One that has run out stays, and can't be clicked.
    void ShowItem(const GameItemPtr& item);
    // Null while it is empty.
    const GameItemPtr& gameItem() const;
    void ShowKey(const std::string& key);

    Action<const GameItemPtr&> callback;
    // Hears where the item was dropped, in pixels of the window.
    Action<stage::Vec2> dragEndCallback;

private:
    void OnMade() override;

    ItemCell* cell = nullptr;
};
