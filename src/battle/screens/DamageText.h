#pragma once

#include "Drawn.h"
#include "Picture.h"

#include <string>
#include <vector>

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
// battle's speed, and destroys its object, which lies on a canvas so that nobody covers it. It begins over
// the one who was hit, and pushes up older numbers there.
class DamageText : public stage::Drawn
{
public:
    DamageText(stage::Vec2 place, int value, DamageFontType type_);

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    void OnMade() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void Clear(std::vector<stage::Rect>& taken);
    float Swell() const;
    float Size() const;
    float Width() const; // before Size() scales it
    float Floated() const;
    // On the canvas.
    stage::Vec2 Centre() const;
    stage::Rect Extent() const;

    const stage::PicturePtr font = stage::Pictures::Load("UIResource/DamageFont");
    const stage::Vec2 from;
    const std::string digits;
    const DamageFontType type;
    float age = 0, lift = 0;
};
