#pragma once

#include "TileMap.h"
#include "config/Names.h"
#include "config/names/Direction.h"
#include "foundation/GridPos.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class BattleField;
class GameActor;
class GameEnemy;

// Where a unit stands when the battle begins.
struct BattlerPosition
{
    GridPos cell;
    Direction direction = Direction::Right;
    // On a 自行设置 map, the kind of enemy that stands here.
    std::string name;
};

// A battle map, read from "maps/战斗场景/" (docs/battle-maps.md): where one can walk, where both sides line
// up, and what the camera may show. BattleGround is its picture.
class BattleGrid
{
public:
    // "洛阳城", or "雪地/1-冰湖". A missing or broken map is logged, and a general one is taken instead.
    // Gives nothing only if no general one can be read either.
    static std::optional<BattleGrid> Load(std::string_view name);
    // One of a folder's maps (小场景, 通用, 荒地, 雪地, 沙漠): a random one for a negative number, the last
    // for a number past the end. Falls back in the same way.
    static std::optional<BattleGrid> Load(std::string_view folder, int number);
    // The names of a folder's maps, in the order of their numbers. Reads each folder only once.
    static const std::vector<std::string>& NamesIn(std::string_view folder);
    static std::vector<std::string> AllNames();
    static bool Exists(std::string_view name);

    // There is land, and no obstacle on it.
    bool Passable(GridPos cell) const;

    // Places the enemies, notes them in the bestiary and returns them in their order. Those for whom there is
    // no marker are removed from the list.
    std::vector<GameEnemy*> LoadEnemyList(BattleField& field,
                                          std::vector<std::unique_ptr<GameEnemy>>& enemies) const;
    // Places the party's line-up, as far as the markers go, and returns them in the markers' order.
    std::vector<GameActor*> LoadActorList(BattleField& field) const;
    // The party's assistants, who get no cell; with nullptr for an empty place.
    static std::vector<GameActor*> LoadAssistActor();

    // A point of the file, measured in cells, as a place in the scene.
    static stage::Vec2 InScene(stage::Vec2 point);

    std::string name;
    BattleGridIndex index{}; // how the enemies' markers form rows
    stage::TileMap tiles;
    // In the scene's units: what the camera may show, where it looks at first, and half the height of a view
    // that holds both sides.
    stage::Rect mapBounds;
    std::optional<stage::Vec2> startPoint;
    float startSize = 0;
    std::vector<BattlerPosition> actorPositions, enemyPositions;

private:
    static std::optional<BattleGrid> Read(std::string_view name);
    static std::optional<BattleGrid> ReadAGeneralOne();
    void ReadCamera();
    void ReadMarkers();
};
