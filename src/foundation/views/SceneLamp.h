#pragma once

#include "Handle.h"
#include "foundation/views/View.h"

namespace stage
{
class Box;
}

// The lamp goes down before a scene makes way and comes up over the next one. It takes no input.
class SceneLamp : public ViewOf<SceneLamp>
{
public:
    static constexpr const char* layout = "Prefab/UI/换场";
    static constexpr bool lasting = true;

    // From now on. Without it scenes change at once, as nobody watches a game without a window.
    static void Light();

private:
    void OnMade() override;
    void OnFrame() override;
    bool OnInput() override { return false; }

    static constexpr float fallSeconds = 0.1f, riseSeconds = 0.15f;
    stage::Box* dark = nullptr;
    stage::Handle<stage::Object> scene;
};
