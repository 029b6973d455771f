#pragma once

#include "Component.h"
#include "Object.h"
#include "foundation/Action.h"

#include <memory>
#include <vector>

// One running timer. Its callback may read and change it: a repeating timer ends when
// its callback sets `repeatCount` to a value from 1 to `currentCount`.
struct RVTimerData
{
    float delay;
    float interval;
    int repeatCount; // below 1: without end
    int currentCount = 0;
    bool accelerateEnable; // waits are divided by the battle speed
    Action<RVTimerData&> callback;

    RVTimerData(float interval_, int repeatCount_, float delay_, bool accelerateEnable_,
                Action<RVTimerData&> callback_)
        : delay(delay_), interval(interval_), repeatCount(repeatCount_), accelerateEnable(accelerateEnable_),
          callback(std::move(callback_))
    {
    }
};

// Delayed and repeating callbacks in game time. Those of the scene end with it. The first
// call comes after the delay, or after the next fixed step when there is none.
class RVTimer : public stage::Component
{
public:
    using Callback = Action<RVTimerData&>;

    static void StartDelay(float delay, Callback callback);
    static void StartTimer(float interval, int repeatCount, Callback callback);
    static void StartTimer(float interval, int repeatCount, float delay, Callback callback);
    static void StartTimer(float interval, int repeatCount, float delay, bool accelerateEnable,
                           Callback callback);
    static void StartBattleTimer(float interval, int repeatCount, float delay, Callback callback);
    static void StartBattleTimer(float interval, int repeatCount, Callback callback);
    // Without end.
    static void StartBattleTimer(float interval, float delay, Callback callback);
    static void StartBattleDelay(float delay, Callback callback);
    // Across scene loads.
    static void StartDontDestroyTimer(float interval, int repeatCount, Callback callback);
    static void StartDontDestroyTimer(float interval, int repeatCount, float delay, Callback callback);

    void StartTimerWith(float interval, int repeatCount, float delay, bool accelerateEnable,
                        Callback callback);

    std::vector<std::shared_ptr<RVTimerData>> timerDataList;

private:
    stage::Routine DoSomething(std::shared_ptr<RVTimerData> data);
};

// The objects that host what runs without a view of its own.
class RVCommonObject
{
public:
    // Destroyed with the current scene, then made anew.
    static stage::Object& CommonObject();
    static stage::Object& DontDestroyObject();
};
