#include "world/painting/Fog.h"

#include "Workers.h"
#include "world/MaskTilemap.h"
#include "world/painting/LandPicture.h"
#include "world/painting/Wash.h"

#include <utility>

using namespace stage;
using namespace wash;

namespace
{

constexpr int chunkTiles = 8;
// No light reaches further from an explored tile.
constexpr int rim = 4;
constexpr int side = chunkTiles + 2 * rim;
constexpr float secondsToClear = 0.35f, secondsPerStep = 0.03f;
constexpr std::uint32_t unlit = 0x241a16;

// The dark colour by the share of unexplored land around a point: none up to 0.2, full from 0.25. For the
// paper, only the closest surroundings count. Within an unexplored tile the share is at least 0.25, so the
// whole tile is hidden; in the middle of an explored one it is less, so the middle is clear. For the ink,
// wider surroundings count, so ink may cover even the middle.
const Ramp cover({{0.2f, Ink(unlit, 0)}, {0.25f, Ink(unlit)}}, 0.01f);
// How much the paper's ragged edge may add to that share.
constexpr float ragged = 0.16f;

// The translucent ink on explored land, by the share of unexplored land in the wider surroundings.
const Ramp tideMarks({{0.04f, Ink(0x4a2c14, 0)},
                      {0.13f, Ink(0x4a2c14, 0.2f)},
                      {0.16f, Ink(0x3a2a22, 0.36f)},
                      {0.27f, Ink(0x3a2a22, 0.4f)},
                      {0.31f, Ink(0x2a1f1c, 0.55f)},
                      {0.7f, Ink(0x2a1f1c, 0.58f)}},
                     0.01f);

// Calls `visit` with each explored tile between two corners, until it returns false.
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

// The mean of each tile and its eight neighbours. The outermost tiles are left dark.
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
std::vector<std::optional<std::uint32_t>> EvenTiles(const std::vector<float>& light,
                                                    const std::vector<float>& spread)
{
    std::vector<std::optional<std::uint32_t>> even(light.size());
    for (int y = 2; y < side - 2; ++y)
        for (int x = 2; x < side - 2; ++x)
        {
            float least = 1, most = 0;
            for (const int row : {y - 1, y, y + 1})
                for (const int column : {x - 1, x, x + 1})
                {
                    least = std::min(least, spread[Number({column, row})]);
                    most = std::max(most, light[Number({column, row})]);
                }
            if (least > 0.99f)
                even[Number({x, y})] = 0;
            else if (most == 0)
                even[Number({x, y})] = Pixel(Ink(unlit));
        }
    return even;
}

// Of each row of tiles, from the first to the last that is veiled.
std::vector<Rect> VeiledParts(const std::vector<std::optional<std::uint32_t>>& even, auto isVeiled)
{
    std::vector<Rect> parts;
    for (int y = 0; y < chunkTiles; ++y)
    {
        int first = chunkTiles, end = 0;
        for (int x = 0; x < chunkTiles; ++x)
            if (isVeiled(even[Number({x + rim, y + rim})]))
            {
                first = std::min(first, x);
                end = x + 1;
            }
        if (first < end)
            parts.push_back({Corner({first, y}).x, Corner({first, y}).y, static_cast<float>(end - first), 1});
    }
    return parts;
}

// As Blur, but by less than a third of a tile.
Four BlurLittle(float t)
{
    constexpr float reach = 0.6f;
    const float first = 1 - Rise(t + 0.5f, -reach, reach), second = 1 - Rise(t - 0.5f, -reach, reach),
                third = 1 - Rise(t - 1.5f, -reach, reach);
    return Four{first, second - first, third - second, 1 - third};
}

float Darkness(const std::vector<float>& light, Vec2 within, Four (*blur)(float))
{
    const Vec2 fromMiddle = within - Vec2{0.5f, 0.5f};
    const GridPos tile = TileAt(fromMiddle);
    const Four across = blur(fromMiddle.x - Corner(tile).x), up = blur(fromMiddle.y - Corner(tile).y);
    Four sum{};
    for (int y = 0; y < 4; ++y)
    {
        const float* row = &light[Number(tile + GridPos{-1, y - 1})];
        sum += Four{row[0], row[1], row[2], row[3]} * up[y];
    }
    sum *= across;
    return 1 - (sum[0] + sum[1] + sum[2] + sum[3]);
}

struct Veil
{
    Four ink, paper;
};

// `place` is a point on the land, `within` the same point in the tiles of `light` and `spread`.
Veil VeilAt(Vec2 place, Vec2 within, const std::vector<float>& light, const std::vector<float>& spread)
{
    const Four hills = Noise(place * 0.7f), stones = Noise(place * 2.3f), grains = Noise(place * 6.1f);
    const Four aside = hills * 0.5f + stones * 0.17f + grains * 0.06f;
    const float rough = std::clamp(0.5f + hills[2] * 0.5f + stones[2] * 0.3f + grains[2] * 0.12f, 0.f, 1.f);
    // Varies how far the ink reaches, so that a straight walk leaves no straight edge.
    const float run = std::clamp(0.8f + Noise(place * 0.3f)[3] * 0.9f, 0.65f, 1.2f);
    const float around = Darkness(spread, within + Vec2{aside[0], aside[1]}, Blur);
    return {Over(cover(around * run), tideMarks(around)),
            cover(Darkness(light, within, BlurLittle) + ragged * rough)};
}

} // namespace

