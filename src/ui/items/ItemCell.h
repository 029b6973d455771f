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
    // The character of the screen that the cell lies on; nullptr if it has none.
    GameCharacter* character() const;

    // True while the player uses touch or keys. These have no right click, so the tooltip offers buttons
    // instead.
    bool AsksByTooltip() const;
    void ShowItemInfo();
    // With buttons. The cell handles the lock itself; `action` gets the label of any other button.
    void ShowItemInfo(ItemInfoViewType buttons, Action<const std::string&> action);
    void LockSwitch();
    // Makes it a slot that the player fills: a click runs `pick`, a right click `empty`. By touch or keys, a
    // filled slot offers both in its tooltip.
    void ActAsSlot(Action<> pick, Action<> empty);

    ItemCellType type = ItemCellType::Backpack;
    // The frame from UIResource/框架/ that shows without an item; nullptr for the usual dark cell.
    const char* emptyFrame = nullptr;
    bool needShowInfo = true;
    // Empty cells hear no clicks, except those of the type Equipment.
    Action<ItemCell&> mouseDownLeftCallback, mouseDownRightCallback;
    // Called for two taps on a phone. If it is set, a single tap counts only after a moment without a second
    // one.
    Action<ItemCell&> doubleClickCallback;
    // If it is set, the item can be dragged. Called with the point where it was dropped, in pixels of the
    // window.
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
    // The picture under the pointer during a drag; there is only one drag at a time.
    static inline stage::Handle<stage::Object> dragImage;
};
