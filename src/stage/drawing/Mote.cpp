#include "Mote.h"

#include "Time.h"
#include "TintingPainter.h"

namespace stage
{

namespace
{

// An irregular but smooth wave between -1 and 1.
float Flicker(double time)
{
    return static_cast<float>(std::sin(time * 2.3) * 0.5 + std::sin(time * 5.1 + 1) * 0.3 +
                              std::sin(time * 11.7) * 0.2);
}

// In whole pixels of the window, so that what moves slowly rests in most frames.
Vec2 Stepwise(Vec2 way, const Affine& place)
{
    const float pixels = std::sqrt(std::abs(place.Determinant()));
    return pixels > 0 ? Vec2{std::round(way.x * pixels), std::round(way.y * pixels)} * (1 / pixels) : way;
}

} // namespace

void Mote::Draw(Painter& painter, const Affine& place)
{
    // Moves 15 times a second, at the same moments as idle figures (Figure::PoseTime), so that most frames
    // are like the one before.
    const double now = std::floor(Time::Now() * 15) / 15;
    const auto share = static_cast<float>(std::fmod(now / double{seconds} + double{phase}, 1));
    if (share > blink)
        return;
    const float sine = std::sin(2 * pi * share), cosine = std::cos(2 * pi * share);
    const float fading = drift == Vec2{} ? 1 : std::min(1.f, 2 * std::sin(pi * share));
    const float burning = flicker == 0 ? 1 : 1 + flicker * Flicker(now + double{phase} * 100);
    TintingPainter light(painter, {1, 1, 1, fading * burning});
    const Vec2 way = drift * share + Vec2{orbit.x * cosine, orbit.y * sine};
    Sprite::Draw(light, place * Affine::Move(Stepwise(way, place)) *
                            Affine::Turn(sway * sine + spin * share) *
                            Affine::Scale(1 + swell.x * sine, 1 + swell.y * sine));
}

} // namespace stage
