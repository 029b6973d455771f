#pragma once

#include "Painter.h"
#include "TextBlock.h"
#include "world/Land.h"

// A town, an entrance or a landmark on the land: its picture and its plaque, if it has them. They may change
// with the story.
class Site
{
public:
    // Those of a land, which must outlive them. Landmarks come last, so they can lie over an entrance.
    static std::vector<Site> AllOf(const Land& land);

    // Both draw nothing while the story hides it. `place` carries the world to target pixels; `size` is 1 on
    // the world map and larger on the mini map.
    void Draw(stage::Painter& painter, const stage::Affine& place, float size) const;
    // Its name on an upright plaque beside it.
    void DrawPlaque(stage::Painter& painter, const stage::Affine& place, float size, float alpha = 1) const;
    // Where the plaque hangs on the land; empty while there is none.
    stage::Rect Plaque(float size) const;
    // What its picture covers on the world map; empty while it is hidden.
    stage::Rect Place() const;

    // Has its picture read in the background, so that no frame waits for it when it comes into view.
    void ReadAhead(float pixelsPerTile) const;

    GridPos pos;
    // The y that gives its depth: whoever stands further south is in front of it.
    float back = 0;
    // All people stand before it, and the night lies over it.
    bool flat = false;

private:
    bool IsHidden() const;
    stage::Vec2 Foot() const;
    void Name(std::string_view name, stage::Color color);

    std::string picture; // may be none
    const Condition *shown = nullptr, *named = nullptr;
    std::string_view plaque; // may be none
    float halfWidth = 0;     // in tiles
    bool plaqueInWest = false;
    stage::TextBlock letters;
};
