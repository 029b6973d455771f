#include "world/painting/Site.h"

#include "config/registries/CityConfig.h"
#include "config/registries/DungeonName.h"
#include "foundation/ThreadManager.h"
#include "world/painting/LandPicture.h"
#include "world/painting/Wash.h"

using namespace stage;

namespace
{

// Plaques are measured in 64ths of a tile.
constexpr float letterSize = 27, letterPitch = 29, plaqueWidth = 42, plaqueMargin = 11;

// From the middle of a gate to the east end of the walls about it.
float HalfWidth(const Land& land, GridPos gate)
{
    int tiles = 1;
    while (land.At(gate + GridPos{tiles + 1, 0}).block == Land::Block::墙)
        ++tiles;
    return static_cast<float>(tiles) + 0.6f;
}

// No plaque should hang over a road.
bool RoadBeside(const Land& land, GridPos gate, float aside)
{
    for (int up = 1; up <= 3; ++up)
        for (const float further : {1.f, 1.3f})
            if (land.At(wash::TileAt(wash::Corner(gate) +
                                     Vec2{0.5f + aside * further, static_cast<float>(up)}))
                    .block == Land::Block::路)
                return true;
    return false;
}

} // namespace

std::vector<Site> Site::AllOf(const Land& land)
{
    std::vector<Site> sites;
    const auto add = [&](GridPos pos, std::string picture) -> Site&
    {
        Site& site = sites.emplace_back();
        site.pos = pos;
        site.back = wash::Corner(pos).y + 0.9f;
        site.picture = std::move(picture);
        site.halfWidth = HalfWidth(land, pos);
        site.plaqueInWest = RoadBeside(land, pos, site.halfWidth) && !RoadBeside(land, pos, -site.halfWidth);
        return site;
    };
    for (const Land::Place& place : land.places)
    {
        Site& site = add(place.pos, "城镇/" + std::string(NameOf(place.index)));
        site.plaque = "UIResource/舆图/匾/朱";
        site.Name(CityConfig::GetCityName(place.index), Color::Hex(0xfff3d6));
    }
    for (const Land::Entrance& entrance : land.entrances)
    {
        const std::string picture = "入口/" + std::string(NameOf(entrance.index));
        Site& site = add(entrance.pos, LandPicture::Exists(picture) ? picture : "");
        site.plaque = "UIResource/舆图/匾/墨";
        site.named = &entrance.plaque;
        site.Name(DungeonName(entrance.index), Color::Hex(0xf4e2be));
    }
    for (const Land::Landmark& landmark : land.landmarks)
    {
        Site& site = add(landmark.pos, landmark.picture);
        site.shown = &landmark.when;
        site.flat = landmark.flat;
    }
    return sites;
}

// One letter to a line.
void Site::Name(std::string_view name, Color color)
{
    letters.SetStyle({.size = letterSize,
                      .color = color,
                      .bold = true,
                      .lineHeight = letterPitch / letterSize,
                      .alignX = AlignX::Centre});
    letters.SetBox({plaqueWidth, 0});
    letters.SetText(name);
}

Vec2 Site::Foot() const
{
    return wash::Corner(pos) + Vec2{0.5f, 0.15f};
}

void Site::ReadAhead(float pixelsPerTile) const
{
    if (!picture.empty())
        ThreadManager::RunTask([name = picture, pixelsPerTile] { LandPicture(name, pixelsPerTile); });
}

bool Site::IsHidden() const
{
    return picture.empty() || (shown && !shown->Holds());
}

void Site::Draw(Painter& painter, const Affine& place, float size) const
{
    if (!IsHidden())
        LandPicture(picture, place.a * size)
            .Draw(painter, place * Affine::Move(Foot()) * Affine::Scale(size, size));
}

Rect Site::Place() const
{
    if (IsHidden())
        return {};
    const Rect part = LandPicture(picture, 64).Footprint(); // as for drawing, so no other picture is read
    return {Foot().x + part.x, Foot().y + part.y, part.width, part.height};
}

Rect Site::Plaque(float size) const
{
    if (letters.Text().empty() || (named && !named->Holds()))
        return {};
    const float height = static_cast<float>(letters.Letters()) * letterPitch + 2 * plaqueMargin;
    const float pixel = size / 64;
    const Vec2 corner =
        Foot() + Vec2{plaqueInWest ? -halfWidth : halfWidth, halfWidth * 0.55f} * std::min(size, 1.4f);
    return {corner.x - (plaqueInWest ? plaqueWidth * pixel : 0), corner.y, plaqueWidth * pixel,
            height * pixel};
}

void Site::DrawPlaque(Painter& painter, const Affine& place, float size, float alpha) const
{
    const Rect hung = Plaque(size);
    if (hung.Empty())
        return;
    const Color tint{1, 1, 1, alpha};
    const float pixel = size / 64, height = hung.height / pixel;
    const Affine at = place * Affine::Move({hung.x, hung.y}) * Affine::Scale(pixel, pixel);
    painter.DrawFramed(Pictures::Load(plaque), at, {0, 0, plaqueWidth, height}, 24, 2 / 3.f, tint);
    letters.Draw(painter, at, {0, height - plaqueMargin}, tint);
}
