#pragma once

#include "Guarded.h"

#include <functional>
#include <string_view>
#include <vector>

namespace stage
{

// Something that a control tells its listeners: a click, a new value. They are called in the order in which
// they were added, and stay until Clear or as long as the control.
template <class... Values>
class Event
{
public:
    using Listener = std::function<void(Values...)>;

    void Add(Listener listener) { listeners.push_back(std::move(listener)); }
    void Clear() { listeners.clear(); }
    void Tell(std::string_view teller, Values... values) const
    {
        // Goes through a copy, since a listener may add or clear listeners.
        for (const Listener& listener : std::vector(listeners))
            Guarded("a listener", teller, [&] { listener(values...); });
    }

private:
    std::vector<Listener> listeners;
};

} // namespace stage
