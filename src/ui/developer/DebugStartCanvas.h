#pragma once

#include "foundation/views/View.h"

// A small button at the edge of the screen that opens the developer menu, as F12 does, while a run is played.
class DebugStartCanvas : public ViewOf<DebugStartCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/调试界面/调试入口Canvas";
    static constexpr bool lasting = true;

    // Called once, when the game starts. Does nothing in an installed game, nor in builds without
    // DEVELOPER_MENU.
    static void Install();

private:
    void OnMade() override;
    void OnFrame() override;
    bool OnInput() override { return false; }
};
