/*
 * Runs coroutines on behalf of objects. Start runs a routine at once up to its first wait;
 * AfterFixedStep and AfterFrame then resume it whenever its wait is over, until it finishes or
 * Stop, EndOf or Clear ends it. When routines await each other, the outermost promise holds the
 * current wait and the innermost coroutine for the whole chain.
 */
#include "Routine.h"

#include "Guarded.h"
#include "Object.h"
#include "Time.h"

#include <algorithm>
#include <vector>

namespace stage
{

struct RunningRoutine
{
    Routine routine;
    // Not owned: EndOf has to run before the object is freed, since Resume may read its name.
    Object* owner;
    double due = 0;
    long long waitingSince = 0; // frame
    bool stopped = false;
};

namespace
{

std::vector<std::shared_ptr<RunningRoutine>>& Running()
{
    static std::vector<std::shared_ptr<RunningRoutine>> running;
    return running;
}

void Forget(const RunningRoutine* run)
{
    std::erase_if(Running(), [run](const auto& other) { return other.get() == run; });
}

} // namespace

Routine Routine::promise_type::get_return_object()
{
    const Coroutine self = Coroutine::from_promise(*this);
    innermost = outermost = self;
    return Routine(self);
}

void Routine::Wait::await_suspend(Coroutine waiting) const noexcept
{
    waiting.promise().outermost.promise().wait = *this;
}

std::coroutine_handle<> Routine::Inner::await_suspend(Coroutine caller) const noexcept
{
    // The links have to stand before the routine runs, for its first wait already goes through
    // outermost.
    routine.promise().outer = caller;
    routine.promise().outermost = caller.promise().outermost;
    caller.promise().outermost.promise().innermost = routine;
    return routine;
}

void Routine::Inner::await_resume() const
{
    if (routine && routine.promise().error)
        std::rethrow_exception(routine.promise().error);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Coroutine done) noexcept
{
    const Coroutine caller = done.promise().outer;
    // Without a caller the whole chain has ended, and the empty handle returns control to Resume.
    if (!caller)
        return std::noop_coroutine();
    caller.promise().outermost.promise().innermost = caller;
    return caller;
}

void RoutineRun::Stop()
{
    const auto run = state.lock();
    if (!run)
        return;
    // The loops walk copies of the list, so removal alone wouldn't keep them from resuming this
    // run.
    run->stopped = true;
    Forget(run.get());
}

RoutineRun Routines::Start(Routine routine, Object& owner)
{
    RoutineRun result;
    if (!owner.Showing())
    {
        Log::Warning("a routine of the hidden object \"", owner.name, "\" doesn't run");
        return result;
    }
    auto run = std::make_shared<RunningRoutine>(std::move(routine), &owner);
    result.state = run;
    Running().push_back(run);
    Resume(run);
    return result;
}

void Routines::EndOf(const Object& owner)
{
    // Freed only after the list is whole again: what dies may end others.
    std::vector<std::shared_ptr<RunningRoutine>> ended;
    for (const auto& run : Running())
        if (run->owner == &owner)
            ended.push_back(run);
    for (const auto& run : ended)
    {
        run->stopped = true;
        Forget(run.get());
    }
}

void Routines::Resume(const std::shared_ptr<RunningRoutine>& run)
{
    Routine::Coroutine outermost = run->routine.coroutine;
    outermost.promise().innermost.resume();
    // The routine may have stopped itself during that step and is then already off the list.
    if (run->stopped)
        return;
    if (!outermost.done())
    {
        const Routine::Wait& wait = outermost.promise().wait;
        // A wait of 0.5 at time 10 is due at 10.5. Other kinds get 0, which leaves the frame count
        // to hold them back.
        run->due = wait.kind == Routine::Wait::GameTime ? Time::Now() + wait.seconds : 0;
        run->waitingSince = Time::Frames();
        return;
    }
    if (outermost.promise().error)
        Guarded("a routine", run->owner->name, [&] { std::rethrow_exception(outermost.promise().error); });
    Forget(run.get());
}

void Routines::AfterFixedStep()
{
    // Resuming may add or remove runs, so the loop needs a copy, which also keeps each run alive.
    const auto running = Running();
    for (const auto& run : running)
        if (!run->stopped && run->routine.coroutine.promise().wait.kind == Routine::Wait::NextFixedStep)
            Resume(run);
}

void Routines::AfterFrame()
{
    const auto running = Running();
    for (const auto& run : running)
    {
        const Routine::Wait::Kind kind = run->routine.coroutine.promise().wait.kind;
        // A run that began waiting in this frame goes on in a later one at the earliest.
        const bool due = run->due <= Time::Now() && run->waitingSince < Time::Frames();
        if (!run->stopped && kind != Routine::Wait::NextFixedStep && due)
            Resume(run);
    }
}

void Routines::Clear()
{
    const auto running = std::move(Running());
    // The list is empty before the runs die with the local copy, so whatever their end sets off
    // finds none of them.
    Running().clear();
    for (const auto& run : running)
        run->stopped = true;
}

} // namespace stage
