#include "world/painting/GroundWash.h"

#include "Svg.h"
#include "world/painting/LandFace.h"

#include <utility>

using namespace wash;
using stage::Vec2;

namespace
{

// Colours are worked out at every fourth pixel; shores, ripples, roads and the paper's grain at each.
constexpr int pitch = 4;
// How far from its middle a road leaves a trace, in tiles.
constexpr float roadReach = 0.5f;
constexpr float waterline = 0.47f;

// A value for each tile of a square.
template <class Value>
struct Patch
{
    Patch(GridPos least_, int size_)
        : least(least_), size(size_), values(static_cast<std::size_t>(size * size))
    {
    }
    Value& operator[](GridPos pos) { return values[Number(pos)]; }
    const Value& operator[](GridPos pos) const { return values[Number(pos)]; }
    std::size_t Number(GridPos pos) const
    {
        return static_cast<std::size_t>((pos.y - least.y) * size + pos.x - least.x);
    }

    // Leaves out `rim` tiles at each side.
    void ForEach(int rim, const auto& visit) const
    {
        for (int y = rim; y < size - rim; ++y)
            for (int x = rim; x < size - rim; ++x)
                visit(least + GridPos{x, y});
    }

    GridPos least;
    int size;
    std::vector<Value> values;
};

// The colours of a tile, which blend into those of its neighbours.
struct Dyes
{
    Four paper, wash, water;
    Four wet; // water, deep water, swamp, and how far from the shore

    Dyes operator*(float k) const { return {paper * k, wash * k, water * k, wet * k}; }
    Dyes operator+(const Dyes& o) const
    {
        return {paper + o.paper, wash + o.wash, water + o.water, wet + o.wet};
    }
};

Dyes DyesOf(Land::Tile tile)
{
    using enum Land::Block;
    const LandFace& face = LandFace::Of(tile.ground);
    Dyes dyes{Ink(face.paper), Ink(face.wash), Ink(face.water), {}};
    if (tile.block == 树 || tile.block == 竹 || tile.block == 山)
    {
        const bool rock = tile.block == 山;
        dyes.wash = rock ? Mix(dyes.wash, dyes.paper, 0.4f) * Four{0.8f, 0.87f, 0.88f, 1}
                         : dyes.wash * Four{0.84f, 0.9f, 0.86f, 1};
        dyes.paper = Mix(dyes.paper, dyes.wash, 0.8f);
    }
    else if (tile.block == 滩)
        dyes.paper = dyes.wash = Ink(0xf6e4b4);
    else if (tile.block == 路 || tile.block == 墙 || tile.block == 田)
        dyes.wash = Mix(dyes.wash, dyes.paper, 0.8f);
    if (tile.water != Land::Water::None)
        dyes.wet =
            Four{1, tile.water == Land::Water::深水 ? 1.f : 0, tile.water == Land::Water::沼泽 ? 1.f : 0, 1};
    return dyes;
}

// The mean of each tile and its eight neighbours. Near the edges of the patch it is too low.
Patch<Dyes> Softened(const Patch<Dyes>& sharp)
{
    Patch<Dyes> across(sharp.least, sharp.size), soft = across;
    sharp.ForEach(1,
                  [&](GridPos pos)
                  {
                      across[pos] =
                          (sharp[pos - GridPos{1, 0}] + sharp[pos] + sharp[pos + GridPos{1, 0}]) * (1 / 3.f);
                  });
    sharp.ForEach(1,
                  [&](GridPos pos)
                  {
                      soft[pos] = (across[pos - GridPos{0, 1}] + across[pos] + across[pos + GridPos{0, 1}]) *
                                  (1 / 3.f);
                  });
    return soft;
}

// A pale track between two fine edges; from afar, where those are lost, a dark line.
Ramp RoadRamp(float scale)
{
    const float soft = 1 / (roadReach * scale);
    if (scale < 16)
        return Ramp({{0.36f, Ink(0xa8642c, 0)}, {0.44f, Ink(0xa8642c, 0.75f)}}, soft);
    return Ramp({{0.26f, Ink(0xb98a4a, 0)},
                 {0.34f, Ink(0xb98a4a, 0.2f)},
                 {0.49f, Ink(0xb98a4a, 0.22f)},
                 {0.5f, Ink(0x946a38, 0.7f)},
                 {0.53f, Ink(0x946a38, 0.7f)},
                 {0.54f, Ink(0xfdeec4, 0.74f)}},
                soft);
}

// Fish scales, half a tile wide.
stage::Pixels Ripples(float scale)
{
    const float width = std::max(8.f, std::round(scale / 4) * 2);
    return stage::RenderSvg(
        R"(<path fill="none" stroke="#fff" stroke-width="1.1" d="M0 8Q16-6 32 8M6 8Q16 0 26 8)"
        R"(M-16 16Q0 2 16 16Q32 2 48 16M-10 16Q0 8 10 16M22 16Q32 8 42 16"/>)",
        {0, 0, 32, 16}, width / 32);
}

constexpr int grainSize = 192;

