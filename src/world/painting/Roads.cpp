#include "world/painting/Roads.h"

#include "world/painting/Wash.h"

#include <map>

using stage::Vec2;

namespace
{

// Where the line passes a tile.
struct Knot
{
    Vec2 middle, at;
    std::vector<const Knot*> next;
    bool held = false;
};

using Knots = std::map<GridPos, Knot>;

Knots Tie(const Land& land)
{
    Knots knots;
    for (int y = 0; y < land.height; ++y)
        for (int x = 0; x < land.width; ++x)
        {
            const GridPos pos = land.least + GridPos{x, y};
            const Land::Block block = land.At(pos).block;
            const Vec2 middle = wash::Corner(pos) + Vec2{0.5f, 0.5f};
            if (block == Land::Block::路 || block == Land::Block::桥)
                knots[pos] = {middle, middle, {}, block == Land::Block::桥};
        }
    for (auto& [pos, knot] : knots)
        for (const GridPos step : {GridPos{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
            if (const auto other = knots.find(pos + step); other != knots.end())
            {
                knot.next.push_back(&other->second);
                knot.held |= land.At(pos + step).Bridge();
            }
    return knots;
}

void MoveWithinTile(Knot& knot, Vec2 to)
{
    constexpr float leeway = 0.42f;
    if (!knot.held && knot.next.size() > 1)
        knot.at = {std::clamp(to.x, knot.middle.x - leeway, knot.middle.x + leeway),
                   std::clamp(to.y, knot.middle.y - leeway, knot.middle.y + leeway)};
}

void PullTaut(Knots& knots)
{
    for (auto& [pos, knot] : knots)
    {
        Vec2 sum = knot.at * 2;
        for (const Knot* other : knot.next)
            sum = sum + other->at;
        MoveWithinTile(knot, sum * (1 / static_cast<float>(knot.next.size() + 2)));
    }
}

void Meander(Knots& knots)
{
    for (auto& [pos, knot] : knots)
    {
        const wash::Four noise = wash::Noise(knot.middle * 0.27f);
        MoveWithinTile(knot, knot.at + Vec2{noise[0], noise[1]} * 0.4f);
    }
}

// From halfway to one neighbour, past the knot, to halfway to another.
void Curve(const Knot& knot, const Knot& one, const Knot& other, std::vector<Stretch>& stretches)
{
    const Vec2 from = (knot.at + one.at) * 0.5f, to = (knot.at + other.at) * 0.5f;
    Vec2 last = from;
    for (const float t : {1 / 3.f, 2 / 3.f, 1.f})
    {
        const Vec2 at = from * ((1 - t) * (1 - t)) + knot.at * (2 * t * (1 - t)) + to * (t * t);
        stretches.push_back({last, at});
        last = at;
    }
}

} // namespace

std::vector<Stretch> TraceRoads(const Land& land)
{
    Knots knots = Tie(land);
    for (int round = 0; round < 4; ++round)
        PullTaut(knots);
    Meander(knots);
    PullTaut(knots);

    std::vector<Stretch> stretches;
    for (const auto& [pos, knot] : knots)
    {
        if (knot.next.size() == 1)
            stretches.push_back({knot.at, (knot.at + knot.next[0]->at) * 0.5f});
        for (std::size_t one = 0; one < knot.next.size(); ++one)
            for (std::size_t other = 0; other < one; ++other)
                Curve(knot, *knot.next[one], *knot.next[other], stretches);
    }
    return stretches;
}
