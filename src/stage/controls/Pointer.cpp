#include "Pointer.h"

#include "Canvas.h"
#include "Guarded.h"
#include "Input.h"
#include "PointerTarget.h"
#include "Time.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <vector>

namespace stage
{

namespace
{

constexpr float dragDistance = 30, tremblingDistance = 60; // canvas units
constexpr double doubleClickTime = 0.4; // seconds; also how long a player takes to see something new

// A target and those that it lies in, the innermost first.
using Chain = std::vector<Handle<PointerTarget>>;

struct Press
{
    Handle<PointerTarget> target;
    Chain chain;
    Vec2 from;
    bool dragOffered = false;
};

struct State
{
    Chain over;
    std::array<Press, 3> presses;
    Handle<PointerTarget> dragged;
    Vec2 position;
    Vec2 lookedAt;               // where the pointer was at the last Look
    Handle<PointerTarget> under; // the control at lookedAt
    Vec2 cameAt;                 // where the pointer was when something last came under it by itself
    double seenBy = 0;
    bool scrolls = false; // whether the player has scrolled since a key or button last went down
    Handle<PointerTarget> lastClicked;
    double lastClick = 0;
    bool clicksTwice = false;
};

State& TheState()
{
    static State state;
    return state;
}

// Calls the target, unless it was hidden or destroyed meanwhile. True if the call returns true.
template <class Call>
bool Tell(const Handle<PointerTarget>& target, Call call)
{
    bool taken = false;
    if (target && target->Showing())
        Guarded("the pointer", target->Owner().name,
                [&]
                {
                    if constexpr (std::is_same_v<bool, decltype(call(*target))>)
                        taken = call(*target);
                    else
                        call(*target);
                });
    return taken;
}

// Ends the presses and drags that began on targets for which `gone` holds, without telling them.
template <class Gone>
void LetGo(Gone gone)
{
    const auto over = [&](const Handle<PointerTarget>& target)
    {
        return !target || gone(target);
    };
    State& state = TheState();
    for (Press& press : state.presses)
    {
        std::erase_if(press.chain, over);
        if (over(press.target))
            press.target = nullptr;
    }
    if (over(state.dragged))
        state.dragged = nullptr;
}

// The first target of the chain for which the call returns true. The chain is a copy, since a target may
// change the original.
template <class Call>
Handle<PointerTarget> Offer(Chain chain, Call call)
{
    const auto taker = std::ranges::find_if(chain, [&](const auto& target) { return Tell(target, call); });
    return taker == chain.end() ? nullptr : *taker;
}

PointerTarget* Hit(const Object& object, const Affine& above, Vec2 point, bool forWheel)
{
    if (!object.Active())
        return nullptr;
    const Affine place = above * object.LocalPlace();
    const Box* box = object.Find<Box>();
    const bool inside = box && place.Determinant() != 0 && box->Local().Contains(place.Inverse()(point));
    if (box && (box->tint.a <= 0 || (box->clips && !inside)))
        return nullptr;
    for (const auto& child : std::views::reverse(object.Children()))
        if (PointerTarget* hit = child->Find<Canvas>() ? nullptr : Hit(*child, place, point, forWheel))
            return hit;
    if (!inside)
        return nullptr;
    for (const auto& component : object.Components())
        if (auto* target = As<PointerTarget>(*component);
            target && target->Enabled() && (forWheel || !target->wantsOnlyTheWheel))
            return target;
    return nullptr;
}

// The topmost control there; nothing beneath a modal canvas.
PointerTarget* LookFor(Vec2 point, bool forWheel = false)
{
    for (const Canvas* canvas : std::views::reverse(Canvas::All()))
    {
        const Object* above = canvas->Owner().Parent();
        PointerTarget* target = Hit(canvas->Owner(), above ? above->Place() : Affine{}, point, forWheel);
        if (target || canvas->modal)
            return target;
    }
    return nullptr;
}

Chain ChainFrom(const PointerTarget* innermost)
{
    Chain chain;
    for (const Object* at = innermost ? &innermost->Owner() : nullptr; at; at = at->Parent())
    {
        for (const auto& component : at->Components())
            if (auto* target = As<PointerTarget>(*component); target && target->Enabled())
                chain.emplace_back(target);
        if (at->Find<Canvas>())
            break;
    }
    return chain;
}

bool Contains(const Chain& chain, const PointerTarget* target)
{
    return std::ranges::any_of(chain, [&](const auto& one) { return one.Get() == target; });
}

bool LiesOn(const Handle<PointerTarget>& target, const Object& object)
{
    const Object* at = target ? &target->Owner() : nullptr;
    while (at && at != &object)
        at = at->Parent();
    return at;
}

// Finds what is under the pointer now. If that has come by itself, and not because the player moved the
// pointer or scrolled, presses don't count for a moment.
void Look(Vec2 point)
{
    State& state = TheState();
    state.scrolls |= Input::Wheel() != 0 || state.dragged;
    PointerTarget* under = LookFor(state.lookedAt);
    if (under != state.under.Get() && !state.scrolls)
        Pointer::IgnoreUntilSeen();
    if (state.scrolls || (point - state.cameAt).Length() > tremblingDistance)
        state.seenBy = 0;
    if (point != std::exchange(state.lookedAt, point))
        under = LookFor(point);
    state.under = under;
    state.over = ChainFrom(under);
}

void TellWhoLiesAbove(const Chain& chain)
{
    const Canvas* pressed = chain.empty() ? nullptr : chain.front()->Owner().FindAbove<Canvas>();
    for (const Canvas* canvas : std::views::reverse(Canvas::All()))
        if (!pressed || canvas == pressed)
            return;
        else if (const auto told = canvas->pressedBeneath)
            Guarded("the pointer", canvas->Owner().name, told);
}

void BeginPress(int button)
{
    State& state = TheState();
    Look(state.position);
    Press& press = state.presses[static_cast<std::size_t>(button)];
    press = {nullptr, state.over, state.position, button != 0};
    if (!Pointer::HasSeen())
        return;
    TellWhoLiesAbove(press.chain);
    press.target = Offer(press.chain, [&](PointerTarget& target) { return target.OnPress(button); });
}

void Click(const Handle<PointerTarget>& target, int button)
{
    State& state = TheState();
    const bool second =
        button == 0 && state.lastClicked == target && Time::Now() - state.lastClick < doubleClickTime;
    if (button == 0)
    {
        state.lastClicked = second ? nullptr : target;
        state.lastClick = Time::Now();
    }
    state.clicksTwice = second;
    Tell(target, [&](PointerTarget& clicked) { clicked.OnClick(button); });
    state.clicksTwice = false;
    if (second)
        Tell(target, [](PointerTarget& clicked) { clicked.OnDoubleClick(); });
}

void EndPress(int button)
{
    State& state = TheState();
    const Press press = std::exchange(state.presses[static_cast<std::size_t>(button)], {});
    const auto dragged = button == 0 ? std::exchange(state.dragged, nullptr) : nullptr;
    Tell(dragged, [](PointerTarget& target) { target.OnDragEnd(); });
    if (!dragged && press.target && Contains(state.over, press.target.Get()))
        Click(press.target, button);
}

// A press that has moved far enough becomes a drag. If another target takes the drag, the pressed one isn't
// clicked.
void BeginDrag()
{
    State& state = TheState();
    Press& press = state.presses[0];
    const float least = press.target && press.target->dragsAtOnce ? 0 : dragDistance;
    if (press.dragOffered || (state.position - press.from).Length() < least)
        return;
    press.dragOffered = true;
    state.dragged = Offer(press.chain, [](PointerTarget& target) { return target.OnDragBegin(); });
    if (state.dragged && !(state.dragged == press.target))
        press.target = nullptr;
}

void Move(Vec2 to)
{
    State& state = TheState();
    const Vec2 moved = to - state.position;
    state.position = to;
    if (!Input::ButtonHeld(0) && !Input::ButtonUp(0))
        return;
    if (!state.dragged && !Input::ButtonDown(0))
        BeginDrag();
    if (moved != Vec2{})
        Tell(state.dragged, [&](PointerTarget& target) { target.OnDrag(moved); });
}

} // namespace

void Pointer::BeginFrame()
{
    LetGo([](const Handle<PointerTarget>& target) { return !target->Showing(); });
    const Vec2 point = Canvas::FromWindow(Input::Pointer());
    Look(point);
    Move(point);
    for (int button = 0; button < 3; ++button)
    {
        // Both can happen in one frame. If the button is held now, it was let go and pressed again; if not,
        // this was a quick click.
        const bool down = Input::ButtonDown(button), up = Input::ButtonUp(button);
        if (up && Input::ButtonHeld(button))
            EndPress(button);
        if (down)
            BeginPress(button);
        if (up && !Input::ButtonHeld(button))
            EndPress(button);
    }
    if (const float steps = Input::Wheel(); steps != 0)
        Offer(ChainFrom(LookFor(point, true)), [&](PointerTarget& target) { return target.OnWheel(steps); });
    if (Input::AnythingDown())
        TheState().scrolls = false;
}

void Pointer::IgnoreUntilSeen(const Object& object)
{
    LetGo([&](const Handle<PointerTarget>& target) { return LiesOn(target, object); });
    if (LiesOn(TheState().under, object))
        IgnoreUntilSeen();
}

void Pointer::IgnoreUntilSeen()
{
    State& state = TheState();
    state.cameAt = state.lookedAt;
    state.seenBy = Time::Now() + doubleClickTime;
}

bool Pointer::HasSeen()
{
    return Time::Now() >= TheState().seenBy;
}

PointerTarget* Pointer::At(Vec2 windowPixels)
{
    return LookFor(Canvas::FromWindow(windowPixels));
}

bool Pointer::IsOver(const PointerTarget& target)
{
    return Contains(TheState().over, &target);
}

bool Pointer::Holds(const PointerTarget& target)
{
    return TheState().presses[0].target.Get() == &target;
}

bool Pointer::Drags(const PointerTarget& target)
{
    return TheState().dragged.Get() == &target;
}

bool Pointer::IsBusyElsewhere(const PointerTarget& target)
{
    const Press& press = TheState().presses[0];
    return press.target && !Contains(press.chain, &target);
}

bool Pointer::Carries()
{
    const State& state = TheState();
    return state.dragged && !Contains(state.over, state.dragged.Get());
}

bool Pointer::ClicksTwice()
{
    return TheState().clicksTwice;
}

Vec2 Pointer::SincePress()
{
    return TheState().position - TheState().presses[0].from;
}

} // namespace stage
