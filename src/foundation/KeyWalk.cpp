#include "foundation/KeyWalk.h"

#include "Box.h"
#include "Button.h"
#include "Input.h"
#include "ScrollView.h"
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

Button* Next(Object& screen, const Button* from, Vec2 way)
{
    Button* next = nullptr;
    float least = std::numeric_limits<float>::infinity();
    screen.ForEach(
        [&](Object& object)
        {
            Button* button = object.Find<Button>();
            if (!button || !button->Showing() || !button->Interactable())
                return;
            const Vec2 place = object.Get<Box>().SceneCentre();
            // The first key comes to the first button.
            const float distance = from ? Distance(place - Vec2(from->Owner().Get<Box>().SceneCentre()), way)
                                        : (next ? least : 0);
            if (distance < least)
            {
                next = button;
                least = distance;
            }
        });
    return next;
}

void BringIntoView(Button& button)
{
    if (const ScrollView* view = button.Owner().FindAbove<ScrollView>())
        view->Owner().Get<ScrollViewNavigation>().Nevigate(button.Owner().Get<Box>());
}

} // namespace

Button* KeyWalk::At(const Object& screen)
{
    Control* at = Control::underKeys.Get();
    if (!at || !at->Showing())
        return nullptr;
    for (const Object* above = &at->Owner(); above; above = above->Parent())
        if (above == &screen)
            return dynamic_cast<Button*>(at);
    return nullptr;
}

bool KeyWalk::Step(Object& screen)
{
    static Vec2 pointer;
    if (Input::Pointer() != pointer)
        Control::underKeys = nullptr;
    pointer = Input::Pointer();

    Button* at = At(screen);
    const Vec2 way = Way();
    if (way == Vec2{})
    {
        const bool clicks = at && Input::ActionDown("RVSubmit");
        if (clicks)
            at->Click();
        return clicks;
    }
    if (Button* next = Next(screen, at, way))
    {
        Control::underKeys = next;
        BringIntoView(*next);
    }
    return true;
}
