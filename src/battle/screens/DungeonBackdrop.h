#pragma once

#include "Drawn.h"
#include "Picture.h"

#include <string>
#include <vector>

// A dungeon's painting behind its battles. It is too far away to grow or to move with the view: its middle
// always stands whole above the foes, where no button hides it. The object lies where that meets the ground,
// and counts in the painting's pixels.
class DungeonBackdrop : public stage::Drawn
{
public:
    DungeonBackdrop(const std::string& name_, stage::Color light_);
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
    const stage::PicturePtr painting;
    const stage::Color light;
    float top = 0;
    std::vector<Strip> strips;
    float sky = 0; // how high the view reaches above the ground
};
