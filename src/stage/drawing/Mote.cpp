#include "Mote.h"

#include "Time.h"
#include "TintingPainter.h"

namespace stage
{

void Mote::Draw(Painter& painter, const Affine& place)
{
    // In step with the figures that stand still, so that most frames are like the one before.
    const double now = std::floor(Time::Now() * 15) / 15;
    const auto share = static_cast<float>(std::fmod(now / double{seconds} + double{phase}, 1));
    if (share > blink)
        return;
    const float sine = std::sin(2 * pi * share), cosine = std::cos(2 * pi * share);
    TintingPainter fading(painter, {1, 1, 1, drift == Vec2{} ? 1 : std::min(1.f, 2 * std::sin(pi * share))});
    Sprite::Draw(fading, place * Affine::Move(drift * share + Vec2{orbit.x * cosine, orbit.y * sine}) *
                             Affine::Scale(1 + swell.x * sine, 1 + swell.y * sine));
}

} // namespace stage
