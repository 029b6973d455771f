#include "Object.h"

#include "Guarded.h"
#include "Scenes.h"

namespace stage
{

namespace
{

// Destroyed objects and components rest here until the frame ends, since one of
// their own methods may still be running.
struct Graveyard
{
    std::vector<std::unique_ptr<Object>> objects;
    std::vector<std::unique_ptr<Component>> components;
};

Graveyard& TheGraveyard()
{
    static Graveyard graveyard;
    return graveyard;
}

} // namespace

Object::Object(std::string name_) : name(std::move(name_)) {}

Object::~Object()
{
    End();
}

Object& Object::AddChild(std::string childName)
{
    return AddChild(std::make_unique<Object>(std::move(childName)));
}

Object& Object::AddChild(std::unique_ptr<Object> child)
{
    Object& added = *child;
    added.parent = this;
    children.push_back(std::move(child));
    added.Refresh();
    return added;
}

std::unique_ptr<Object> Object::Leave()
{
    auto& siblings = parent->children;
    const auto place = siblings.begin() + static_cast<std::ptrdiff_t>(Order());
    std::unique_ptr<Object> self = std::move(*place);
    siblings.erase(place);
    parent = nullptr;
    return self;
}

void Object::MoveTo(Object& newParent, bool keepPlace)
{
    for (const Object* at = &newParent; at; at = at->parent)
        if (at == this)
        {
            Log::Error("\"", name, "\" can't be moved below itself");
            return;
        }
    if (!parent)
        return;
    const Vec3 seen = ScenePosition();
    const Affine before = Place();
    std::unique_ptr<Object> self = Leave();
    parent = &newParent;
    newParent.children.push_back(std::move(self));
    if (keepPlace)
    {
        const Affine now = newParent.Place().Inverse() * before;
        euler.z = std::atan2(now.b, now.a) * 180 / pi;
        scale = {Vec2{now.a, now.b}.Length(), Vec2{now.c, now.d}.Length()};
        if (now.Determinant() < 0)
            scale.y = -scale.y;
        SetScenePosition(seen);
    }
    Refresh();
}

std::size_t Object::Order() const
{
    if (!parent)
        return 0;
    std::size_t index = 0;
    while (parent->children[index].get() != this)
        ++index;
    return index;
}

void Object::Persist()
{
    MoveTo(Scenes::Lasting());
}

void Object::SetActive(bool on)
{
    if (active == on)
        return;
    active = on;
    Refresh();
}

bool Object::Showing() const
{
    const Object* at = this;
    for (; at->parent; at = at->parent)
        if (!at->active || !at->Alive())
            return false;
    return at->active && Scenes::IsTop(*at);
}

// Tells components whose showing has changed, here and below.
void Object::Refresh()
{
    const bool showing = Showing();
    if (wasShowing && !showing)
        Routines::EndOf(*this);
    wasShowing = showing;
    for (std::size_t i = 0; i < components.size(); ++i)
    {
        Component& component = *components[i];
        const bool now = component.Showing();
        if (component.shown == now)
            continue;
        component.shown = now;
        if (now)
            Guarded("OnShown", name, [&] { component.OnShown(); });
        else
            Guarded("OnHidden", name, [&] { component.OnHidden(); });
    }
    for (std::size_t i = 0; i < children.size(); ++i)
        children[i]->Refresh();
}

void Object::Destroy()
{
    if (!Alive())
        return;
    if (!parent)
    {
        Log::Error("\"", name, "\" is no child and can't be destroyed");
        return;
    }
    active = false;
    Refresh();
    End();
    if (parent)
        TheGraveyard().objects.push_back(Leave());
}

void Object::DestroyChildren()
{
    while (!children.empty())
        children.back()->Destroy();
}

void Object::End()
{
    if (!Alive())
        return;
    Routines::EndOf(*this);
    for (std::size_t i = 0; i < components.size(); ++i)
    {
        Component& component = *components[i];
        if (component.Alive())
            Guarded("OnDestroyed", name, [&] { component.OnDestroyed(); });
        component.EndLife();
    }
    for (std::size_t i = 0; i < children.size(); ++i)
        children[i]->End();
    EndLife();
}

void Object::BuryTheDead()
{
    // Destructors may destroy others.
    while (!TheGraveyard().objects.empty() || !TheGraveyard().components.empty())
    {
        auto components = std::move(TheGraveyard().components);
        auto objects = std::move(TheGraveyard().objects);
        TheGraveyard() = {};
    }
}

void Object::Adopt(std::unique_ptr<Component> made)
{
    Component& component = *made;
    component.owner = this;
    components.push_back(std::move(made));
    Guarded("OnMade", name, [&] { component.OnMade(); });
    if (component.Showing() && !component.shown)
    {
        component.shown = true;
        Guarded("OnShown", name, [&] { component.OnShown(); });
    }
}

void Object::Remove(Component& component)
{
    for (std::size_t i = 0; i < components.size(); ++i)
    {
        if (components[i].get() != &component)
            continue;
        component.Enable(false);
        Guarded("OnDestroyed", name, [&] { component.OnDestroyed(); });
        component.EndLife();
        TheGraveyard().components.push_back(std::move(components[i]));
        components.erase(components.begin() + static_cast<std::ptrdiff_t>(i));
        return;
    }
}

Object* Object::Child(std::string_view path) const
{
    const Object* at = this;
    while (!path.empty())
    {
        const std::size_t slash = path.find('/');
        const std::string_view wanted = path.substr(0, slash);
        const auto found = std::find_if(at->children.begin(), at->children.end(),
                                        [&](const auto& child) { return child->name == wanted; });
        if (found == at->children.end())
            return nullptr;
        at = found->get();
        path = slash == std::string_view::npos ? std::string_view{} : path.substr(slash + 1);
    }
    return const_cast<Object*>(at);
}

Object* Object::Search(std::string_view wanted) const
{
    for (const auto& child : children)
    {
        if (child->name == wanted)
            return child.get();
        if (Object* found = child->Search(wanted))
            return found;
    }
    return nullptr;
}

RoutineRun Object::Run(Routine routine)
{
    return Routines::Start(std::move(routine), *this);
}

Affine Object::LocalPlace() const
{
    Affine place = Affine::Move(position);
    if (euler.z != 0)
        place = place * Affine::Turn(euler.z);
    const float wide = euler.y == 0 ? 1 : std::cos(euler.y * pi / 180);
    const float high = euler.x == 0 ? 1 : std::cos(euler.x * pi / 180);
    return place * Affine::Scale(scale.x * wide, scale.y * high);
}

Affine Object::Place() const
{
    return parent ? parent->Place() * LocalPlace() : LocalPlace();
}

float Object::Depth() const
{
    return parent ? parent->Depth() + position.z : position.z;
}

Vec3 Object::ScenePosition() const
{
    const Affine place = Place();
    return {place.tx, place.ty, Depth()};
}

void Object::SetScenePosition(Vec3 target)
{
    if (!parent)
    {
        position = target;
        return;
    }
    position = {parent->Place().Inverse()(target), target.z - parent->Depth()};
}

void Object::ForEach(const std::function<void(Object&)>& visit)
{
    visit(*this);
    for (std::size_t i = 0; i < children.size(); ++i)
        children[i]->ForEach(visit);
}

} // namespace stage
