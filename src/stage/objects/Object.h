#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Routine.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace stage
{

// A named place in the tree of a scene. It owns its children and components.
// x points right, y up. For a camera, the smaller the depth z, the nearer; a canvas takes no notice of z.
class Object final : public Tracked
{
public:
    explicit Object(std::string name_ = {});
    ~Object();

    std::string name;
    // Relative to the parent.
    Vec3 position;
    // Degrees about the x, y and z axis; z turns in the plane, counter-clockwise.
    Vec3 euler;
    Vec2 scale{1, 1};

    // The tree. Children keep their order, and are drawn in it where depth doesn't decide.
    Object* Parent() const { return parent; }
    const std::vector<std::unique_ptr<Object>>& Children() const { return children; }
    Object& AddChild(std::string childName);
    Object& AddChild(std::unique_ptr<Object> child);
    // Moves the object under another parent, as the last child. With keepPlace it stays where it is in the
    // scene; without, it keeps its local position, turn and scale.
    void MoveTo(Object& newParent, bool keepPlace = true);
    // Its index among the parent's children.
    std::size_t Order() const;
    // Out of the scene, so that it survives scene changes.
    void Persist();

    // Active is the object's own flag; to be Showing, it must also be in the scene, and all above it active.
    bool Active() const { return active; }
    void SetActive(bool on);
    bool Showing() const;
    // Gone from Children() and for all handles at once; its memory is freed when the frame ends.
    void Destroy();
    void DestroyChildren();

    // A child by path ("Viewport/Content"), hidden ones too; nullptr if there is none.
    Object* Child(std::string_view path) const;
    // The first of this name anywhere below, in tree order, hidden ones too.
    Object* Search(std::string_view wanted) const;

    template <class T, class... Values>
    T& Add(Values&&... values)
    {
        auto made = std::make_unique<T>(std::forward<Values>(values)...);
        T& component = *made;
        Adopt(std::move(made));
        return component;
    }
    template <class T>
    T* Find() const
    {
        for (const auto& component : components)
            if (T* found = As<T>(*component); found && found->Alive())
                return found;
        return nullptr;
    }
    // The component of this type, added if it is missing.
    template <class T>
    T& Get()
    {
        T* found = Find<T>();
        return found ? *found : Add<T>();
    }
    // The first component of this type here or below, in tree order.
    template <class T>
    T* FindBelow(bool hiddenToo = true) const
    {
        if (!hiddenToo && !active)
            return nullptr;
        if (T* found = Find<T>())
            return found;
        for (const auto& child : children)
            if (T* found = child->FindBelow<T>(hiddenToo))
                return found;
        return nullptr;
    }
    // The nearest component of this type, here or above.
    template <class T>
    T* FindAbove() const
    {
        for (const Object* at = this; at; at = at->parent)
            if (T* found = at->Find<T>())
                return found;
        return nullptr;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }
    void Remove(Component& component);

    // Starts the routine, which runs at once up to its first wait. It ends when this object is destroyed or
    // hidden; on a hidden object it doesn't begin.
    RoutineRun Run(Routine routine);

    // LocalPlace leads from the object's own coordinates to its parent's, Place to those of the scene. A
    // turn about x or y shows as foreshortening.
    Affine LocalPlace() const;
    Affine Place() const;
    // Its z in the scene.
    float Depth() const;
    Vec3 ScenePosition() const;
    void SetScenePosition(Vec3 target);

    // Itself and all below, in tree order.
    void ForEach(const std::function<void(Object&)>& visit);

private:
    friend class Component;
    friend class Stage;
    void Adopt(std::unique_ptr<Component> component);
    void Refresh();
    void End();
    std::unique_ptr<Object> Leave();
    static void BuryTheDead();

    Object* parent = nullptr;
    std::vector<std::unique_ptr<Object>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool active = true, wasShowing = false;
};

} // namespace stage
