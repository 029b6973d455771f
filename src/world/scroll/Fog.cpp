#include "world/scroll/Fog.h"

#include "Workers.h"
#include "world/MaskTilemap.h"
#include "world/scroll/Stencil.h"
#include "world/scroll/Wash.h"

#include <utility>

using namespace stage;
using namespace wash;

namespace
{

constexpr int chunkTiles = 8;
// No light reaches further from an explored tile.
constexpr int rim = 4;
constexpr int side = chunkTiles + 2 * rim;
constexpr float secondsToClear = 0.35f, secondsPerStep = 0.06f;
constexpr std::uint32_t unlit = 0x241a16;

// By how dark a place is. The marks lie on the dark side, so that all that is explored is plain to see.
const Ramp tideMarks({{0.2f, Ink(0x4a2c14, 0)},
                      {0.48f, Ink(0x4a2c14, 0.2f)},
                      {0.52f, Ink(0x3a2a22, 0.42f)},
                      {0.65f, Ink(0x3a2a22, 0.45f)},
                      {0.69f, Ink(0x2a1f1c, 0.67f)},
                      {0.8f, Ink(0x2a1f1c, 0.69f)},
                      {0.83f, Ink(0x1a1210, 0.93f)},
                      {0.87f, Ink(0x211815, 0.9f)},
                      {0.96f, Ink(unlit)}},
                     0.01f);

// Calls back with each explored tile between two corners, until that says false.
bool ForExplored(GridPos least, GridPos most, const auto& visit)
{
    const MaskTilemap::Explored& columns = MaskTilemap::exploredDic;
    for (auto column = columns.lower_bound(least.x); column != columns.end() && column->first <= most.x;
         ++column)
        for (auto row = column->second.lower_bound(least.y);
             row != column->second.end() && row->first <= most.y; ++row)
            if (row->second && !visit(GridPos{column->first, row->first}))
                return false;
    return true;
}

std::size_t Number(GridPos within)
{
    return static_cast<std::size_t>(within.y * side + within.x);
}

// Each tile with its eight neighbours. The outermost are left dark.
std::vector<float> Spread(const std::vector<float>& light)
{
    std::vector<float> spread(light.size());
    for (int y = 1; y < side - 1; ++y)
        for (int x = 1; x < side - 1; ++x)
            for (const int row : {y - 1, y, y + 1})
                spread[Number({x, y})] +=
                    (light[Number({x - 1, row})] + light[Number({x, row})] + light[Number({x + 1, row})]) / 9;
    return spread;
}

// The one colour of each tile that is far from the fog's edge.
std::vector<std::optional<std::uint32_t>> EvenTiles(const std::vector<float>& light)
{
    std::vector<std::optional<std::uint32_t>> even(light.size());
    for (int y = 2; y < side - 2; ++y)
        for (int x = 2; x < side - 2; ++x)
        {
            float least = 1, most = 0;
            for (const int row : {y - 1, y, y + 1})
                for (const int column : {x - 1, x, x + 1})
                {
                    least = std::min(least, light[Number({column, row})]);
                    most = std::max(most, light[Number({column, row})]);
                }
            if (least > 0.99f || most == 0)
                even[Number({x, y})] = Pixel(tideMarks(1 - most));
        }
    return even;
}

// Of each row of tiles, from the first to the last that isn't clear.
std::vector<Rect> VeiledParts(const std::vector<std::optional<std::uint32_t>>& even)
{
    std::vector<Rect> parts;
    for (int y = 0; y < chunkTiles; ++y)
    {
        int first = chunkTiles, end = 0;
        for (int x = 0; x < chunkTiles; ++x)
            if (even[Number({x + rim, y + rim})] != 0u)
            {
                first = std::min(first, x);
                end = x + 1;
            }
        if (first < end)
            parts.push_back({Corner({first, y}).x, Corner({first, y}).y, static_cast<float>(end - first), 1});
    }
    return parts;
}

float LightAt(const std::vector<float>& light, Vec2 within)
{
    const Vec2 fromMiddle = within - Vec2{0.5f, 0.5f};
    const GridPos tile = TileAt(fromMiddle);
    const Four across = Blur(fromMiddle.x - Corner(tile).x), up = Blur(fromMiddle.y - Corner(tile).y);
    Four sum{};
    for (int y = 0; y < 4; ++y)
    {
        const float* row = &light[Number(tile + GridPos{-1, y - 1})];
        sum += Four{row[0], row[1], row[2], row[3]} * up[y];
    }
    sum *= across;
    return sum[0] + sum[1] + sum[2] + sum[3];
}

} // namespace

bool Fog::Hides(const Rect& part)
{
    return ForExplored(TileAt({part.x - rim, part.y - rim}),
                       TileAt({part.x + part.width + rim, part.y + part.height + rim}),
                       [](GridPos) { return false; });
}

