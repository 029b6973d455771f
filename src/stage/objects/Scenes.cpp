#include "Scenes.h"

#include "Guarded.h"
#include "Log.h"

#include <chrono>
#include <deque>
#include <future>
#include <map>
#include <utility>

namespace stage
{

namespace
{

struct Load
{
    int index;
    std::shared_ptr<SceneLoading> progress;
    std::future<void> prepared;
};

struct State
{
    std::map<int, SceneDescription> descriptions;
    std::deque<Load> loads;
    std::unique_ptr<Object> scene = std::make_unique<Object>("scene");
    Object lasting{"lasting"};
    int current = -1;
};

std::unique_ptr<State>& Holder()
{
    static std::unique_ptr<State> state;
    return state;
}

State& TheState()
{
    if (!Holder())
        Holder() = std::make_unique<State>();
    return *Holder();
}

} // namespace

SceneDescription Scenes::Describe(int index, SceneDescription description)
{
    return std::exchange(TheState().descriptions[index], std::move(description));
}

void Scenes::Load(int index)
{
    TheState().loads.push_back({index, std::make_shared<SceneLoading>(), {}});
}

std::shared_ptr<const SceneLoading> Scenes::LoadInBackground(int index)
{
    State& state = TheState();
    auto progress = std::make_shared<SceneLoading>();
    std::future<void> prepared;
    const auto found = state.descriptions.find(index);
    if (found != state.descriptions.end() && found->second.prepare)
        prepared = std::async(std::launch::async, [name = found->second.name, prepare = found->second.prepare]
                              { Guarded("preparing", name, prepare); });
    state.loads.push_back({index, progress, std::move(prepared)});
    return progress;
}

int Scenes::Current()
{
    return TheState().current;
}

Object& Scenes::Root()
{
    return *TheState().scene;
}

Object& Scenes::Lasting()
{
    return TheState().lasting;
}

bool Scenes::IsTop(const Object& object)
{
    const State* state = Holder().get();
    return state && (&object == state->scene.get() || &object == &state->lasting);
}

bool Scenes::Settled()
{
    return TheState().loads.empty();
}

void Scenes::BetweenFrames()
{
    State& state = TheState();
    if (state.loads.empty())
        return;
    if (const auto& prepared = state.loads.front().prepared;
        prepared.valid() && prepared.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return;
    const auto load = std::move(state.loads.front());
    state.loads.pop_front();
    const auto found = state.descriptions.find(load.index);
    if (found == state.descriptions.end())
    {
        Log::Error("there is no scene ", load.index);
        load.progress->done = true;
        return;
    }
    // OnHidden and OnDestroyed of the old scene may still ask for Root(), so it stays in place until they
    // are through.
    state.scene->SetActive(false);
    state.scene->DestroyChildren();
    state.scene = std::make_unique<Object>(found->second.name);
    state.current = load.index;
    Log::Debug("scene: ", found->second.name);
    Guarded("building", found->second.name, [&] { found->second.build(*state.scene); });
    load.progress->done = true;
}

void Scenes::Close()
{
    if (!Holder())
        return;
    State& state = TheState();
    state.scene->SetActive(false);
    state.scene->DestroyChildren();
    state.lasting.SetActive(false);
    state.lasting.DestroyChildren();
    Routines::Clear();
    Holder().reset();
}

} // namespace stage
