#pragma once

#include "foundation/views/View.h"

// The developer menu: companions, story variables and tools. It never asks for confirmation. The scene
// beneath gets the keys until the arrow keys have reached one of the menu's controls.
class DebugCanvas : public ViewOf<DebugCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/调试界面/调试Canvas";
    static constexpr bool lasting = true;

    static void ShowDebug();
    // 0 companions, 1 story variables, 2 tools.
    void ShowDebugCanvas(int index);

private:
    void OnMade() override;
    bool OnInput() override;
};
