#pragma once

#include "Drawn.h"
#include "Picture.h"

#include <cmath>
#include <string>
#include <vector>

// A dungeon's painting behind its battles. It hangs from the upper edge of the view, since its upper part
// shows which place it is, and the ground hides its foot; sideways it moves with the ground. The field is
// twice as wide as the painting. So the painting's outer quarters are repeated beside it, first mirrored and
// then as they are, and what hangs in its middle shows only once. The object lies in the middle of the upper
// edge, and counts in the painting's pixels.
class DungeonBackdrop : public stage::Drawn
{
public:
    DungeonBackdrop(const std::string& name_, stage::PicturePtr painting_, stage::Color light_);
    // As large as a battle shows it.
    static stage::PicturePtr PaintingOf(const std::string& dungeon);

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    struct Strip
    {
        float left;
        float from, to; // in the painting; it is mirrored if `to` lies before `from`

        float Width() const { return std::abs(to - from); }
    };

    void OnMade() override;
    void OnLateFrame() override;

    const std::string name;
    stage::PicturePtr painting;
    const stage::Color light;
    float top = 0; // what lies higher in the painting is left out
    std::vector<Strip> strips;
};
