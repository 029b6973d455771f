#pragma once

#include "config/Names.h"
#include "foundation/views/SegmentControl.h"
#include "foundation/views/View.h"

namespace stage
{
class Label;
}

// One action, and the key it has.
class ShortcutSettingCell : public stage::Component
{
public:
    void Show(ShortcutType type);
    void ReloadView();
    ShortcutType shortcutType{};

private:
    void OnMade() override;
    stage::Label *titleText = nullptr, *shortcutText = nullptr;
};

// Which key does what. The player picks an action, then presses its new key.
class ShortcutCanvas : public ViewOf<ShortcutCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/系统与设置/按键设置";
    static constexpr bool lasting = false;

    static void ShowView();

private:
    void OnMade() override;
    void OnOpened() override;
    void OnClosed() override;
    bool OnInput() override;
    void ReloadView();
    void ResetShortcut();
    void Take(int key);

    SegmentControl* segmentControl = nullptr;
    CellList<ShortcutSettingCell> shortcutSettingCells;
    // The last frame in which this screen waited for a new key. Only a key from that same frame is taken,
    // not one that moved the selection, picked the action, or answered a question over this screen.
    long long waitedIn = -1;
    // False until the key that was just taken is released, so that it doesn't also move the selection or
    // close the screen.
    bool cancelFlag = true;
    int taken = 0;
};
