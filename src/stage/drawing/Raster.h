#pragma once

#include "DisplayList.h"

#include <vector>

namespace stage
{

// Draws frames into a picture in memory with the processor alone. It works tile by
// tile, leaves those as they are whose content hasn't changed, and begins each with the
// last thing that hides all below it.
class Raster
{
public:
    // The colour below everything.
    explicit Raster(std::uint32_t ground_) : ground(ground_) {}

    // Returns the parts that were drawn anew.
    std::vector<Area> Draw(const DisplayList& list);
    const Pixels& Result() const { return result; }
    // A single picture, on a transparent ground.
    static Pixels Once(const DisplayList& list);

private:
    struct Tile
    {
        Area area;
        std::vector<const DisplayList::Item*> items;
        std::uint64_t content = 0, drawn = 0;
    };
    void Cut(int width, int height);
    void Sort(const DisplayList& list);
    void Draw(const Tile& tile);

    std::uint32_t ground;
    Pixels result;
    std::vector<Tile> tiles;
    int columns = 0;
};

} // namespace stage
