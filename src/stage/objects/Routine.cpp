#include "Routine.h"

#include "Guarded.h"
#include "Object.h"
#include "Time.h"

#include <algorithm>
#include <vector>

namespace stage
{

struct RunningRoutine : CallChain
{
    RunningRoutine(Routine routine_, Object& owner_) : routine(std::move(routine_)), owner(&owner_) {}

    Routine routine;
    Object* owner;
    Routine::Wait wait;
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

void Routine::Wait::await_suspend(Coroutine waiting) const noexcept
{
    static_cast<RunningRoutine*>(waiting.promise().chain)->wait = *this;
}

void RoutineRun::Stop()
{
    const auto run = state.lock();
    if (!run)
        return;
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
    auto run = std::make_shared<RunningRoutine>(std::move(routine), owner);
    run->innermost = run->routine.coroutine;
    run->routine.coroutine.promise().chain = run.get();
    result.state = run;
    Running().push_back(run);
    Resume(run);
    return result;
}

void Routines::EndOf(const Object& owner)
{
    // `ended` keeps the routines alive until all are off the list: destroying one may end others.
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
    run->innermost.resume();
    if (run->stopped)
        return;
    const Routine::Coroutine outermost = run->routine.coroutine;
    if (!outermost.done())
    {
        run->due = run->wait.kind == Routine::Wait::GameTime ? Time::Now() + run->wait.seconds : 0;
        run->waitingSince = Time::Frames();
        return;
    }
    if (outermost.promise().error)
        Guarded("a routine", run->owner->name, [&] { std::rethrow_exception(outermost.promise().error); });
    Forget(run.get());
}

void Routines::AfterFixedStep()
{
    const auto running = Running();
    for (const auto& run : running)
        if (!run->stopped && run->wait.kind == Routine::Wait::NextFixedStep)
            Resume(run);
}

void Routines::AfterFrame()
{
    const auto running = Running();
    for (const auto& run : running)
    {
        const Routine::Wait::Kind kind = run->wait.kind;
        const bool due = run->due <= Time::Now() && run->waitingSince < Time::Frames();
        if (!run->stopped && kind != Routine::Wait::NextFixedStep && due)
            Resume(run);
    }
}

void Routines::Clear()
{
    const auto running = std::move(Running());
    Running().clear();
    for (const auto& run : running)
        run->stopped = true;
}

} // namespace stage
