#include "Atlas.h"

#include "config/names/MapFixedEventType.h"

#include <gtest/gtest.h>

namespace atlas
{

namespace
{

// What blocks the party or turns it back, and the stage that ends this.
const std::map<std::string, int> gates = {
    {"牛半山打劫", 2},      {"禁止入关提示", 3}, {"张河村密道", 4}, {"潼关守卫", 5},
    {"逆天盟密道", 7},      {"断桥", 8},         {"云雾", 11},      {"旋涡", 13},
    {"魔渊旋涡", 13},       {"广野原结界", 14},  {"荷叶桥", 15},    {"西蜀密道入口", never},
    {"西蜀密道出口", never}};

Thing::Kind KindOf(MapFixedEventType type)
{
    using enum MapFixedEventType;
    return type < 宝箱_结尾   ? Thing::Chest
           : type < 敌人_结尾 ? Thing::Enemy
           : type < 小麦      ? Thing::Vortex
                              : Thing::Crop;
}

// For each tile, the first stage in which the party can walk on from it.
std::vector<int> Passes()
{
    const Land& land = Land::Get();
    std::vector<int> passes(land.Count());
    for (int y = -83; y <= -64; ++y)
        passes[land.Number({96, y})] = border;
    for (int x = 220; x <= 245; ++x)
        passes[land.Number({x, -104})] = meeting;
    for (int y = -104; y <= -101; ++y)
        passes[land.Number({220, y})] = meeting;
    for (const Thing& thing : Things())
        if (thing.kind == Thing::Place || thing.kind == Thing::Dungeon || thing.kind == Thing::Chest)
            passes[land.Number(thing.pos)] = never;
        else if (gates.contains(thing.name))
            passes[land.Number(thing.pos)] = gates.at(thing.name);
    return passes;
}

} // namespace

const std::vector<Thing>& Things()
{
    static const std::vector<Thing> things = []
    {
        std::vector<Thing> all;
        const auto add = [&](Thing::Kind kind, const auto& one)
        {
            all.push_back({kind, std::string(NameOf(one.index)), one.pos});
        };
        for (const auto& place : Land::Get().places)
            add(Thing::Place, place);
        for (const auto& entrance : Land::Get().entrances)
            add(Thing::Dungeon, entrance);
        for (const auto& special : Land::Get().specialEvents)
            add(Thing::Special, special);
        for (const auto& fixed : Land::Get().fixedEvents)
            add(KindOf(fixed.index), fixed);
        return all;
    }();
    return things;
}

GridPos At(std::string_view name)
{
    const auto found = std::ranges::find(Things(), name, &Thing::name);
    if (found != Things().end())
        return found->pos;
    ADD_FAILURE() << name << " is not on the map";
    return {};
}

bool Holds(GridPos pos)
{
    return std::ranges::count(Things(), pos, &Thing::pos) > 0;
}

bool IsFree(GridPos pos, bool onWater)
{
    const Land& land = Land::Get();
    return land.Holds(pos) && land.At(pos).block == Land::Block::None && land.CanStand(pos, onWater);
}

Flood::Flood(const Rules& rules) : reached(Land::Get().Count())
{
    static const std::vector<int> passes = Passes();
    const Land& land = Land::Get();
    const GridPos tunnelMouth = At("西蜀密道入口");
    std::vector<GridPos> open{rules.from};
    reached[land.Number(rules.from)] = true;
    while (!open.empty())
    {
        const GridPos from = open.back();
        open.pop_back();
        for (const GridPos step : steps)
        {
            const GridPos to = from + step;
            if (!land.Holds(to) || reached[land.Number(to)] || !land.CanStand(to, rules.stage >= boat) ||
                (rules.barred && rules.barred(from, to)))
                continue;
            reached[land.Number(to)] = true;
            if (rules.stage >= passes[land.Number(to)])
                open.push_back(to);
            else if (to == tunnelMouth && rules.stage >= tunnel)
                reached[land.Number(open.emplace_back(At("西蜀密道出口")))] = true;
        }
    }
}

int StageOf(GridPos pos)
{
    static const std::vector<Flood> floods = []
    {
        std::vector<Flood> all;
        for (int stage = 1; stage <= last; ++stage)
            all.emplace_back(Flood::Rules{.stage = stage});
        return all;
    }();
    for (int stage = 1; stage <= last; ++stage)
        if (floods[static_cast<std::size_t>(stage - 1)].Reaches(pos))
            return stage;
    return never;
}

} // namespace atlas
