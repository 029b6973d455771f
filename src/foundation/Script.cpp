#include "foundation/Script.h"

#include "Guarded.h"

namespace
{

int running = 0;

} // namespace

Script::Frame::Frame(Coroutine outermost_) : outermost(outermost_), innermost(outermost_)
{
    outermost.promise().frame = this;
    ++running;
}

Script::Frame::~Frame()
{
    outermost.destroy();
    --running;
}

void Script::Frame::Resume()
{
    // Whatever owned it may let go meanwhile.
    const auto self = shared_from_this();
    innermost.resume();
    if (outermost.done() && outermost.promise().error)
        stage::Guarded("a script", "story", [&] { std::rethrow_exception(outermost.promise().error); });
}

Script::~Script()
{
    if (coroutine)
        coroutine.destroy();
}

void Script::Start() &&
{
    std::make_shared<Frame>(std::exchange(coroutine, nullptr))->Resume();
}

bool Script::Running()
{
    return running > 0;
}

std::coroutine_handle<> Script::Inner::await_suspend(Coroutine caller) const noexcept
{
    promise_type& promise = script.promise();
    promise.caller = caller;
    promise.frame = caller.promise().frame;
    promise.frame->innermost = script;
    return script;
}

void Script::Inner::await_resume() const
{
    if (script.promise().error)
        std::rethrow_exception(script.promise().error);
}

std::coroutine_handle<> Script::promise_type::Final::await_suspend(Coroutine done) noexcept
{
    const promise_type& promise = done.promise();
    if (!promise.caller)
        return std::noop_coroutine();
    promise.frame->innermost = promise.caller;
    return promise.caller;
}
