#pragma once

#include "Handle.h"
#include "foundation/views/View.h"

namespace stage
{
class Box;
}

// Darkens the view before a scene makes way, and lights it again over the next one. It takes no input.
class SceneFade : public ViewOf<SceneFade>
{
public:
    static constexpr const char* layout = "Prefab/UI/换场";
    static constexpr bool lasting = true;

    // Turns this on for all scenes that are described by now. A game without a window never calls it, so its
    // scenes change at once.
    static void TurnOn();
    // Lights the view from the dark, for a change of place within a scene. Does nothing unless turned on.
    static void Rise();
    // More dark than light, so that nobody sees what changes beneath.
    static bool IsDark();

private:
    void OnMade() override;
    void OnFrame() override;
    bool OnInput() override { return false; }

    static constexpr float fallSeconds = 0.1f, riseSeconds = 0.15f;
    stage::Box* dark = nullptr;
    stage::Handle<stage::Object> scene;
};
