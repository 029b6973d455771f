#pragma once

#include "CallChain.h"

#include <memory>
#include <utility>

namespace stage
{

class Object;

// Work that waits, as a coroutine:
//
//     Routine Blink(Handle<Object> lamp)
//     {
//         lamp->SetActive(false);
//         co_await Seconds(0.5f);
//         lamp->SetActive(true);
//     }
//
// Nothing of it runs until Object::Run takes it, or another routine calls it: `co_await Blink(lamp)`.
// Take parameters by value, and don't make a coroutine of a capturing lambda: references and captures may
// dangle after the first wait.
class [[nodiscard]] Routine
{
public:
    struct promise_type : CallChain::Promise
    {
        Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
        void return_void() {}
    };
    using Coroutine = std::coroutine_handle<promise_type>;

    struct Wait
    {
        enum Kind
        {
            NextFrame,
            NextFixedStep,
            GameTime
        } kind = NextFrame;
        float seconds = 0;

        bool await_ready() const noexcept { return false; }
        void await_suspend(Coroutine waiting) const noexcept;
        void await_resume() const noexcept {}
    };

    Routine(Routine&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~Routine()
    {
        if (coroutine)
            coroutine.destroy();
    }
    CallChain::Call<promise_type> operator co_await() const& noexcept { return {coroutine}; }

private:
    friend class Routines;
    explicit Routine(Coroutine made) : coroutine(made) {}
    Coroutine coroutine;
};

// At least so many seconds of game time. 0 waits for the next frame.
inline Routine::Wait Seconds(float seconds)
{
    return {Routine::Wait::GameTime, seconds};
}
inline Routine::Wait NextFrame()
{
    return {Routine::Wait::NextFrame, 0};
}
// Until after the next fixed step.
inline Routine::Wait NextFixedStep()
{
    return {Routine::Wait::NextFixedStep, 0};
}

// Tells whether a routine still runs, and can stop it. The routine goes on when this is destroyed.
class RoutineRun
{
public:
    bool Running() const { return !state.expired(); }
    void Stop();

private:
    friend class Routines;
    std::weak_ptr<struct RunningRoutine> state;
};

// The routines that run now. The stage resumes them; objects end their own.
class Routines
{
public:
    static RoutineRun Start(Routine routine, Object& owner);
    static void EndOf(const Object& owner);
    static void AfterFixedStep();
    static void AfterFrame();
    static void Clear();

private:
    friend class RoutineRun;
    static void Resume(const std::shared_ptr<RunningRoutine>& run);
};

} // namespace stage
