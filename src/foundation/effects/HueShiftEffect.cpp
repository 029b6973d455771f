#include "foundation/effects/HueShiftEffect.h"

#include "Camera.h"
#include "Object.h"
#include "Sprite.h"

void HueShiftEffect::OnFrame()
{
    const stage::HueShift shift{hue, saturation, value, grayAmount, invertColor};
    if (auto* sprite = Owner().Find<stage::Sprite>())
        sprite->shift = shift;
    if (auto* camera = Owner().Find<stage::Camera>())
        camera->shift = shift;
}
