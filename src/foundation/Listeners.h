#pragma once

#include "Handle.h"
#include "foundation/Action.h"

#include <memory>
#include <vector>

// Callbacks for a change, called in the order in which they were added. A listener stays for as long as its
// owner keeps what Add returned.
template <class... Values>
class Listeners
{
public:
    using Listening = std::shared_ptr<void>;

    [[nodiscard]] Listening Add(Action<Values...> listener)
    {
        ForgetTheGone();
        auto held = std::make_shared<Action<Values...>>(std::move(listener));
        list.push_back(held);
        return held;
    }
    // For a component: once it is destroyed it hears nothing more, although its memory is kept for a while.
    [[nodiscard]] Listening Add(const stage::Tracked& hearer, Action<Values...> listener)
    {
        return Add(
            [alive = stage::Handle(hearer), listener = std::move(listener)](Values... values)
            {
                if (alive)
                    Run(listener, values...);
            });
    }
    void Call(Values... values)
    {
        ForgetTheGone();
        // Goes through a copy, since a listener may add or drop listeners.
        const auto round = list;
        for (const auto& listener : round)
            if (const auto held = listener.lock())
                Run(*held, values...);
    }

private:
    void ForgetTheGone()
    {
        std::erase_if(list, [](const auto& listener) { return listener.expired(); });
    }

    std::vector<std::weak_ptr<Action<Values...>>> list;
};
