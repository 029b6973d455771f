#include "foundation/views/KeyWalk.h"

#include "Box.h"
#include "Button.h"
#include "Dropdown.h"
#include "Input.h"
#include "ScrollBar.h"
#include "ScrollView.h"
#include "Slider.h"
#include "Toggle.h"
#include "foundation/views/ScrollViewNavigation.h"

#include <limits>

using namespace stage;

namespace
{

Vec2 Way(bool (*counts)(std::string_view))
{
    const auto pressed = [counts](const char* action)
    {
        return counts(action) ? 1.f : 0.f;
    };
    return {pressed("Right") - pressed("Left"), pressed("Up") - pressed("Down")};
}

// What lies straight ahead is nearer than what lies aside.
float Distance(Vec2 between, Vec2 way)
{
    const float ahead = between.x * way.x + between.y * way.y;
    const float aside = std::abs(between.x * way.y - between.y * way.x);
    return ahead > 1 ? ahead + 3 * aside : std::numeric_limits<float>::infinity();
}

// The view that a scroll bar moves; nullptr for any other control.
ScrollView* ViewMovedBy(const Control* control)
{
    const auto* bar = dynamic_cast<const ScrollBar*>(control);
    return bar ? bar->Owner().FindAbove<ScrollView>() : nullptr;
}

// Whether the keys must scroll this view. One with controls in it scrolls by itself as the keys go from one
// to the next.
bool IsLongText(const ScrollView* view)
{
    return view && view->Overflow().y > 0 && !view->Content().FindBelow<Control>(false);
}

// What the keys can stop at.
Control* StopOf(const Object& object)
{
    if (Toggle* toggle = object.Find<Toggle>())
        return toggle;
    if (ScrollBar* bar = object.Find<ScrollBar>())
        return IsLongText(ViewMovedBy(bar)) ? bar : nullptr;
    return object.Find<Control>();
}

// The middle of the control; for a scroll bar, that of the view that it scrolls.
Vec2 PlaceOf(const Control& stop)
{
    const ScrollView* view = ViewMovedBy(&stop);
    return (view ? view->Owner() : stop.Owner()).Get<Box>().SceneCentre();
}

Handle<Control> beginning;

Control* Next(Object& screen, const Control* from, Vec2 way)
{
    Control* next = nullptr;
    float least = std::numeric_limits<float>::infinity();
    screen.ForEach(
        [&](Object& object)
        {
            Control* stop = StopOf(object);
            if (!stop || !stop->Showing() || !stop->Interactable())
                return;
            // If the keys are on no control yet, the first control is next.
            const float distance = from ? Distance(PlaceOf(*stop) - PlaceOf(*from), way) : (next ? least : 0);
            if (distance < least)
            {
                next = stop;
                least = distance;
            }
        });
    return next;
}

void BringIntoView(Control& stop)
{
    if (const ScrollView* view = stop.Owner().FindAbove<ScrollView>(); view && !ViewMovedBy(&stop))
        view->Owner().Get<ScrollViewNavigation>().Nevigate(stop.Owner().Get<Box>());
}

const Object* ListOf(const Control& stop)
{
    const ScrollView* view = stop.Owner().FindAbove<ScrollView>();
    return view ? &view->Owner() : stop.Owner().Parent();
}

// A step along a slider.
bool Slide(Control* at, Vec2 way)
{
    constexpr float steps = 20;
    Slider* slider = dynamic_cast<Slider*>(at);
    if (!slider || way.x == 0)
        return false;
    slider->Set(slider->Value() + way.x * (slider->Most() - slider->Least()) / steps);
    return true;
}

// Half a page up or down a long text. False at its end.
bool Scroll(Control* at, Vec2 way)
{
    ScrollView* view = ViewMovedBy(at);
    if (!IsLongText(view) || way.y == 0)
        return false;
    const Vec2 before = view->Position();
    const float halfAPage = view->Viewport().Get<Box>().Size().y / 2 / view->Overflow().y;
    view->SetPosition({before.x, before.y + way.y * halfAPage});
    return view->Position() != before;
}

// The control, if it shows on that screen.
Control* On(const Object& screen, Control* control)
{
    if (!control || !control->Showing())
        return nullptr;
    for (const Object* above = &control->Owner(); above; above = above->Parent())
        if (above == &screen)
            return control;
    return nullptr;
}

} // namespace

void KeyWalk::Begin()
{
    Control::PutKeysOn(nullptr);
    beginning = nullptr;
}

void KeyWalk::BeginAt(Control& control)
{
    Begin();
    beginning = &control;
}

Button* KeyWalk::At(const Object& screen)
{
    return dynamic_cast<Button*>(On(screen, Control::UnderKeys()));
}

bool KeyWalk::Step(Object& screen)
{
    if (Dropdown* dropdown = Dropdown::Opened(); dropdown && &screen != &dropdown->List())
    {
        const bool leaves = Input::ActionDown("Cancel");
        if (leaves)
            dropdown->Close();
        const bool used = leaves || Step(dropdown->List());
        if (!Dropdown::Opened())
            Control::PutKeysOn(dropdown);
        return used;
    }

    Control* at = On(screen, Control::UnderKeys());
    // A held arrow goes on, but only a new press brings the keys onto a screen or out of a list.
    const Vec2 pressed = Way(Input::ActionDown), way = at ? Way(Input::ActionDownOrRepeated) : pressed;
    if (way == Vec2{})
    {
        const bool clicks = at && !ViewMovedBy(at) && Input::ActionDown("RVSubmit");
        if (clicks)
            at->OnClick(0);
        return clicks;
    }
    if (Slide(at, way) || Scroll(at, way))
        return true;
    Control* first = at ? nullptr : On(screen, beginning.Get());
    Control* next = first ? first : Next(screen, at, way);
    if (next && (pressed != Vec2{} || ListOf(*next) == ListOf(*at)))
    {
        Control::PutKeysOn(next);
        BringIntoView(*next);
    }
    return true;
}
