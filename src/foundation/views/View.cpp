#include "foundation/views/View.h"

#include "Log.h"
#include "ScrollView.h"
#include "Time.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/ToastManager.h"

#include <algorithm>
#include <ranges>

// The newest last.
static std::vector<stage::Handle<View>>& OpenViews()
{
    static std::vector<stage::Handle<View>> open;
    return open;
}

View::View() : shortcutFunc(MakeInputHandler([this] { return OnInput(); }))
{
    // Takes this frame's turn, so that pictures and puppets of the new screen are made in later frames:
    // making the screen itself is slow enough.
    stage::Time::TakeTurn();
}

bool View::AnyHalts(Halts what)
{
    return std::ranges::any_of(OpenViews(),
                               [what](const auto& view) { return view && view->WhatItHalts() >= what; });
}

void View::OnShown()
{
    stage::Log::Debug("opened: ", Owner().name);
    ShortcutKeyManager::AddShortcutFunc(shortcutFunc);
    keysBefore.Mark();
    OpenViews().emplace_back(*this);
    ToastManager::HearOpened(Owner());
    OnOpened();
}

void View::OnHidden()
{
    stage::Log::Debug("closed: ", Owner().name);
    ShortcutKeyManager::RemoveShortcutFunc(shortcutFunc);
    stage::Pointer::IgnoreUntilSeen(Owner()); // it may open again at once, to ask the next question
    OnClosed();
    // When a view that opened later closes, the keys would return to a control of this one. Have them return
    // to where they were before this one opened.
    for (const auto& newer : std::views::reverse(OpenViews()))
    {
        if (newer.Get() == this)
            break;
        if (newer)
            newer->keysBefore.FallBackTo(keysBefore);
    }
    std::erase(OpenViews(), stage::Handle<View>(*this));
    if (!stage::Control::UnderKeys())
        keysBefore.Return();
}

stage::Routine View::HideOnArrival()
{
    while (!stage::Scenes::Settled())
        co_await stage::NextFrame();
    Hide();
}

void View::GiveWayTo(View& next)
{
    next.keysOnFormer.Mark();
    Hide();
    next.gaveWay = stage::Handle(*this);
}

void View::GoBack()
{
    Hide();
    if (View* former = std::exchange(gaveWay, {}).Get())
    {
        former->Show();
        keysOnFormer.Return();
    }
}

bool View::HideOrWalk(bool hides)
{
    if (!KeyWalk::Step(Owner()) && hides)
        GoBack();
    return true;
}

stage::Object& ContentOf(stage::Object& object)
{
    const auto* view = object.Find<stage::ScrollView>();
    return view ? view->Content() : object;
}