const std::vector<float> grain = []
{
    std::vector<float> shades;
    for (int y = 0; y < grainSize; ++y)
        for (int x = 0; x < grainSize; ++x)
            shades.push_back(1 - 0.024f * TileRandom({x, y}, 2) - 0.014f * TileRandom({x / 2, y / 2}, 3));
    return shades;
}();

int Wrapped(int value, int size)
{
    return (value % size + size) % size;
}

} // namespace

struct GroundWash::Sample
{
    Four ground, water;
    Four wet; // water, swamp, how strong the ripples are

    Sample Towards(const Sample& other, float share) const
    {
        return {Mix(ground, other.ground, share), Mix(water, other.water, share), Mix(wet, other.wet, share)};
    }
};

// The tiles below one picture, blurred.
class GroundWash::Tiles
{
public:
    Tiles(const Land& land, GridPos least, int count) : dyes(least - GridPos{rim, rim}, count + 2 * rim)
    {
        dyes.ForEach(0, [&](GridPos pos) { dyes[pos] = DyesOf(land.At(land.Within(pos))); });
        const Patch<Dyes> soft = Softened(dyes), softer = Softened(soft);
        dyes.ForEach(0, [&](GridPos pos) { dyes[pos] = Rounded(dyes[pos], soft[pos], softer[pos]); });
    }

    Sample At(Vec2 place) const
    {
        const Four slow = Noise({place.x * 0.19f, place.y * 0.33f}),
                   middling = Noise({place.x * 0.7f, place.y}), quick = Noise(place * 2.9f);
        const Dyes here =
            Blurred(place + Vec2{middling[0], middling[1]} * 0.24f + Vec2{quick[0], quick[1]} * 0.04f);

        const float patch = Rise(slow[2] + middling[2] * 0.35f + quick[2] * 0.1f, -0.4f, 0.55f);
        const Four ground = Mix(here.paper, here.wash, patch * 0.85f) * (0.99f + middling[3] * 0.01f);

        const float swamp = Rise(here.wet[2] / (here.wet[0] + 0.01f), 0.2f, 0.6f);
        Four water =
            Mix(here.water, Ink(0xb4d4b4), 0.5f * (1 - Rise(here.wet[3] + slow[3] * 0.12f, 0.3f, 1.1f)));
        water = Mix(water, here.water * Four{0.74f, 0.56f, 0.44f, 1},
                    Rise(here.wet[1], 0.4f, 0.66f) * (0.9f + slow[2] * 0.1f));
        water = Mix(water, Mix(Ink(0x66744c), Ink(0x8c9460), Rise(middling[3], -0.6f, 0.8f)), swamp);
        const float ripple = Rise(here.wet[0], 0.55f, 0.85f) * (0.5f + slow[0] * 0.2f) * (1 - swamp) *
                             (1 - here.wet[1] * 0.5f);
        return {ground, water, Four{here.wet[0], swamp, ripple, 0}};
    }

private:
    static constexpr int rim = 6;

    // Corners are worn off, but the middle of a tile stays what it is, wet or dry.
    static Dyes Rounded(const Dyes& own, const Dyes& soft, const Dyes& softer)
    {
        Dyes rounded{soft.paper, soft.wash, softer.water, soft.wet};
        rounded.wet[0] = own.wet[0] > 0 ? std::max(soft.wet[0], 0.82f) : std::min(soft.wet[0], 0.2f);
        rounded.wet[1] = own.wet[1] * 0.75f + soft.wet[1] * 0.25f;
        rounded.wet[3] = softer.wet[3];
        return rounded;
    }

    Dyes Blurred(Vec2 place) const
    {
        const Vec2 fromMiddle = place - Vec2{0.5f, 0.5f};
        const GridPos tile = TileAt(fromMiddle);
        const Four across = Blur(fromMiddle.x - Corner(tile).x), up = Blur(fromMiddle.y - Corner(tile).y);
        Dyes sum{};
        for (int y = 0; y < 4; ++y)
        {
            const Dyes* row = &dyes[tile + GridPos{-1, y - 1}];
            sum = sum +
                  (row[0] * across[0] + row[1] * across[1] + row[2] * across[2] + row[3] * across[3]) * up[y];
        }
        return sum;
    }

    Patch<Dyes> dyes;
};

GroundWash::GroundWash(const Land& land_, std::span<const Stretch> roads_, float pixelsPerTile)
    : land(land_), roads(roads_), scale(pixelsPerTile), shore({{0.14f, Ink(0xc99a56, 0)},
                                                               {0.3f, Ink(0xc99a56, 0.3f)},
                                                               {waterline - 0.01f, Ink(0xc99a56, 0.45f)},
                                                               {waterline - 0.008f, Ink(0x33301f, 0.9f)},
                                                               {waterline + 0.002f, Ink(0x33301f, 0.9f)},
                                                               {waterline + 0.004f, Ink(0x8a8460, 0.95f)},
                                                               {waterline + 0.03f, Ink(0x8a8460, 0.8f)},
                                                               {waterline + 0.04f, Ink(0x8a8460, 0)}},
                                                              0.6f / scale),
      shallows({{0.52f, Ink(0xd0dcb4, 0.8f)},
                {0.585f, Ink(0xc8dcb8, 0.55f)},
                {0.59f, Ink(0xfbf6dc, 0.95f)},
                {0.597f, Ink(0xc8dcb8, 0.45f)},
                {0.76f, Ink(0xc8dcb8, 0)}},
               0.6f / scale),
      road(RoadRamp(scale)), ripples(Ripples(scale))
{
}

