#include "foundation/effects/AnimationCallback.h"

#include "Figure.h"
#include "Object.h"
#include "config/SystemConfig.h"

using stage::Figure;

void AnimationCallback::OnMade()
{
    Figure* figure = Owner().Find<Figure>();
    if (!figure)
        return;
    figure->speed *= static_cast<float>(SystemConfig::BattleAccelerate());
    figure->listener = [this](const Figure::Notice& notice)
    {
        if (notice.moment == Figure::Moment::Started)
            AnimationStart();
        else if (notice.moment == Figure::Moment::Completed)
            AnimationEnd();
        else if (notice.moment == Figure::Moment::Event && notice.event == "effect")
            AnimationEffect(notice.value);
    };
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
