#include "world/screens/MiniMapCanvas.h"

#include "Box.h"
#include "Input.h"
#include "Slider.h"
#include "Time.h"
#include "config/names/VariableIndex.h"
#include "state/GameData.h"
#include "state/PartyPlace.h"
#include "world/MaskTilemap.h"
#include "world/WorldMapItem.h"
#include "world/painting/BakedLand.h"

using namespace stage;

namespace
{

// At the largest zoom the land is three canvases high.
constexpr float landHeight = 3 * 2160;
constexpr float finestPixelsPerTile = 12;
// It opens at once, and unrolls from the party outwards within a few frames.
constexpr std::size_t chunksPerFrame = 6;
// Stays when the map closes, with the chunks about the party, so that these are there at once the next time.
std::optional<BakedLand> bakedLand;

// Where a view of this length about `middle` begins, moved if need be so that it stays on the land.
float Kept(float middle, float length, float least, float extent)
{
    return std::max(least, std::min(middle - length / 2, least + extent - length));
}

} // namespace

MiniMapCanvas::MiniMapCanvas(Slider& slider_) : slider(slider_)
{
    slider.changed.Add([this](float value) { scale = std::lerp(maxScale, minScale, value); });
}

void MiniMapCanvas::LookAtParty()
{
    centre = WorldMapItem::GetPosWithTilemapLocation(GameParty::Pos());
    SetMapScale(usualScale);
}

void MiniMapCanvas::ResetMiniMap()
{
    LookAtParty();
    marks.clear();
    if (GameData::GetVariable(VariableIndex::魔劫降临主线) > 1)
        marks = GameEventManager::MiniMapMarks();
}

void MiniMapCanvas::OnHidden()
{
    LookAtParty();
    if (bakedLand)
        bakedLand->LetGoBeyond(Seen());
    fog.reset();
}

void MiniMapCanvas::SetMapScale(float value)
{
    slider.Set((maxScale - value) / (maxScale - minScale));
}

float MiniMapCanvas::UnitsPerTile() const
{
    return scale * landHeight / static_cast<float>(std::max(1, Land::Get().height));
}

Rect MiniMapCanvas::Seen() const
{
    const Vec2 size = Owner().Get<Box>().Size() * (1 / UnitsPerTile());
    const Rect land = Land::Get().Bounds();
    return {Kept(centre.x, size.x, land.x, land.width), Kept(centre.y, size.y, land.y, land.height), size.x,
            size.y};
}

void MiniMapCanvas::OnDrag(Vec2 moved)
{
    centre = Seen().Centre() - moved * (1 / UnitsPerTile());
}

void MiniMapCanvas::HearWheelAndKeys()
{
    if (const float wheel = Input::Axis("Mouse ScrollWheel"); wheel != 0)
        SetMapScale(scale + wheel);
    constexpr float unitsPerSecond = 1800;
    if (const Vec2 keys{Input::Axis("Horizontal"), Input::Axis("Vertical")}; keys != Vec2{})
        OnDrag(keys * (-unitsPerSecond * Time::FrameSeconds()));
}

void MiniMapCanvas::Draw(Painter& painter, const Affine& place)
{
    const Rect box = Owner().Get<Box>().Local(), seen = Seen();
    Affine world = place * Affine::Move({box.x, box.y}) * Affine::Scale(UnitsPerTile(), UnitsPerTile()) *
                   Affine::Move({-seen.x, -seen.y});
    world.tx = std::round(world.tx);
    world.ty = std::round(world.ty);
    const float pixelsPerTile = std::clamp(world.a * usualScale / scale, 4.f, finestPixelsPerTile);
    BakedLand& land = BakedLand::Of(bakedLand, pixelsPerTile);
    if (!fog)
        fog.emplace(6);

    painter.PushClip(place, box);
    painter.Fill(place, box, Color::Hex(0xf2dca6));
    land.Draw(painter, world, seen, chunksPerFrame);
    fog->DrawInk(painter, world, seen, Time::FrameSeconds());
    fog->DrawPaper(painter, world);
    Fog::DrawClouds(painter, world, seen, 20);
    DrawMarks(painter, world, DrawSites(painter, world, seen));
    painter.PopClip();
}

// Larger than life, and with names of one size at every zoom. Moves a name up or down if it would cover an
// earlier one.
std::vector<Rect> MiniMapCanvas::DrawSites(Painter& painter, const Affine& place, const Rect& seen) const
{
    const Rect about{seen.x - 12, seen.y - 20, seen.width + 24, seen.height + 24};
    std::vector<const Site*> known;
    for (const Site& site : sites)
        if (about.Contains(wash::Corner(site.pos)) && MaskTilemap::CheckPosExplored(site.pos))
            known.push_back(&site);
    for (const Site* site : known)
        site->Draw(painter, place, 1.4f);
    const float size = 92 / UnitsPerTile(), gap = 12 / UnitsPerTile();
    std::vector<Rect> plaques;
    for (const Site* site : known)
    {
        Rect hung = site->Plaque(size);
        float up = 0;
        for (const Rect& other : plaques)
            if (const Rect taken{other.x, other.y - gap, other.width, other.height + 2 * gap};
                !taken.Overlap(hung).Empty())
                up = hung.Centre().y < other.Centre().y ? taken.y - hung.y - hung.height
                                                        : taken.y + taken.height - hung.y;
        site->DrawPlaque(painter, place * Affine::Move({0, up}), size);
        hung.y += up;
        plaques.push_back(hung);
    }
    return plaques;
}

// Moves a mark aside if it would cover a name.
void MiniMapCanvas::DrawMarks(Painter& painter, const Affine& place, const std::vector<Rect>& plaques) const
{
    const auto draw = [&](std::string_view path, Vec2 at, float height, float below)
    {
        const PicturePtr picture = Pictures::Load(path);
        const float width =
            height * static_cast<float>(picture->Width()) / static_cast<float>(picture->Height());
        painter.Draw(picture, place, {at.x - width / 2, at.y - height * below, width, height});
    };
    for (const MiniMapMark& mark : marks)
    {
        const float height = std::max(mark.scale, 64 / UnitsPerTile());
        Vec2 at = WorldMapItem::GetPosWithTilemapLocation(mark.pos);
        for (const Rect& plaque : plaques)
            if (const Rect own{at.x - height / 2, at.y - height / 2, height,
                               (mark.taskFlag ? 2 : 1) * height};
                !plaque.Overlap(own).Empty())
                at.x =
                    at.x < plaque.Centre().x ? plaque.x - height / 2 : plaque.x + plaque.width + height / 2;
        draw(mark.picture, at, height, 0.5f);
        if (mark.taskFlag)
            draw("UIResource/地图事件/任务标", at, height, -0.5f);
    }
    draw("UIResource/舆图/标记/此处", WorldMapItem::GetPosWithTilemapLocation(GameParty::Pos()),
         128 / UnitsPerTile(), 0.1f);
}
