#pragma once

#include "TileMap.h"
#include "foundation/GridPos.h"
#include "world/Land.h"

#include <map>
#include <string>
#include <vector>

// Makes a general battle map look like the place where the party fights: replaces its backdrop, floor and
// light, and the things on its cells (battle_dresses.tsv, docs/battle-maps.md).
struct BattleMapDress
{
    // The dress for a battle at this tile: in a dungeon that of its backdrop, elsewhere one for the tile's
    // land. Nullptr if maps stay as they are there.
    static const BattleMapDress* At(GridPos pos);
    // Nullptr if there is none.
    static const BattleMapDress* Named(std::string_view name);
    // The dress that a story asks for. By night, if this tile's land wears it only by day, the one from At
    // instead.
    static const BattleMapDress* Named(std::string_view name, GridPos pos);
    static const std::vector<BattleMapDress>& All();

    void PutOn(stage::TileMap& map) const;
    // Whether it fits the hour. A day dress also fits the night if its backdrop has a night picture.
    bool SuitsTheHour() const;
    const std::string& Backdrop() const { return backdrop.empty() ? name : backdrop; }

    std::string name;
    std::vector<Land::Ground> lands;
    bool night = false; // lands wear it only by night; for day dresses see SuitsTheHour
    std::string backdrop, ground, light;
    // How many pixels of the dungeon's picture its battles leave out: at the left, the right and the top.
    int leftOut = 0, rightOut = 0, topOut = 0;
    // For each value of the tile property "part": the names of the tiles that replace such tiles, in turn.
    std::map<std::string, std::vector<std::string>, std::less<>> tiles;
};