bool Fog::Hides(const Rect& part)
{
    return ForExplored(TileAt({part.x - rim, part.y - rim}),
                       TileAt({part.x + part.width + rim, part.y + part.height + rim}),
                       [](GridPos) { return false; });
}

float Fog::Light(GridPos pos) const
{
    if (!MaskTilemap::CheckPosExplored(pos))
        return 0;
    const GridPos least = TileAt(Corner(pos) * (1.f / chunkTiles)) * chunkTiles;
    const auto chunk = chunks.find(least);
    return chunk == chunks.end() ? 1 : chunk->second.light[Number(pos - least + GridPos{rim, rim})];
}

// Brightens the explored tiles a little, until they are clear; in a new chunk they are clear at once. True
// if anything changed.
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
    chunk.ink = chunk.paper = {};
    const auto [darkest, brightest] = std::ranges::minmax(chunk.light);
    if (darkest == 1 || brightest == 0)
        return;
    const std::vector<float> spread = Spread(chunk.light);
    const auto even = EvenTiles(chunk.light, spread);
    const int size = chunkTiles * pixelsPerTile + 2;
    Pixels ink(size, size), paper(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
        {
            const Vec2 within =
                (Corner({x, size - 1 - y}) - Vec2{0.5f, 0.5f}) * (1 / static_cast<float>(pixelsPerTile));
            if (const std::optional<std::uint32_t> plain = even[Number(TileAt(within) + GridPos{rim, rim})])
            {
                paper.At(x, y) = *plain;
                continue;
            }
            const Veil veil = VeilAt(Corner(least) + within, within + Vec2{rim, rim}, chunk.light, spread);
            ink.At(x, y) = Pixel(veil.ink);
            paper.At(x, y) = Pixel(veil.paper);
        }
    // Beneath plain paper there is no need of ink.
    chunk.ink = {Pictures::Make(std::move(ink)),
                 VeiledParts(even, [](const auto& plain) { return !plain.has_value(); })};
    chunk.paper = {Pictures::Make(std::move(paper)),
                   VeiledParts(even, [](const auto& plain) { return plain != 0u; })};
}

void Fog::DrawInk(Painter& painter, const Affine& place, const Rect& seen, float seconds)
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

    for (const auto& [least, chunk] : chunks)
        DrawLayer(painter, place, least, chunk.ink);
}

void Fog::DrawPaper(Painter& painter, const Affine& place) const
{
    for (const auto& [least, chunk] : chunks)
    {
        const Vec2 corner = Corner(least);
        if (!chunk.paper.picture && chunk.light.front() == 0)
            painter.Fill(place, {corner.x, corner.y, chunkTiles, chunkTiles}, Color::Hex(unlit));
        DrawLayer(painter, place, least, chunk.paper);
    }
}

void Fog::DrawLayer(Painter& painter, const Affine& place, GridPos least, const Layer& layer) const
{
    const auto pixels = static_cast<float>(pixelsPerTile);
    const Vec2 corner = Corner(least);
    for (const auto& [x, y, width, height] : layer.veiled)
        painter.DrawPart(
            layer.picture,
            {1 + x * pixels, 1 + (chunkTiles - y - height) * pixels, width * pixels, height * pixels}, place,
            {corner.x + x, corner.y + y, width, height});
}

void Fog::DrawClouds(Painter& painter, const Affine& place, const Rect& seen, float apart)
{
    const float size = apart / 4;
    const LandPicture cloud("暗云", place.a * size);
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
