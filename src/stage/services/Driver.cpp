#include "Driver.h"

#include "Canvas.h"
#include "Input.h"
#include "Label.h"
#include "Log.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "PointerTarget.h"
#include "Scenes.h"
#include "Stage.h"
#include "Window.h"

namespace stage
{

namespace
{

// The active object at or below `object` that passes the test. Of several, the one drawn last, which covers
// the others.
template <class Test>
Object* TopmostShowing(Object& object, const Test& test)
{
    if (!object.Active())
        return nullptr;
    const auto& children = object.Children();
    for (std::size_t i = children.size(); i-- > 0;)
        if (Object* found = TopmostShowing(*children[i], test))
            return found;
    return test(object) ? &object : nullptr;
}

// Looks through Scenes::Lasting() first, which is drawn over the scene.
template <class Test>
Object* TopmostShowing(const Test& test)
{
    Object* lasting = TopmostShowing(Scenes::Lasting(), test);
    return lasting ? lasting : TopmostShowing(Scenes::Root(), test);
}

// Whether the object and those above it bear the names of the path.
bool EndsPath(const Object* object, std::string_view path)
{
    for (; object; object = object->Parent())
    {
        const std::size_t slash = path.rfind('/');
        if (slash == std::string_view::npos)
            return object->name == path;
        if (object->name != path.substr(slash + 1))
            return false;
        path = path.substr(0, slash);
    }
    return false;
}

Vec2 MiddleOf(const Object& object)
{
    const Box* box = object.Find<Box>();
    return Canvas::ToWindow(box ? Vec2(box->SceneCentre()) : Vec2(object.ScenePosition()));
}

} // namespace

Driver::Driver(Vec2 pixels)
{
    Stage::Open({.title = "driver",
                 .width = static_cast<int>(pixels.x),
                 .height = static_cast<int>(pixels.y),
                 .withWindow = false});
}

Driver::~Driver()
{
    // The next driver begins with no key or button held and the pointer in the corner.
    Input::ReleaseAll();
    Input::FeedPointer({});
    Stage::Close();
}

void Driver::Frames(int count)
{
    for (int i = 0; i < count; ++i)
        Stage::Frame(frame);
}

void Driver::Wait(float seconds)
{
    Frames(static_cast<int>(seconds / frame) + 1);
}

bool Driver::WaitFor(const std::function<bool()>& condition, float seconds)
{
    for (float passed = 0; !condition(); passed += frame)
    {
        if (passed > seconds)
            return false;
        Frames(1);
    }
    return true;
}

void Driver::Press(int key)
{
    Hold(key, 0);
}

void Driver::Hold(int key, float seconds)
{
    Input::FeedKey(key, true);
    Wait(seconds);
    Input::FeedKey(key, false);
    Frames(1);
}

void Driver::Type(std::string_view text)
{
    Input::FeedText(text);
    Frames(1);
}

bool Driver::PointAt(std::string_view control)
{
    Frames(1); // lays out what has just appeared
    const Object* object = Find(control);
    if (!object)
    {
        Log::Warning("driver: nothing shows that is called ", control);
        return false;
    }
    PointAt(MiddleOf(*object));
    return true;
}

void Driver::PointAt(Vec2 windowPixels)
{
    Input::FeedPointer(windowPixels);
    Frames(1);
}

bool Driver::Click(std::string_view control, int button)
{
    if (!PointAt(control))
        return false;
    Click(Input::Pointer(), button);
    return true;
}

void Driver::Click(Vec2 windowPixels, int button)
{
    const Vec2 size = Window::Size();
    if (windowPixels.x < 0 || windowPixels.y < 0 || windowPixels.x > size.x || windowPixels.y > size.y)
        Log::Error("driver: a click outside the window, at ", windowPixels.x, ", ", windowPixels.y);
    PointAt(windowPixels);
    Frames(1); // lets what has just closed disappear
    WaitFor(Pointer::HasSeen);
    ClickAgain(button);
}

void Driver::ClickAgain(int button)
{
    Input::FeedButton(button, true);
    Frames(1);
    Input::FeedButton(button, false);
    Frames(1);
}

bool Driver::ClickText(std::string_view text)
{
    Frames(1);
    const auto bears = [text](const Object& object)
    {
        const Label* label = object.Find<Label>();
        return label && label->Plain() == text;
    };
    const Object* object = TopmostShowing(bears);
    if (!object)
    {
        Log::Warning("driver: nothing says ", text);
        return false;
    }
    Click(MiddleOf(*object));
    return true;
}

bool Driver::Drag(std::string_view control, Vec2 canvasUnits)
{
    if (!PointAt(control))
        return false;
    const Vec2 from = Canvas::FromWindow(Input::Pointer());
    Input::FeedButton(0, true);
    Frames(1);
    constexpr int steps = 10;
    for (int i = 1; i <= steps; ++i)
        PointAt(Canvas::ToWindow(from + canvasUnits * (static_cast<float>(i) / steps)));
    Input::FeedButton(0, false);
    Frames(1);
    return true;
}

void Driver::Wheel(float steps)
{
    Input::FeedWheel(steps);
    Frames(1);
}

bool Driver::Reachable(std::string_view control) const
{
    const Object* object = Find(control);
    if (!object)
        return false;
    const PointerTarget* top = Pointer::At(MiddleOf(*object));
    for (const Object* at = top ? &top->Owner() : nullptr; at; at = at->Parent())
        if (at == object)
            return true;
    return false;
}

bool Driver::Shows(std::string_view control) const
{
    return Find(control) != nullptr;
}

std::string Driver::Text(std::string_view control) const
{
    const Object* object = Find(control);
    const Label* label = object ? object->FindBelow<Label>(false) : nullptr;
    return label ? label->Plain() : "";
}

Object* Driver::Find(std::string_view control) const
{
    return TopmostShowing([control](const Object& object) { return EndsPath(&object, control); });
}

bool Driver::TakePicture(const std::string& file) const
{
    PictureBox::takesTurns = false;
    const Pixels seen = Stage::Paint();
    PictureBox::takesTurns = true;
    return seen.WritePng(file);
}

} // namespace stage
