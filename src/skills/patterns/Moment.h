#pragma once

#include "Routine.h"

#include <functional>

// Something that is under way in a performance: a flight, a leap, the wait for an event. `co_await`
// goes on when it has come, at once if it has already; without `co_await` it takes its course all the same.
class Moment
{
public:
    // `hasCome` is asked once a frame.
    explicit Moment(std::function<bool()> hasCome) : wait(Until(std::move(hasCome))) {}

    auto operator co_await() const& noexcept { return wait.operator co_await(); }

private:
    static stage::Routine Until(std::function<bool()> hasCome)
    {
        while (!hasCome())
            co_await stage::NextFrame();
    }

    stage::Routine wait;
};