// Brings the light nearer to the record. True if it changed.
bool Fog::Brighten(Chunk& chunk, GridPos least, float seconds)
{
    const GridPos first = least - GridPos{rim, rim};
    std::vector<float> light(side * side);
    ForExplored(first, first + GridPos{side - 1, side - 1},
                [&](GridPos pos)
                {
                    const std::size_t number = Number(pos - first);
                    light[number] = chunk.light.empty()
                                        ? 1
                                        : std::min(1.f, chunk.light[number] + seconds / secondsToClear);
                    return true;
                });
    return std::exchange(chunk.light, light) != light;
}

// With one pixel more on each side, so that no seam shows when it is enlarged.
void Fog::Bake(Chunk& chunk, GridPos least) const
{
    chunk.picture = nullptr;
    chunk.veiled.clear();
    const auto [darkest, brightest] = std::ranges::minmax(chunk.light);
    if (darkest == 1 || brightest == 0)
        return;
    const std::vector<float> light = Spread(chunk.light);
    const auto even = EvenTiles(light);
    chunk.veiled = VeiledParts(even);
    const int size = chunkTiles * pixelsPerTile + 2;
    Pixels pixels(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
        {
            const Vec2 within =
                (Corner({x, size - 1 - y}) - Vec2{0.5f, 0.5f}) * (1 / static_cast<float>(pixelsPerTile));
            if (const std::optional<std::uint32_t> plain = even[Number(TileAt(within) + GridPos{rim, rim})])
            {
                pixels.At(x, y) = *plain;
                continue;
            }
            const Vec2 place = Corner(least) + within;
            const Four rough =
                Noise(place * 0.7f) * 0.5f + Noise(place * 2.3f) * 0.17f + Noise(place * 6.1f) * 0.06f;
            pixels.At(x, y) =
                Pixel(tideMarks(1 - LightAt(light, within + Vec2{rim + rough[0], rim + rough[1]})));
        }
    chunk.picture = Pictures::Make(std::move(pixels));
}

void Fog::Draw(Painter& painter, const Affine& place, const Rect& seen, float seconds)
{
    const GridPos first = TileAt(Vec2{seen.x, seen.y} * (1.f / chunkTiles));
    const GridPos last = TileAt(Vec2{seen.x + seen.width, seen.y + seen.height} * (1.f / chunkTiles));
    waited += seconds;
    const float due = waited < secondsPerStep ? 0 : std::exchange(waited, 0.f);
    std::map<GridPos, Chunk> shown;
    std::vector<std::pair<Chunk*, GridPos>> changed;
    for (int x = first.x; x <= last.x; ++x)
        for (int y = first.y; y <= last.y; ++y)
        {
            const GridPos least = GridPos{x, y} * chunkTiles;
            Chunk& chunk = shown[least] = std::move(chunks[least]);
            if (Brighten(chunk, least, due))
                changed.emplace_back(&chunk, least);
        }
    Workers::Share(static_cast<int>(changed.size()),
                   [&](int piece)
                   {
                       const auto [chunk, least] = changed[static_cast<std::size_t>(piece)];
                       Bake(*chunk, least);
                   });
    chunks = std::move(shown);

    const auto pixels = static_cast<float>(pixelsPerTile);
    for (const auto& [least, chunk] : chunks)
    {
        const Vec2 corner = Corner(least);
        if (!chunk.picture && chunk.light.front() == 0)
            painter.Fill(place, {corner.x, corner.y, chunkTiles, chunkTiles}, Color::Hex(unlit));
        for (const auto& [x, y, width, height] : chunk.veiled)
            painter.DrawPart(
                chunk.picture,
                {1 + x * pixels, 1 + (chunkTiles - y - height) * pixels, width * pixels, height * pixels},
                place, {corner.x + x, corner.y + y, width, height});
    }
}

void Fog::DrawClouds(Painter& painter, const Affine& place, const Rect& seen, float apart)
{
    const float size = apart / 4;
    const Stencil cloud("暗云", place.a * size);
    const GridPos first = TileAt(Vec2{seen.x, seen.y} * (1 / apart)),
                  last = TileAt(Vec2{seen.x + seen.width, seen.y + seen.height} * (1 / apart));
    for (int y = first.y; y <= last.y + 1; ++y)
        for (int x = first.x - 1; x <= last.x + 1; ++x)
        {
            const Vec2 at = (Corner({x, y}) + Vec2{(y & 1) != 0 ? 0.5f : 0, 0}) * apart;
            if (Hides({at.x, at.y, 0, 0}))
                cloud.Draw(painter, place * Affine::Move(at) * Affine::Scale(size, size), {1, 1, 1, 0.22f});
        }
}
