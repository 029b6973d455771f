#pragma once

#include "Drawn.h"
#include "Handle.h"
#include "Object.h"
#include "Picture.h"
#include "world/Daylight.h"

// The night on the land, as the dial shows it. The party's lamp keeps it off, and so do the lights of towns
// and farms.
class LandNight : public stage::Drawn
{
public:
    explicit LandNight(stage::Object& bearer_) : bearer(bearer_) {}

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    void OnFrame() override;
    void Darken(stage::Painter& painter, stage::Vec2 lamp, float pixelsPerTile);
    void LightUp(stage::Painter& painter, const stage::Affine& place, stage::Vec2 middle, float reach,
                 float brightness) const;

    stage::Handle<stage::Object> bearer; // of the party's lamp
    stage::PicturePtr lampInTheDark = stage::Pictures::Load("UIResource/行路/夜"),
                      glow = stage::Pictures::Load("UIResource/框架/灯晕");
    stage::PicturePtr pool;          // lampInTheDark, at the size at which it is drawn
    float night = Daylight::Night(); // as it is seen
};
