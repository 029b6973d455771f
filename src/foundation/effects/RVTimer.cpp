#include "foundation/effects/RVTimer.h"

#include "Scenes.h"
#include "config/SystemConfig.h"

using namespace stage;

namespace
{

Object& Host(Handle<Object>& host, const char* name, Object& parent)
{
    if (!host)
    {
        host = parent.AddChild(name);
        host->Add<RVTimer>();
    }
    return *host;
}

} // namespace

Object& RVCommonObject::CommonObject()
{
    static Handle<Object> host;
    return Host(host, "RVTimerObject", Scenes::Root());
}

Object& RVCommonObject::DontDestroyObject()
{
    static Handle<Object> host;
    return Host(host, "DontDestroyTimerObject", Scenes::Lasting());
}

void RVTimer::StartDelay(float delay, Callback callback)
{
    StartTimer(0, 1, delay, false, std::move(callback));
}

void RVTimer::StartTimer(float interval, int repeatCount, Callback callback)
{
    StartTimer(interval, repeatCount, 0, false, std::move(callback));
}

void RVTimer::StartTimer(float interval, int repeatCount, float delay, Callback callback)
{
    StartTimer(interval, repeatCount, delay, false, std::move(callback));
}

void RVTimer::StartTimer(float interval, int repeatCount, float delay, bool accelerateEnable,
                         Callback callback)
{
    RVCommonObject::CommonObject().Get<RVTimer>().StartTimerWith(interval, repeatCount, delay,
                                                                 accelerateEnable, std::move(callback));
}

void RVTimer::StartBattleTimer(float interval, int repeatCount, float delay, Callback callback)
{
    StartTimer(interval, repeatCount, delay, true, std::move(callback));
}

void RVTimer::StartBattleTimer(float interval, int repeatCount, Callback callback)
{
    StartTimer(interval, repeatCount, 0, true, std::move(callback));
}

void RVTimer::StartBattleTimer(float interval, float delay, Callback callback)
{
    StartTimer(interval, 0, delay, true, std::move(callback));
}

void RVTimer::StartBattleDelay(float delay, Callback callback)
{
    StartTimer(0, 1, delay, true, std::move(callback));
}

void RVTimer::StartDontDestroyTimer(float interval, int repeatCount, Callback callback)
{
    StartDontDestroyTimer(interval, repeatCount, 0, std::move(callback));
}

void RVTimer::StartDontDestroyTimer(float interval, int repeatCount, float delay, Callback callback)
{
    RVCommonObject::DontDestroyObject().Get<RVTimer>().StartTimerWith(interval, repeatCount, delay, false,
                                                                      std::move(callback));
}

void RVTimer::StartTimerWith(float interval, int repeatCount, float delay, bool accelerateEnable,
                             Callback callback)
{
    auto data =
        std::make_shared<RVTimerData>(interval, repeatCount, delay, accelerateEnable, std::move(callback));
    timerDataList.push_back(data);
    Owner().Run(DoSomething(data));
}

Routine RVTimer::DoSomething(std::shared_ptr<RVTimerData> data)
{
    const auto scaled = [data](float seconds)
    {
        return data->accelerateEnable ? seconds / static_cast<float>(SystemConfig::BattleAccelerate())
                                      : seconds;
    };
    if (data->delay > 0)
        co_await Seconds(scaled(data->delay));
    else
        co_await NextFixedStep();
    for (;;)
    {
        ++data->currentCount;
        Run(data->callback, *data);
        if (data->currentCount >= data->repeatCount && data->repeatCount >= 1)
            break;
        co_await Seconds(scaled(data->interval));
    }
    std::erase(timerDataList, data);
}
