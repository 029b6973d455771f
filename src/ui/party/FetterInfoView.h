#pragma once

#include "foundation/views/View.h"

class GameFetter;

namespace stage
{
class Box;
}

// The pop-up that names a bond and tells what it gives. One serves all badges.
class FetterInfoView : public ViewOf<FetterInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/羁绊信息Canvas";
    static constexpr bool lasting = false;

    // Above the badge, or under it if there is no room, or to its left; always within the screen.
    static void ShowInfoView(const GameFetter& fetter, const stage::Box& icon, bool toTheLeft);
    static void HideInfoView();

private:
    bool OnInput() override { return false; }
};
