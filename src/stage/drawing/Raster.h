#pragma once

#include "DisplayList.h"

#include <vector>

namespace stage
{

// Draws frames on the processor alone. It works tile by tile: a tile whose content hasn't changed is left as
// it is; in any other, what lies below an item that hides the whole tile isn't drawn. What stays the same
// below things that move, like the ground of a battle, is kept.
class Raster
{
public:
    // The colour below everything.
    explicit Raster(std::uint32_t ground_) : ground(ground_) {}

    // Returns the parts that were drawn anew. What was drawn on the target before must still be there.
    std::vector<Area> Draw(const DisplayList& list, const PixelView& onto);
    // The same, on a picture of its own.
    std::vector<Area> Draw(const DisplayList& list);
    const Pixels& Result() const { return result; }
    // A single picture, on a transparent ground.
    static Pixels Once(const DisplayList& list);

private:
    struct Tile
    {
        Area area;
        std::vector<const DisplayList::Item*> items;
        // The hash of each item with all below it, now and when the tile was last drawn.
        std::vector<std::uint64_t> content, drawn{0};
        // The tile's pixels with only its first `keptItems` items drawn, and the hash of those.
        std::vector<std::uint32_t> kept;
        std::size_t keptItems = 0;
        std::uint64_t keptContent = 0;
        int moreAtRest = 0; // drawings in a row in which more items than the kept ones stayed the same
    };
    void Cut();
    void SortIntoTiles(const DisplayList& list);
    void Draw(Tile& tile);
    void Paint(const Tile& tile, std::size_t first, std::size_t end);
    void Keep(Tile& tile, std::size_t items) const;
    // Copies the kept pixels back if their items are unchanged. Returns how many items that draws, else 0.
    std::size_t Restore(const Tile& tile);

    std::uint32_t ground;
    Pixels result;
    PixelView target;
    std::vector<Tile> tiles;
    int columns = 0;
};

} // namespace stage
