#pragma once

#include "Drawn.h"
#include "Picture.h"
#include "TextBlock.h"

// A name over an event of the world map: one line on a dark plaque, whose lower edge lies on its object.
class EventTitle : public stage::Drawn
{
public:
    static constexpr float height = 0.5f; // tiles

    // An empty one shows nothing.
    void SetText(std::string title);
    // Of its plaque, in tiles; 0 without a title.
    float Width();
    void Draw(stage::Painter& painter, const stage::Affine& place) override;

    stage::Color tint;

private:
    void OnMade() override;

    stage::TextBlock text;
    stage::PicturePtr plaque;
};
