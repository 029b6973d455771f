#include "world/events/EventSprite.h"

#include "Scenes.h"

Reply<bool> EventSprite::Open(stage::Handle<EventSprite> sprite)
{
    const Reply<bool> open;
    if (sprite)
        sprite->PlayOpen([answer = open.Answer()] { answer(true); });
    else
        open.Answer()(true);
    return open;
}

void EventSprite::Vanish(stage::Handle<EventSprite> sprite, Action<> gone)
{
    if (!sprite)
        return Run(gone);
    sprite->PlayVanish(
        [gone = std::move(gone)]
        {
            if (stage::Scenes::Settled())
                Run(gone);
        });
}
