#pragma once

#include <functional>

// What is to be done later: `Action<>`, `Action<int>`. May be empty.
template <class... Values>
using Action = std::function<void(Values...)>;

// Runs it if there is one.
template <class... Declared, class... Given>
void Run(const std::function<void(Declared...)>& action, Given&&... values)
{
    if (action)
        action(std::forward<Given>(values)...);
}
