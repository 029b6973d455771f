#include "foundation/views/SceneFade.h"

#include "Box.h"
#include "Time.h"
#include "config/names/SceneIndex.h"
#include "foundation/views/LoadingCanvas.h"

#include <algorithm>
#include <chrono>
#include <thread>

using stage::Scenes;

void SceneFade::TurnOn()
{
    for (const SceneIndex index : Members<SceneIndex>())
    {
        stage::SceneDescription scene = Scenes::Describe(static_cast<int>(index), {});
        // Delays the change until the view is dark: the old scene shows until `prepare` is done.
        scene.prepare = []
        {
            std::this_thread::sleep_for(std::chrono::duration<float>(fallSeconds));
        };
        Scenes::Describe(static_cast<int>(index), std::move(scene));
    }
    GetInstance().Show();
}

void SceneFade::Rise()
{
    if (SceneFade* fade = Newest())
        fade->dark->tint.a = 1;
}

bool SceneFade::IsDark()
{
    const SceneFade* fade = Newest();
    return fade && fade->dark->tint.a > 0.5f;
}

void SceneFade::OnMade()
{
    dark = &stage::Bind<stage::Box>(Owner(), "夜");
}

void SceneFade::OnFrame()
{
    // Limited, so that the light changes step by step even if a frame takes long.
    const float frame = std::min(stage::Time::FrameSeconds(), 0.04f);
    // Loading keeps a dark view dark until the new scene is ready. It darkens none by itself: a screen that
    // loads its pictures would blink.
    const bool falls = !Scenes::Settled() || (LoadingCanvas::isLoading() && dark->tint.a > 0);
    if (std::exchange(scene, stage::Handle(Scenes::Root())).Get() != &Scenes::Root())
        dark->tint.a = 1;
    dark->tint.a = std::clamp(dark->tint.a + (falls ? frame / fallSeconds : -frame / riseSeconds), 0.f, 1.f);
}
