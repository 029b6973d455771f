#include "foundation/effects/Growing.h"

#include "Object.h"
#include "Routine.h"
#include "Time.h"

using namespace stage;

static Routine Grow(Object& thing, float from, float wait)
{
    constexpr float seconds = 0.16f;
    thing.scale = {from, from};
    co_await Seconds(wait);
    for (float age = 0; age < seconds; age += Time::FrameSeconds())
    {
        const float left = 1 - age / seconds, size = 1 + (from - 1) * left * left;
        thing.scale = {size, size};
        co_await NextFrame();
    }
    thing.scale = {1, 1};
}

void GrowIn(Object& thing, float from, float wait)
{
    thing.Run(Grow(thing, from, wait));
}

void GrowInTurn(const Object& row, float from)
{
    constexpr float between = 0.05f;
    float wait = 0;
    for (const auto& thing : row.Children())
        if (thing->Showing())
            GrowIn(*thing, from, wait += between);
}
