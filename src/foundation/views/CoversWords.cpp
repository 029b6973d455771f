#include "foundation/views/CoversWords.h"

#include "Canvas.h"
#include "Label.h"

#include <algorithm>

using namespace stage;

static Rect PlaceOf(Object& control)
{
    const Box& box = control.Get<Box>();
    const Vec2 centre = box.SceneCentre(), size = box.Size();
    return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

bool CoversWords(Object& notice, Object& view)
{
    const Rect place = PlaceOf(notice);
    bool found = false;
    view.ForEach(
        [&](Object& object)
        {
            const auto* label = object.Find<Label>();
            found |= label && label->Showing() && !label->Text().empty() &&
                     !PlaceOf(object).Overlap(place).Empty();
        });
    return found;
}

bool CoversWordsOfAScreen(Object& notice)
{
    return std::ranges::any_of(Canvas::All(), [&](const Canvas* canvas)
                               { return canvas->modal && CoversWords(notice, canvas->Owner()); });
}
