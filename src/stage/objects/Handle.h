#pragma once

#include <memory>

namespace stage
{

// The base of what a Handle can point at. After EndLife or its destruction every handle to it reads as
// nullptr. After EndLife its memory is kept for a while, since one of its methods may still be running.
class Tracked
{
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    bool Alive() const { return life != nullptr; }

protected:
    ~Tracked() = default;
    void EndLife() { life.reset(); }

private:
    template <class T>
    friend class Handle;
    std::shared_ptr<char> life = std::make_shared<char>();
};

// A reference to a scene object or component that reads as nullptr once that is gone. If that may happen
// while you keep it, keep this and not a pointer.
template <class T>
class Handle
{
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : pointer(target)
    {
        if (target)
            life = static_cast<const Tracked*>(target)->life;
    }
    Handle(T& target) : Handle(&target) {}

    T* Get() const { return life.expired() ? nullptr : pointer; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }

private:
    T* pointer = nullptr;
    std::weak_ptr<const char> life;
};

} // namespace stage
