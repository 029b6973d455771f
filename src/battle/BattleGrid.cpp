#include "battle/BattleGrid.h"

#include "Log.h"
#include "Random.h"
#include "Resources.h"
#include "battle/BattleField.h"
#include "battle/EnemySlots.h"
#include "config/names/EnemyIndex.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"

#include <algorithm>
#include <set>
#include <stdexcept>

using stage::TileMap;
using stage::Vec2;

static const std::string home = "战斗场景/", top = "maps/" + home;

template <class Enum>
static Enum MemberOf(const std::string& name, const std::string& where)
{
    if (const auto member = Parse<Enum>(name))
        return *member;
    throw std::runtime_error(where + ": what is \"" + name + "\"?");
}

static std::string FileOf(std::string_view name)
{
    return top + std::string(name) + ".tmx";
}

std::optional<BattleGrid> BattleGrid::Load(std::string_view name)
{
    auto grid = Read(name);
    return grid ? std::move(grid) : ReadAGeneralOne();
}

std::optional<BattleGrid> BattleGrid::Load(std::string_view folder, int number)
{
    const std::vector<std::string>& names = NamesIn(folder);
    if (names.empty())
    {
        stage::Log::Error("战斗地图无法初始化！", top, folder);
        return ReadAGeneralOne();
    }
    const int count = static_cast<int>(names.size());
    const int chosen = number < 0 ? stage::Random::Int(count) : std::min(number, count - 1);
    return Load(names[static_cast<std::size_t>(chosen)]);
}

const std::vector<std::string>& BattleGrid::NamesIn(std::string_view folder)
{
    static std::map<std::string, std::vector<std::string>> known;
    const auto [entry, isNew] = known.try_emplace(std::string(folder));
    if (!isNew)
        return entry->second;
    for (const std::string& path : stage::Resources::In(top + entry->first, ".tmx"))
        entry->second.push_back(path.substr(top.size()));
    // Shorter numbers first, so that 10 comes after 9.
    std::ranges::stable_sort(entry->second, {}, [](const std::string& name) { return name.find('-'); });
    return entry->second;
}

bool BattleGrid::Exists(std::string_view name)
{
    return !stage::Resources::Find(FileOf(name)).empty();
}

std::vector<std::string> BattleGrid::AllNames()
{
    std::vector<std::string> names = stage::Resources::Below(top, ".tmx");
    for (std::string& path : names)
        path.erase(0, top.size());
    return names;
}

std::optional<BattleGrid> BattleGrid::ReadAGeneralOne()
{
    for (const char* folder : {"通用", "荒地", "雪地", "沙漠", "小场景"})
        for (const std::string& name : NamesIn(folder))
            if (auto grid = Read(name))
                return grid;
    return std::nullopt;
}

std::optional<BattleGrid> BattleGrid::Read(std::string_view name)
{
    auto tiles = TileMap::Read(home + std::string(name),
                               {"land", "block", "pools", "props", "actors", "enemies", "camera"},
                               {"index", "backdrop", "ground", "light", "startSize", "direction", "part",
                                "pit", "shallow", "deep", "neverMirrored"});
    if (!tiles)
        return std::nullopt;
    BattleGrid grid;
    grid.name = name;
    grid.tiles = std::move(*tiles);
    try
    {
        grid.index = MemberOf<BattleGridIndex>(grid.tiles.properties.Text("index"), FileOf(name) + ", index");
        grid.ReadCamera();
        grid.ReadMarkers();
        return grid;
    }
    catch (const std::runtime_error& refusal)
    {
        stage::Log::Error(refusal.what());
        return std::nullopt;
    }
}

