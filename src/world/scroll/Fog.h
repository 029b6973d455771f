#pragma once

#include "Painter.h"
#include "foundation/GridPos.h"

#include <map>
#include <vector>

// Unlit paper over what the party hasn't explored, and tide marks of the ink that has seeped from there into
// what it has. So whatever can be seen can be clicked. Where a tile is explored while one looks on, the ink
// draws back softly.
class Fog
{
public:
    // The fog's own pixels, which are far coarser than the screen's.
    explicit Fog(int pixelsPerTile_) : pixelsPerTile(pixelsPerTile_) {}

    // Nothing of this part of the world can be seen.
    static bool Hides(const stage::Rect& part);

    // Draws a part of the world, which `place` carries to target pixels, so many seconds after the last time.
    void Draw(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen, float seconds);
    // Faint clouds where it is darkest; `apart` is in tiles.
    static void DrawClouds(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen,
                           float apart);

private:
    struct Chunk
    {
        std::vector<float> light;        // of its tiles and those about it, 0 to 1
        stage::PicturePtr picture;       // none where it is all dark or all clear
        std::vector<stage::Rect> veiled; // the parts of the picture where there is any fog, in tiles
    };
    static bool Brighten(Chunk& chunk, GridPos least, float seconds);
    void Bake(Chunk& chunk, GridPos least) const;

    int pixelsPerTile;
    float waited = 0;                // since the ink last drew back
    std::map<GridPos, Chunk> chunks; // by their south-west tile
};
