#pragma once

#include "foundation/Action.h"

#include <memory>
#include <tuple>
#include <utility>

// A callback that runs exactly once, unless it is cancelled: further calls are ignored,
// and when the last copy is dropped without a call, it runs with the values given for
// that case. So whoever waits for a battle, a cast or a panel isn't left hanging.
template <class... Values>
class Once
{
public:
    Once() = default;
    Once(Action<Values...> action, Values... whenDropped)
        : pending(
              std::make_shared<Pending>(std::move(action), std::tuple<Values...>(std::move(whenDropped)...)))
    {
    }
    void operator()(Values... values) const
    {
        if (pending)
            pending->Run(std::move(values)...);
    }
    // Nobody waits any longer: the callback will not run at all.
    void Cancel() const
    {
        if (pending)
            pending->action = nullptr;
    }
    bool Waiting() const { return pending && pending->action; }

private:
    struct Pending
    {
        Action<Values...> action;
        std::tuple<Values...> whenDropped;

        Pending(Action<Values...> action_, std::tuple<Values...> whenDropped_)
            : action(std::move(action_)), whenDropped(std::move(whenDropped_))
        {
        }
        Pending(const Pending&) = delete;
        ~Pending()
        {
            if (action)
                std::apply([this](auto&... values) { Run(std::move(values)...); }, whenDropped);
        }
        void Run(Values... values)
        {
            if (const auto once = std::exchange(action, nullptr))
                once(std::move(values)...);
        }
    };
    std::shared_ptr<Pending> pending;
};
