#pragma once

#include "Painter.h"
#include "foundation/GridPos.h"

#include <map>
#include <vector>

// Unlit paper over what the party hasn't explored, so that whatever can be seen can be clicked, and on the
// ground the ink that has run from there into what it has; whoever stands there stands out of it. Where a
// tile is explored while one looks on, both draw back softly.
class Fog
{
public:
    // The fog's own pixels, which are far coarser than the screen's.
    explicit Fog(int pixelsPerTile_) : pixelsPerTile(pixelsPerTile_) {}

    // Nothing of this part of the world can be seen.
    static bool Hides(const stage::Rect& part);

    // The paper has drawn back from this tile.
    bool Shows(GridPos pos) const;

    // Draws a part of the world, which `place` carries to target pixels, so many seconds after the last time:
    // first the ink, then the paper.
    void DrawInk(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen, float seconds);
    void DrawPaper(stage::Painter& painter, const stage::Affine& place) const;
    // Faint clouds where it is darkest; `apart` is in tiles.
    static void DrawClouds(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen,
                           float apart);

private:
    struct Layer
    {
        stage::PicturePtr picture;       // none where it is all dark or all clear
        std::vector<stage::Rect> veiled; // the parts of it where there is anything, in tiles
    };
    struct Chunk
    {
        std::vector<float> light; // of its tiles and those about it, 0 to 1
        Layer ink, paper;
    };
    static bool Brighten(Chunk& chunk, GridPos least, float seconds);
    void Bake(Chunk& chunk, GridPos least) const;
    void DrawLayer(stage::Painter& painter, const stage::Affine& place, GridPos least,
                   const Layer& layer) const;

    int pixelsPerTile;
    float waited = 0;                // since the ink last drew back
    std::map<GridPos, Chunk> chunks; // by their south-west tile
};
