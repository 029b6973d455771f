#include "foundation/effects/HueShiftEffect.h"

#include "Camera.h"
#include "Object.h"
#include "Sprite.h"

void HueShiftEffect::OnFrame()
{
    const stage::HueShift hueShift{hue, saturation, value, grayAmount, invertColor};
    if (auto* sprite = Owner().Find<stage::Sprite>())
        sprite->hueShift = hueShift;
    if (auto* camera = Owner().Find<stage::Camera>())
        camera->hueShift = hueShift;
}
