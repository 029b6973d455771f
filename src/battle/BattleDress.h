#pragma once

#include "TileMap.h"
#include "foundation/GridPos.h"
#include "world/Land.h"

#include <map>
#include <string>
#include <vector>

// What a general battle map wears so that it is the place where the party fights: another backdrop, floor
// and light, and other things on the same cells (battle_dresses.tsv, docs/battle-maps.md).
struct BattleDress
{
    // In a dungeon that of its backdrop, else one that the land at this tile asks for. Nullptr where the maps
    // go as they are.
    static const BattleDress* At(GridPos pos);
    // Nullptr if there is none.
    static const BattleDress* Named(std::string_view name);
    // The one that a story asks for. On open land that is for the day, unless its backdrop has a night, too.
    static const BattleDress* Named(std::string_view name, GridPos pos);
    static const std::vector<BattleDress>& All();

    void PutOn(stage::TileMap& map) const;
    // It is for this hour; by night also if its backdrop has a picture of that.
    bool SuitsTheHour() const;
    const std::string& Backdrop() const { return backdrop.empty() ? name : backdrop; }

    std::string name;
    std::vector<Land::Ground> lands;
    bool night = false; // lands wear it then, and others by day
    std::string backdrop, ground, light;
    // So many pixels of the dungeon's picture stay out of its battles, on either side and at its top.
    int leftOut = 0, rightOut = 0, topOut = 0;
    // By the part that a tile plays, who plays it here.
    std::map<std::string, std::vector<std::string>, std::less<>> cast;
};