// For each pixel the square of the distance to the nearest road, in tiles, or 1 if none is near. Empty if
// there is no road at all.
std::vector<float> GroundWash::RoadDistances(GridPos corner, int size) const
{
    std::vector<float> distances;
    const float reach = roadReach * scale;
    const auto inPixels = [&](Vec2 place)
    {
        return Vec2{place.x * scale, -place.y * scale} - Corner(corner) - Vec2{0.5f, 0.5f};
    };
    for (const Stretch& stretch : roads)
    {
        const Vec2 from = inPixels(stretch.from), to = inPixels(stretch.to), along = to - from;
        const int left = std::max(0, Floor(std::min(from.x, to.x) - reach)),
                  right = std::min(size - 1, Floor(std::max(from.x, to.x) + reach));
        const int top = std::max(0, Floor(std::min(from.y, to.y) - reach)),
                  bottom = std::min(size - 1, Floor(std::max(from.y, to.y) + reach));
        if (left > right || top > bottom)
            continue;
        distances.resize(static_cast<std::size_t>(size * size), 1);
        const Vec2 perLength = along * (1 / (along.x * along.x + along.y * along.y + 1e-6f));
        for (int y = top; y <= bottom; ++y)
            for (int x = left; x <= right; ++x)
            {
                const Vec2 out = Corner({x, y}) - from;
                const Vec2 off =
                    (out - along * std::clamp(out.x * perLength.x + out.y * perLength.y, 0.f, 1.f)) *
                    (1 / scale);
                float& distance = distances[static_cast<std::size_t>(y * size + x)];
                distance = std::min(distance, off.x * off.x + off.y * off.y);
            }
    }
    return distances;
}

Four GroundWash::Shade(const Sample& sample, GridPos pixel) const
{
    const float wet = sample.wet[0];
    if (wet < waterline)
        return Over(shore(wet), sample.ground);
    const auto ripple =
        static_cast<float>(ripples.At(Wrapped(pixel.x, ripples.width), Wrapped(pixel.y, ripples.height)) >>
                           24) /
        255;
    const Four water = Mix(sample.water, Ink(0xeef3d2), ripple * sample.wet[2]);
    return Over(shore(wet), Over(shallows(wet) * (1 - sample.wet[1] * 0.75f), water));
}

stage::Pixels GroundWash::Paint(GridPos corner, int size) const
{
    const auto inWorld = [&](int x, int y)
    {
        return Corner({corner.x + x, -corner.y - y}) * (1 / scale);
    };
    const Tiles tiles(land, TileAt(inWorld(0, size)), Floor(static_cast<float>(size) / scale) + 2);
    const auto sampleRow = [&](int y)
    {
        std::vector<Sample> row;
        row.reserve(static_cast<std::size_t>(size / pitch + 1));
        for (int x = 0; x <= size; x += pitch)
            row.push_back(tiles.At(inWorld(x, y)));
        return row;
    };

    const std::vector<float> distances = RoadDistances(corner, size);
    stage::Pixels pixels(size, size);
    const auto paintRun = [&](const Sample& left, const Sample& right, int first, int y)
    {
        const bool dry = std::max(left.wet[0], right.wet[0]) < 0.1f;
        const float* shades = &grain[static_cast<std::size_t>(y % grainSize * grainSize + first % grainSize)];
        for (int x = first; x < first + pitch; ++x)
        {
            const float share = (static_cast<float>(x - first) + 0.5f) / pitch;
            Four ink = dry ? Mix(left.ground, right.ground, share)
                           : Shade(left.Towards(right, share), corner + GridPos{x, y});
            if (const float away = distances.empty() ? 1 : distances[static_cast<std::size_t>(y * size + x)];
                away < roadReach * roadReach && left.wet[0] < waterline)
                ink = Over(road(1 - std::sqrt(away) / roadReach), ink);
            pixels.At(x, y) = Pixel(ink * shades[x - first]) | 0xff000000;
        }
    };

    std::vector<Sample> above, below = sampleRow(0);
    for (int y = 0; y < size; ++y)
    {
        if (y % pitch == 0)
            above = std::exchange(below, sampleRow(y + pitch));
        const float down = (static_cast<float>(y % pitch) + 0.5f) / pitch;
        Sample left = above[0].Towards(below[0], down);
        for (std::size_t i = 1; i < above.size(); ++i)
        {
            const Sample right = above[i].Towards(below[i], down);
            paintRun(left, right, static_cast<int>(i - 1) * pitch, y);
            left = right;
        }
    }
    return pixels;
}
