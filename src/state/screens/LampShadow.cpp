#include "state/screens/LampShadow.h"

#include "Figure.h"
#include "Object.h"
#include "TintingPainter.h"

using stage::Affine;

LampShadow::LampShadow(stage::Figure& figure_) : figure(figure_) {}

void LampShadow::Draw(stage::Painter& painter, const Affine& place)
{
    if (!figure)
        return;
    constexpr float growth = 1.05f, distance = 0.06f;
    const stage::Object& puppet = figure->Owner();
    const stage::Vec2 away = stage::Vec2(puppet.position) - lamp;
    stage::TintingPainter dark(painter, {0.12f, 0.07f, 0.03f, strength});
    figure->Draw(dark,
                 place * Affine::Move(away * distance) * puppet.LocalPlace() * Affine::Scale(growth, growth));
}
