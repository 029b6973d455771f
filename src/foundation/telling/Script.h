#pragma once

#include "CallChain.h"
#include "foundation/Action.h"

#include <memory>
#include <optional>
#include <utility>

// A story told as a coroutine: it says a line, waits for the player, goes on.
//
//     Script Greet()
//     {
//         Say(凛月, "少侠留步！");
//         if (co_await Choose("停下", "走开") == 0)
//             co_await Say(凛月, "好，好，坐下说话。");
//     }
//
// A script that waits is owned by what will resume it: the line on screen, the battle, the scene to come.
// When that is destroyed (another save is loaded, the title returns), the script ends there, and the rest of
// it never runs. Take parameters by value, make no script of a capturing lambda, and hold no pointer into a
// scene across a wait.
class [[nodiscard]] Script
{
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    // A running script and all it has called.
    class Frame : public stage::CallChain, public std::enable_shared_from_this<Frame>
    {
    public:
        explicit Frame(Coroutine outermost_);
        Frame(const Frame&) = delete;
        ~Frame();
        void Resume();
        // Until it is resumed it doesn't count as running.
        void Park();

    private:
        Coroutine outermost;
        bool parked = false;
    };

    // The common base of the promises of Script and ScriptOf.
    struct Promise : stage::CallChain::Promise
    {
        std::shared_ptr<Frame> Owner() const { return static_cast<Frame*>(chain)->shared_from_this(); }
    };
    struct promise_type : Promise
    {
        Script get_return_object() { return Script(Coroutine::from_promise(*this)); }
        void return_void() {}
    };

    Script(Script&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    Script& operator=(Script&&) = delete;
    ~Script();

    // Runs the script up to its first wait.
    void Start() &&;
    // Lets another script run this one as a part of itself.
    stage::CallChain::Call<promise_type, Promise> operator co_await() const& noexcept { return {coroutine}; }

    // Whether any script runs, or waits for anything but the start of a scene: then the player can't leave
    // the place, save, travel or open a menu. A script that waits for a scene to start doesn't count, since
    // that may take long.
    static bool Running();
    // Whether any script hasn't ended yet, including those that wait for a scene to start.
    static bool Unfinished();
    // Called when a script starts or resumes while none is running. It keeps the state of the game, unless it
    // has already done so for this story. That state is saved if the player leaves the run before the story
    // is over. Defined beside the saves, in state/saves/SaveManager.cpp.
    static void BeforeTelling();

private:
    explicit Script(Coroutine made) : coroutine(made) {}
    Coroutine coroutine;
};

// A part of a script that returns a value with co_return. Only another script can run it:
//
//     ScriptOf<bool> Agrees()
//     {
//         co_return co_await Choose("好", "不好") == 0;
//     }
template <class T>
class [[nodiscard]] ScriptOf
{
public:
    struct promise_type : Script::Promise
    {
        ScriptOf get_return_object() { return ScriptOf(Coroutine::from_promise(*this)); }
        void return_value(T value) { answer = std::move(value); }

        std::optional<T> answer;
    };
    using Coroutine = std::coroutine_handle<promise_type>;

    struct Call : stage::CallChain::Call<promise_type, Script::Promise>
    {
        T await_resume() const
        {
            stage::CallChain::Call<promise_type, Script::Promise>::await_resume();
            return std::move(this->called.promise().answer).value();
        }
    };

    ScriptOf(ScriptOf&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    ScriptOf& operator=(ScriptOf&&) = delete;
    ~ScriptOf()
    {
        if (coroutine)
            coroutine.destroy();
    }
    Call operator co_await() const& noexcept { return {{coroutine}}; }

private:
    explicit ScriptOf(Coroutine made) : coroutine(made) {}
    Coroutine coroutine;
};

// An answer that is still to come, for which a script waits with co_await. The answerer calls what Answer()
// gives, once.
template <class T>
class [[nodiscard]] Reply
{
    struct State
    {
        std::optional<T> value;
        Action<T> resume;
        bool parks = false;
    };

public:
    Reply() : state(std::make_shared<State>()) {}
    // A reply that may come only after the player has gone elsewhere and come back: the script that waits
    // for it is parked.
    static Reply Distant()
    {
        Reply reply;
        reply.state->parks = true;
        return reply;
    }
    // A reply that is already there, so that no script has to wait.
    static Reply Given(T value)
    {
        const Reply reply;
        reply.Answer()(std::move(value));
        return reply;
    }

    Action<T> Answer() const
    {
        return [state = state](T value)
        {
            if (state->value)
                return;
            state->value = value;
            // Taken out first, since the script may destroy the last owner of `state` while it runs.
            const auto resume = std::exchange(state->resume, nullptr);
            Run(resume, std::move(value));
        };
    }

    bool await_ready() const noexcept { return state->value.has_value(); }
    template <std::derived_from<Script::Promise> Kind>
    void await_suspend(std::coroutine_handle<Kind> script)
    {
        // From here on only the function that Answer() returned owns the state, and with it the script: if
        // that function is destroyed, the script ends.
        const auto asked = std::exchange(state, nullptr);
        if (asked->parks)
            script.promise().Owner()->Park();
        asked->resume = [this, frame = script.promise().Owner()](T value)
        {
            received = std::move(value);
            frame->Resume();
        };
    }
    T await_resume() { return received ? std::move(*received) : std::move(*state->value); }

private:
    std::shared_ptr<State> state;
    std::optional<T> received;
};

// The reply to something that goes on by itself, such as a queued line or a sound. Unlike other replies it
// may be ignored: the script then goes on meanwhile.
class IgnorableReply : public Reply<bool>
{
public:
    IgnorableReply(Reply<bool> reply) : Reply(std::move(reply)) {}
};
