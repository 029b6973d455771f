#include "foundation/KeyWalk.h"

#include "Box.h"
#include "Button.h"
#include "Input.h"
#include "ScrollView.h"
#include "Toggle.h"
#include "foundation/ScrollViewNavigation.h"

#include <limits>

using namespace stage;

namespace
{

Vec2 Way()
{
    const auto pressed = [](const char* action)
    {
        return Input::ActionDown(action) ? 1.f : 0.f;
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

// What the keys can stop at.
Control* StopOf(const Object& object)
{
    if (Toggle* toggle = object.Find<Toggle>())
        return toggle;
    return object.Find<Button>();
}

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
            const Vec2 place = object.Get<Box>().SceneCentre();
            // The first key comes to the first button.
            const float distance = from ? Distance(place - Vec2(from->Owner().Get<Box>().SceneCentre()), way)
                                        : (next ? least : 0);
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
    if (const ScrollView* view = stop.Owner().FindAbove<ScrollView>())
        view->Owner().Get<ScrollViewNavigation>().Nevigate(stop.Owner().Get<Box>());
}

Control* StopOn(const Object& screen)
{
    Control* at = Control::underKeys.Get();
    if (!at || !at->Showing())
        return nullptr;
    for (const Object* above = &at->Owner(); above; above = above->Parent())
        if (above == &screen)
            return at;
    return nullptr;
}

} // namespace

void KeyWalk::Begin()
{
    Control::underKeys = nullptr;
}

Button* KeyWalk::At(const Object& screen)
{
    return dynamic_cast<Button*>(StopOn(screen));
}

bool KeyWalk::Step(Object& screen)
{
    static Vec2 pointer;
    if (Input::Pointer() != pointer)
        Control::underKeys = nullptr;
    pointer = Input::Pointer();

    Control* at = StopOn(screen);
    const Vec2 way = Way();
    if (way == Vec2{})
    {
        const bool clicks = at && Input::ActionDown("RVSubmit");
        if (clicks)
            at->OnClick(0);
        return clicks;
    }
    if (Control* next = Next(screen, at, way))
    {
        Control::underKeys = next;
        BringIntoView(*next);
    }
    return true;
}
