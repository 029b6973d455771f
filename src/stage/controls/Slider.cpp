#include "Slider.h"

#include "Box.h"
#include "Input.h"

#include <algorithm>
#include <cmath>

namespace stage
{

void Slider::Set(float to)
{
    to = std::clamp(whole ? std::nearbyint(to) : to, least, std::max(least, most));
    if (value == to)
        return;
    value = to;
    changed.Tell(Owner().name, value);
}

void Slider::SetRange(float from, float to)
{
    least = from;
    most = to;
    Set(value);
}

// The knob is as wide as the box is high, and its middle shows the value.
void Slider::FollowPointer()
{
    const Box& box = Owner().Get<Box>();
    const Rect rect = box.Local();
    const float way = rect.width - rect.height;
    if (!Interactable() || way <= 0)
        return;
    const float share = (box.ToLocal(Input::Pointer()).x - rect.x - rect.height / 2) / way;
    Set(least + std::clamp(share, 0.f, 1.f) * (most - least));
}

bool Slider::OnPress(int button)
{
    if (button == 0)
        FollowPointer();
    return button == 0;
}

void Slider::Draw(Painter& painter, const Affine& place)
{
    const Rect box = Owner().Get<Box>().Local();
    const float share = most > least ? (value - least) / (most - least) : 0;
    const float knobAt = share * (box.width - box.height);
    const Rect bar{box.x, box.y + box.height / 4, box.width, box.height / 2};
    const Mood mood = CurrentMood(), calm = Interactable() ? Mood::Calm : mood;
    face.Draw(painter, place, bar, calm);
    if (share > 0)
        filling.Draw(painter, place, {bar.x, bar.y, knobAt + box.height / 2, bar.height}, calm);
    knob.Draw(painter, place, {box.x + knobAt, box.y, box.height, box.height}, mood);
}

} // namespace stage
