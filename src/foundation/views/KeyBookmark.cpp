#include "foundation/views/KeyBookmark.h"

#include "Input.h"

#include <utility>

void KeyBookmark::Mark()
{
    control = stage::Control::UnderKeys();
    pointer = stage::Input::Pointer();
}

void KeyBookmark::Return()
{
    const stage::Handle<stage::Control> marked = std::exchange(control, nullptr);
    if (marked && marked->Showing() && stage::Input::PointerRestsAt(pointer))
        stage::Control::PutKeysOn(marked.Get());
}

void KeyBookmark::FallBackTo(const KeyBookmark& earlier)
{
    if (!control || !control->Showing())
        *this = earlier;
}
