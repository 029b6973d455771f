#pragma once

#include "Geometry.h"
#include "dungeon/SecretPlace.h"

#include <optional>
#include <string>
#include <vector>

struct SecretPlaceData;

// The shape of a dungeon, from its Tiled file: which lots there are, and what kind of place lies behind them.
class SecretPlaceLayout
{
public:
    struct Cell
    {
        GridPos pos;
        SecretPlaceLotType painted{}; // 空地 leaves it to chance
    };

    // The layout for a visit. For a rift, the first call draws one of its size, which `visit.subType` keeps.
    // Logs an error and returns nothing if there is none.
    static std::optional<SecretPlaceLayout> Of(SecretPlaceData& visit);
    // By its path below "maps/", without the ending.
    static std::optional<SecretPlaceLayout> Read(const std::string& path);
    // One for a dungeon, several for a rift.
    static std::vector<std::string> PathsFor(SecretPlaceIndex index);

    // A lot is 2 wide, rows lie 1.5 apart, and odd ones half a lot to the right.
    static stage::Vec2 CentreOf(GridPos pos);
    static GridPos GetTileMapPos(stage::Vec2 pos);
    // The lot that covers this point, if there is one.
    std::optional<GridPos> LotAt(stage::Vec2 point) const;
    bool Has(GridPos pos) const;
    // The lot to which an arrow key leads: the nearest one in the direction `way`, also across a gap, but
    // not far to the side. `from` if there is none.
    GridPos NextFrom(GridPos from, stage::Vec2 way) const;
    // Around the centres of all lots.
    stage::Rect Bounds() const;

    // Gives every lot its record: drawn at the beginning of a visit, and afterwards left as it is.
    void CreateLotDatas(SecretPlace place) const;
    // Where the party stood last, else at the start.
    GridPos StartOf(const SecretPlaceData& visit) const;

    std::vector<Cell> cells; // row by row from the top; never empty
    std::string backdrop;    // a picture of UIResource/副本背景/
    stage::Color rock;       // colour of the rock under the lots; hidden lots have its hue
};
