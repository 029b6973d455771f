#include "foundation/views/GainPanel.h"

#include "Input.h"
#include "Object.h"
#include "Scenes.h"
#include "Time.h"

#include <algorithm>

using stage::Component;

static bool TakeOneAsRead()
{
    std::vector<stage::Handle<Component>> panels;
    stage::Scenes::Root().ForEach(
        [&](const stage::Object& object)
        {
            for (const auto& component : object.Components())
                if (dynamic_cast<GainPanel*>(component.get()) && component->Showing())
                    panels.emplace_back(*component);
        });
    return std::ranges::any_of(panels, [](const stage::Handle<Component>& panel)
                               { return panel && dynamic_cast<GainPanel&>(*panel).TakeAsRead(); });
}

void GainPanel::TakeAllAsRead()
{
    constexpr int most = 20; // a story may show one after another
    for (int taken = 0; taken < most && TakeOneAsRead();)
        ++taken;
}

stage::Routine GainPanel::UntilInputPauses()
{
    constexpr double pause = 0.8, longest = 2; // seconds; at the range a player shoots every half second
    const double came = stage::Time::Now();
    for (double pressed = came; stage::Time::Now() < std::min(pressed + pause, came + longest);)
    {
        co_await stage::NextFrame();
        if (stage::Input::AnythingDown() || stage::Input::AnythingHeld())
            pressed = stage::Time::Now();
    }
}
