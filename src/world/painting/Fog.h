#pragma once

#include "Painter.h"
#include "foundation/GridPos.h"

#include <map>
#include <vector>

// Hides what the party hasn't explored, in two layers. Dark paper covers the unexplored tiles, so that all
// that can be seen can be clicked. Ink stains the explored ground near them, below the figures that stand
// there. Both fade from a tile that has just been explored.
class Fog
{
public:
    // `pixelsPerTile_` is for the fog's own pictures, which are far coarser than the screen.
    explicit Fog(int pixelsPerTile_) : pixelsPerTile(pixelsPerTile_) {}

    // Nothing of this part of the world can be seen. Also false for dark parts near explored land.
    static bool Hides(const stage::Rect& part);

    // How far the paper has drawn back from this tile, up to 1.
    float Light(GridPos pos) const;

    // Draw the part `seen` of the fog; `place` carries the world to target pixels. Call DrawInk first, with
    // the seconds since its last call: it also updates the fog.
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
    float waited = 0;                // seconds since the fog was last updated
    std::map<GridPos, Chunk> chunks; // by their south-west tile
};
