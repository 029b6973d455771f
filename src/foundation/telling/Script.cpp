#include "foundation/telling/Script.h"

#include "Guarded.h"

namespace
{

int running = 0, unfinished = 0;

void CountOneMore()
{
    if (running == 0)
        Script::BeforeTelling();
    ++running;
}

} // namespace

Script::Frame::Frame(Coroutine outermost_) : outermost(outermost_)
{
    innermost = outermost;
    outermost.promise().chain = this;
    ++unfinished;
    CountOneMore();
}

Script::Frame::~Frame()
{
    outermost.destroy();
    --unfinished;
    if (!parked)
        --running;
}

void Script::Frame::Park()
{
    if (!std::exchange(parked, true))
        --running;
}

void Script::Frame::Resume()
{
    // What owned the frame may be destroyed while the script runs.
    const auto self = shared_from_this();
    if (std::exchange(parked, false))
        CountOneMore();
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

bool Script::Unfinished()
{
    return unfinished > 0;
}
