#pragma once

#include "Component.h"
#include "Object.h"
#include "model/GameItem.h"
#include "ui/items/ItemCellType.h"

enum class ItemInfoViewType;

// One item in its slot: picture, number, stars and marks; with nothing, an empty slot. It shows the item's
// tooltip while the player looks at it. It sits on the layout "Prefab/UI/物品相关/ItemBackground".
class ItemCell : public stage::Component
{
public:
    // Closes whichever tooltip is open. Only cells of the type ItemSelect show that they are selected.
    void showItem(const GameItemPtr& item, bool selected = false);
    const GameItemPtr& gameItem() const { return shown; }
    // Whom the screen that it lies on is about; nullptr if nobody.
    GameCharacter* character() const;

    // A finger and the keys have no right button: they choose what to do among the tooltip's buttons.
    bool AsksByTooltip() const;
    void ShowItemInfo();
    // With buttons. The lock is seen to here; the action hears the labels of the others.
    void ShowItemInfo(ItemInfoViewType buttons, Action<const std::string&> action);
    void LockSwitch();
    // Makes it a slot that the player fills: a click picks, a right click empties. By finger or keys a filled
    // one offers both in its tooltip.
    void ActAsSlot(Action<> pick, Action<> empty);

    ItemCellType type = ItemCellType::Backpack;
    // Of UIResource/框架/: what it looks like without an item, where it isn't the usual dark cell.
    const char* emptyFrame = nullptr;
    bool needShowInfo = true;
    // Empty cells hear no clicks, except those of the type Equipment.
    Action<ItemCell&> mouseDownLeftCallback, mouseDownRightCallback;
    // Two taps on a phone; with one of these, a single tap waits a moment for the second.
    Action<ItemCell&> doubleClickCallback;
    // With one of these the item can be dragged. It hears where it was dropped, in pixels of the window.
    Action<ItemCell&, stage::Vec2> dragEndCallback;

private:
    class Handling;

    void OnMade() override;
    void OnFrame() override;
    void OnHidden() override;
    void ShowMarks(bool selected);
    void ShowPrice();
    void OnClickLeft();
    void CountTaps();
    void OnEnter();
    void OnExit();

    GameItemPtr shown;
    bool shownSelected = false;
    float pressTime = 0, clickIntervalTime = 0; // since the press, and since the first tap
    int clickTimes = 0;
    // What follows the pointer; there is never a second.
    static inline stage::Handle<stage::Object> dragImage;
};
