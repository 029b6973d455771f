#pragma once

#include "Drawn.h"
#include "Picture.h"

#include <string>

// By their rows in the picture "UIResource/DamageFont".
enum class DamageFontType
{
    Damage,
    RecoverHp,
    Critical,
    RecoverMp,
    Miss // a sign of its own, without digits
};

// A number over a place of the field. It swells, shrinks and floats away within a second, whatever the
// battle's speed, and its object goes with it. That lies on a canvas, so that nothing covers it. Where
// numbers still rise it waits a moment and begins above them.
class DamageText : public stage::Drawn
{
public:
    DamageText(stage::Vec2 place, int value, DamageFontType type_);

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    void OnMade() override;
    void OnFrame() override;
    float Swell() const;

    const stage::PicturePtr font = stage::Pictures::Load("UIResource/DamageFont");
    stage::Vec2 from;
    const std::string digits;
    const DamageFontType type;
    float age = 0;
};
