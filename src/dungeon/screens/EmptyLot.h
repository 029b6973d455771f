#pragma once

#include "Drawn.h"
#include "Picture.h"
#include "TextBlock.h"

// Chance had put nothing on a lot: over the leader's head its emblem is turned upside down, and nothing falls
// out. It goes by itself.
class EmptyLot : public stage::Drawn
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
