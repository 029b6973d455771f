#include "Stage.h"

#include "Account.h"
#include "Drawn.h"
#include "Guarded.h"
#include "Input.h"
#include "Log.h"
#include "Painter.h"
#include "Pointer.h"
#include "Scenes.h"
#include "Settings.h"
#include "Speakers.h"
#include "Time.h"
#include "Window.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace stage
{

namespace
{

bool quitting = false;
float sinceFixedStep = 0;

template <class Visit>
void ForAllShowing(const Object& object, const Visit& visit)
{
    if (!object.Active())
        return;
    visit(object);
    for (const auto& child : object.Children())
        ForAllShowing(*child, visit);
}

// Goes through the scene, then Scenes::Lasting(), which is drawn over it. Most objects belong to hidden
// screens and are left out.
template <class Visit>
void ForAllShowing(const Visit& visit)
{
    ForAllShowing(Scenes::Root(), visit);
    ForAllShowing(Scenes::Lasting(), visit);
}

void PaintLayers(Painter& painter)
{
    std::vector<Layer*> layers;
    ForAllShowing(
        [&](const Object& object)
        {
            for (const auto& component : object.Components())
                if (auto* layer = As<Layer>(*component); layer && layer->Showing())
                    layers.push_back(layer);
        });
    std::stable_sort(layers.begin(), layers.end(),
                     [](const Layer* a, const Layer* b) { return a->order < b->order; });
    for (Layer* layer : layers)
        Guarded("painting", layer->Owner().name, [&] { layer->Paint(painter); });
}

} // namespace

bool Stage::Open(const StageSettings& settings)
{
    quitting = false;
    sinceFixedStep = 0;
    Time::frame = Time::passed = 0;
    Time::now = 0;
    Time::frames = 0;
    if (!Window::Open(settings))
        return false;
    if (settings.withWindow)
        Speakers::Open();
    return true;
}

void Stage::Run()
{
    using Clock = std::chrono::steady_clock;
    constexpr auto shortest = std::chrono::microseconds(16600);
    Clock::time_point last = Clock::now();
    while (!quitting)
    {
        if (!Window::ReadEvents())
            Guarded("closing", "the window", whenClosed);
        const Clock::time_point begin = Clock::now();
        Frame(std::chrono::duration<float>(begin - last).count());
        last = begin;
        PaintLayers(Window::Begin());
        Window::Show();
        if (Time::frames == 1)
            Log::Debug("the first picture shows");
        std::this_thread::sleep_until(begin + shortest);
    }
}

void Stage::Frame(float seconds)
{
    Scenes::BetweenFrames();
    Time::passed = std::max(seconds, 0.f);
    Time::frame = std::min(Time::passed, 0.1f);
    Time::now += Time::frame;
    ++Time::frames;
    Input::BeginFrame();
    Pointer::BeginFrame();

    // Components that show now take part in this frame; one that is hidden or destroyed on the way is
    // skipped.
    std::vector<Component*> playing;
    ForAllShowing(
        [&](const Object& object)
        {
            for (const auto& component : object.Components())
                if (component->shown)
                    playing.push_back(component.get());
        });
    const auto tell = [&](const char* notice, auto call)
    {
        for (Component* component : playing)
            if (component->shown && component->Alive())
                Guarded(notice, component->Owner().name, [&] { call(*component); });
    };
    for (Component* component : playing)
        if (!component->started && component->shown && component->Alive())
        {
            component->started = true;
            Guarded("OnStart", component->Owner().name, [&] { component->OnStart(); });
        }
    for (sinceFixedStep += Time::frame; sinceFixedStep >= Time::fixedStep; sinceFixedStep -= Time::fixedStep)
        Routines::AfterFixedStep();
    tell("OnFrame", [](Component& component) { component.OnFrame(); });
    Routines::AfterFrame();
    tell("OnLateFrame", [](Component& component) { component.OnLateFrame(); });

    Input::EndFrame();
    Account::EndFrame();
    Settings::EndFrame();
    Object::BuryTheDead();
}

void Stage::Quit()
{
    quitting = true;
}

bool Stage::Quitting()
{
    return quitting;
}

void Stage::Close()
{
    Scenes::Close();
    Object::BuryTheDead();
    Window::Close();
    Speakers::Close(); // last, since a sound server that hangs keeps it waiting
}

void Stage::Paint(Painter& painter)
{
    PaintLayers(painter);
}

Pixels Stage::Paint()
{
    PaintLayers(Window::Begin());
    Window::Show();
    return Window::Snapshot();
}

} // namespace stage
