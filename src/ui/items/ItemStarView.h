#pragma once

#include "Drawn.h"

struct ItemData;

// A row of stars in the middle of its box, as high as the box.
class ItemStarView : public stage::Drawn
{
public:
    // 0 hides them; other counts are limited to the stars in the picture.
    void ShowStar(int starCount);
    // The level of equipment and soul stones; other kinds have none.
    void ShowStar(const ItemData& item);
    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    int stars = 0;
};