static stage::Rect Around(const std::vector<Vec2>& outline)
{
    Vec2 least = BattleGrid::InScene(outline.front()), most = least;
    for (const Vec2 point : outline)
    {
        const Vec2 at = BattleGrid::InScene(point);
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

void BattleGrid::ReadCamera()
{
    startSize = tiles.properties.Number("startSize", 3.6f);
    for (const TileMap::Thing& thing : tiles.Things("camera"))
        if (thing.name == "bounds" && !thing.outline.empty())
            mapBounds = Around(thing.outline);
        else if (thing.name == "start")
            startPoint = InScene(thing.area.Centre());
        else
            throw std::runtime_error(thing.where + ": the camera has no \"" + thing.name + "\"");
    if (mapBounds.Empty())
        throw std::runtime_error(FileOf(name) + ": the layer \"camera\" has no polygon \"bounds\"");
}

// Whether the marker has no name, or one like "EnemyPos(3)". Any other name is that of a kind of enemy.
static bool IsForAnybody(std::string_view marker)
{
    return marker.empty() || marker.find("Pos(") != marker.npos;
}

void BattleGrid::ReadMarkers()
{
    std::set<GridPos> taken;
    const auto read = [&](const char* layer, int least)
    {
        std::vector<BattlerPosition> markers;
        for (const TileMap::Thing& thing : tiles.Things(layer))
        {
            const GridPos cell{thing.x, thing.y};
            if (!Passable(cell) || !taken.insert(cell).second)
                throw std::runtime_error(thing.where + ": a marker needs a free cell of its own");
            if (!IsForAnybody(thing.name))
                MemberOf<EnemyIndex>(thing.name, thing.where);
            const std::string facing = thing.properties.Text("direction", "Right");
            markers.push_back({cell, MemberOf<Direction>(facing, thing.where), thing.name});
        }
        if (std::ssize(markers) < least)
            throw std::runtime_error(FileOf(name) + ": the layer \"" + layer + "\" needs at least " +
                                     std::to_string(least) + " markers");
        return markers;
    };
    actorPositions = read("actors", 1);
    enemyPositions = read("enemies", EnemySlots::MarkersNeeded(index));
}

Vec2 BattleGrid::InScene(Vec2 point)
{
    return {(point.x - point.y) * 0.5f, (point.x + point.y) * 0.25f};
}

bool BattleGrid::Passable(GridPos cell) const
{
    return tiles.Tiles("land").At(cell.x, cell.y) && !tiles.Tiles("block").At(cell.x, cell.y);
}

std::vector<GameEnemy*> BattleGrid::LoadEnemyList(BattleField& field,
                                                  std::vector<std::unique_ptr<GameEnemy>>& enemies) const
{
    enemies.resize(std::min(enemies.size(), enemyPositions.size()));
    std::vector<const EnemyData*> kinds;
    for (const auto& enemy : enemies)
    {
        kinds.push_back(&enemy->enemyData());
        GameParty::EnemyAtlasDic()[enemy->enemyData().originIndex] = 1;
    }

    const std::vector<const BattlerPosition*> markers = EnemySlots::Assign(index, enemyPositions, kinds);
    std::vector<GameEnemy*> placed;
    for (std::size_t i = 0; i < enemies.size(); ++i)
        if (markers[i])
        {
            field.Place(*enemies[i], markers[i]->cell, markers[i]->direction);
            placed.push_back(enemies[i].get());
        }
        else
            enemies[i].reset();
    std::erase(enemies, nullptr);
    return placed;
}

std::vector<GameActor*> BattleGrid::LoadActorList(BattleField& field) const
{
    // The gaps in the line-up are kept if there is a marker for each of its slots.
    std::vector<CharacterIndex> slots = GameParty::EmbattleIndexList();
    if (actorPositions.size() < slots.size())
        slots = GameParty::GetEmbattleIndexList();

    std::vector<GameActor*> placed;
    for (std::size_t i = 0; i < std::min(slots.size(), actorPositions.size()); ++i)
    {
        const GameCharacter* character = CharacterConfig::GetGameCharacter(slots[i]);
        GameActor* actor = character ? character->actor() : nullptr;
        if (!actor)
            continue;
        field.Place(*actor, actorPositions[i].cell, actorPositions[i].direction);
        placed.push_back(actor);
    }
    return placed;
}

std::vector<GameActor*> BattleGrid::LoadAssistActor()
{
    return GameParty::GetAssistActorList();
}
