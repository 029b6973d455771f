#include "world/screens/Joystick.h"

#include "Box.h"
#include "Input.h"
#include "Pointer.h"
#include "Templates.h"

using namespace stage;

float Joystick::Reach() const
{
    return Owner().Get<Box>().Size().x / 3;
}

Vec2 Joystick::Axes() const
{
    if (!Pointer::Holds(*this) && !Pointer::Drags(*this))
        return {};
    const Box& ring = Owner().Get<Box>();
    const Vec2 pushed = ring.ToLocal(Input::Pointer()) - ring.Local().Centre();
    return pushed * (1 / std::max(Reach(), pushed.Length()));
}

void Joystick::OnFrame()
{
    BindObject(Owner(), "钮").position = Owner().Get<Box>().Local().Centre() + Axes() * Reach();
}
