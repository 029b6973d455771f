#pragma once

#include "Handle.h"

#include <array>
#include <cstdint>
#include <type_traits>
#include <typeinfo>

namespace stage
{

class Object;

// A part of a scene object that does something. The stage calls the On… functions below; if one throws, that
// is logged and the frame goes on.
class Component : public Tracked
{
public:
    virtual ~Component() = default;

    // Not for the constructor: there is no owner before OnMade.
    Object& Owner() const { return *owner; }
    bool Enabled() const { return enabled; }
    void Enable(bool on);
    // Enabled, and its object is Showing.
    bool Showing() const;

protected:
    // Once, right after it was added.
    virtual void OnMade() {}
    // Once, before its first frame but after OnShown.
    virtual void OnStart() {}
    // Each time it comes to show or ceases to.
    virtual void OnShown() {}
    virtual void OnHidden() {}
    // Every frame while it shows; OnLateFrame comes once all components had their OnFrame.
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    // Once, when it or its object is destroyed. Others may be gone already.
    virtual void OnDestroyed() {}

private:
    friend class Object;
    friend class Stage;
    Object* owner = nullptr;
    bool enabled = true, shown = false, started = false;
};

// The component as a T, or nullptr: a dynamic_cast that remembers its answers, since a frame may ask
// thousands of times.
template <class T>
T* As(Component& component)
{
    if constexpr (!std::is_base_of_v<Component, T>)
        return dynamic_cast<T*>(&component);
    else
    {
        struct Answer
        {
            const std::type_info* type = nullptr;
            bool is = false;
        };
        static std::array<Answer, 512> answers;
        const std::type_info* type = &typeid(component);
        // Where another type has taken the place, the next ones are tried.
        std::size_t place = reinterpret_cast<std::uintptr_t>(type) / sizeof(std::type_info);
        for (int tries = 0; tries < 8; ++tries, ++place)
        {
            Answer& answer = answers[place % answers.size()];
            if (!answer.type)
                answer = {type, dynamic_cast<T*>(&component) != nullptr};
            if (answer.type == type)
                return answer.is ? static_cast<T*>(&component) : nullptr;
        }
        return dynamic_cast<T*>(&component);
    }
}

} // namespace stage
