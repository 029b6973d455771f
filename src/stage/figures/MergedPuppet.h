#pragma once

#include "Picture.h"
#include "Rig.h"

namespace stage
{

class Look;
class Painter;

// A puppet as a single picture, so that it fades in one piece: limb by limb, its legs would shine through the
// skirt. The picture is kept until pose or size change.
class MergedPuppet
{
public:
    void Draw(Painter& painter, const Look& look, const Affine& place, const Pose& pose, Color tint);

private:
    bool Shows(const Look& look, const Affine& place, const Pose& pose) const;

    PicturePtr picture;
    Vec2 corner; // its upper left, from the puppet's foot, in pixels
    const Look* of = nullptr;
    Affine size;
    Pose posed;
};

} // namespace stage
