#pragma once

#include "foundation/views/View.h"

class GameState;

// The tooltip of states: what one does, how many there are, and for how long.
class StateInfoView : public ViewOf<StateInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/状态/StateInfoCanvas";
    static constexpr bool lasting = false;

    // Over the control, or under it if there is no room.
    static void ShowInfoView(const GameState& state, stage::Object& control);
    static void HideInfo();

private:
    bool OnInput() override { return false; }
};
