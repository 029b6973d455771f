#include "foundation/effects/AnimationCallback.h"

#include "Object.h"
#include "Spectacle.h"
#include "config/SystemConfig.h"

void AnimationCallback::OnMade()
{
    stage::Spectacle& spectacle = *Owner().Find<stage::Spectacle>();
    spectacle.speed *= static_cast<float>(SystemConfig::BattleAccelerate());
    spectacle.onStart = std::bind_front(&AnimationCallback::AnimationStart, this);
    spectacle.onEvent = std::bind_front(&AnimationCallback::AnimationEffect, this);
    spectacle.onEnd = std::bind_front(&AnimationCallback::AnimationEnd, this);
}

void AnimationCallback::AnimationStart()
{
    Run(startCallback);
}

void AnimationCallback::AnimationEffect(int value)
{
    Run(effectCallback, value);
}

void AnimationCallback::AnimationEnd()
{
    Run(endCallback);
    if (endRemove)
        Owner().Destroy();
}
