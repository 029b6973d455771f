#pragma once

#include "Drawn.h"
#include "Picture.h"
#include "TextBlock.h"

// Shows that there was no event on a lot: over the leader's head the lot's emblem is turned upside down, and
// nothing falls out. Removes itself at the end.
class EmptyLotSign : public stage::Drawn
{
public:
    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    void OnMade() override;
    void OnLateFrame() override;

    stage::PicturePtr emblem;
    stage::TextBlock words;
    float seconds = 0;
};
