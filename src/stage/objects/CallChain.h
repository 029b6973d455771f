#pragma once

#include <concepts>
#include <coroutine>
#include <exception>

namespace stage
{

// Lets a coroutine call others of its kind: `co_await Blink(lamp)`. Whoever owns the outermost one always
// resumes `innermost`; when that has ended, its caller becomes the innermost again. An exception comes out
// at the caller's co_await.
struct CallChain
{
    std::coroutine_handle<> innermost;

    // The base of the coroutines' promises.
    struct Promise
    {
        CallChain* chain = nullptr;
        std::coroutine_handle<> caller;
        std::exception_ptr error;

        struct Return
        {
            bool await_ready() noexcept { return false; }
            template <class Kind>
            std::coroutine_handle<> await_suspend(std::coroutine_handle<Kind> done) noexcept
            {
                const Promise& promise = done.promise();
                return promise.caller ? promise.chain->innermost = promise.caller : std::noop_coroutine();
            }
            void await_resume() noexcept {}
        };
        std::suspend_always initial_suspend() noexcept { return {}; }
        Return final_suspend() noexcept { return {}; }
        void unhandled_exception() { error = std::current_exception(); }
    };

    // Only a coroutine of the same family can make the call.
    template <class Kind, class Family = Kind>
    struct Call
    {
        std::coroutine_handle<Kind> called;

        bool await_ready() const noexcept { return !called || called.done(); }
        template <std::derived_from<Family> Caller>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Caller> caller) const noexcept
        {
            Promise& promise = called.promise();
            promise.caller = caller;
            promise.chain = caller.promise().chain;
            return promise.chain->innermost = called;
        }
        void await_resume() const
        {
            if (called && called.promise().error)
                std::rethrow_exception(called.promise().error);
        }
    };
};

} // namespace stage
