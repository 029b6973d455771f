#include "world/painting/BakedLand.h"

#include "Brush.h"
#include "Workers.h"
#include "world/painting/Fog.h"
#include "world/painting/LandPicture.h"
#include "world/painting/Scenery.h"

#include <set>

using namespace stage;
using namespace wash;

namespace
{

const std::vector<Stretch>& TheRoads()
{
    static const std::vector<Stretch> roads = TraceRoads(Land::Get());
    return roads;
}

const Scenery& TheScenery()
{
    static const Scenery scenery(Land::Get(), TheRoads());
    return scenery;
}

using Stamps = std::vector<Scenery::Stamp>;

// By their numbers; empty for those that none of the stamps needs.
std::vector<LandPicture> LoadPictures(const std::vector<Stamps>& lists, float pixelsPerTile)
{
    const std::vector<std::string>& paths = TheScenery().Pictures();
    std::set<std::size_t> once;
    for (const Stamps& stamps : lists)
        for (const Scenery::Stamp& stamp : stamps)
            once.insert(stamp.picture);
    const std::vector<std::size_t> needed(once.begin(), once.end());
    std::vector<LandPicture> pictures(paths.size());
    Workers::Share(static_cast<int>(needed.size()),
                   [&](int piece)
                   {
                       const std::size_t number = needed[static_cast<std::size_t>(piece)];
                       pictures[number] = LandPicture(paths[number], pixelsPerTile);
                   });
    return pictures;
}

void Press(const Stamps& stamps, const std::vector<LandPicture>& pictures, const Affine& place,
           Pixels& pixels)
{
    DisplayList list(pixels.width, pixels.height);
    for (const Scenery::Stamp& stamp : stamps)
        pictures[stamp.picture].Draw(list, place * Affine::Move(stamp.foot) * Affine::Turn(stamp.turn) *
                                               Affine::Scale(stamp.scale.x, stamp.scale.y));
    for (const DisplayList::Item& item : list.Items())
        Brush(item, {0, 1, 2, 3}).Paint(pixels, item.covered);
}

} // namespace

BakedLand::BakedLand(float pixelsPerTile) : scale(pixelsPerTile), ground(Land::Get(), TheRoads(), scale) {}

BakedLand& BakedLand::Of(std::optional<BakedLand>& kept, float pixelsPerTile)
{
    if (!kept || std::abs(kept->scale - pixelsPerTile) > 0.001f)
        kept.emplace(pixelsPerTile);
    return *kept;
}

Rect BakedLand::PartOf(GridPos chunk) const
{
    const float size = chunkSize / scale;
    return {Corner(chunk).x * size, -(Corner(chunk).y + 1) * size, size, size};
}

std::vector<GridPos> BakedLand::Over(const Rect& part, int rim) const
{
    const GridPos first = TileAt(Vec2{part.x, -part.y - part.height} * (scale / chunkSize));
    const GridPos last = TileAt(Vec2{part.x + part.width, -part.y} * (scale / chunkSize));
    std::vector<GridPos> over;
    for (int x = first.x - rim; x <= last.x + rim; ++x)
        for (int y = first.y - rim; y <= last.y + rim; ++y)
            over.push_back({x, y});
    return over;
}

bool BakedLand::Wanted(GridPos chunk) const
{
    return !chunks.contains(chunk) && !Fog::Hides(PartOf(chunk));
}

void BakedLand::Bake(const std::vector<GridPos>& wanted)
{
    if (wanted.empty())
        return;
    std::vector<Stamps> stamps;
    for (const GridPos chunk : wanted)
        stamps.push_back(TheScenery().Near(PartOf(chunk)));
    const std::vector<LandPicture> pictures = LoadPictures(stamps, scale);

    std::vector<PicturePtr> baked(wanted.size());
    Workers::Share(static_cast<int>(wanted.size()),
                   [&](int piece)
                   {
                       const auto i = static_cast<std::size_t>(piece);
                       const GridPos corner = wanted[i] * chunkSize;
                       Pixels pixels = ground.Paint(corner, chunkSize);
                       Press(stamps[i], pictures,
                             Affine::Move(Corner(corner) * -1) * Affine::Scale(scale, -scale), pixels);
                       baked[i] = Pictures::Make(std::move(pixels));
                   });
    for (std::size_t i = 0; i < wanted.size(); ++i)
        chunks[wanted[i]] = std::move(baked[i]);
}

void BakedLand::KeepOnly(const std::vector<GridPos>& kept)
{
    std::erase_if(chunks, [&](const auto& chunk) { return !std::ranges::binary_search(kept, chunk.first); });
}

void BakedLand::Draw(Painter& painter, const Affine& place, const Rect& seen, std::size_t limit)
{
    KeepOnly(Over(seen, 1));
    shown = Over(seen, 0);
    std::vector<GridPos> wanted;
    std::ranges::copy_if(shown, std::back_inserter(wanted), [&](GridPos chunk) { return Wanted(chunk); });
    std::ranges::sort(wanted, {},
                      [&](GridPos chunk) { return (PartOf(chunk).Centre() - seen.Centre()).Length(); });
    wanted.resize(std::min(wanted.size(), limit));
    Bake(wanted);
    for (const GridPos chunk : shown)
        if (const auto baked = chunks.find(chunk); baked != chunks.end())
            painter.Draw(baked->second, place * Affine::Scale(chunkSize / scale, chunkSize / scale),
                         {Corner(chunk).x, -Corner(chunk).y - 1, 1, 1});
}

void BakedLand::BakeAhead(const Rect& seen)
{
    for (const GridPos chunk : Over(seen, 1))
        if (Wanted(chunk))
            return Bake({chunk});
}
