#include "world/screens/LandView.h"

#include "Drawn.h"
#include "Object.h"
#include "Time.h"
#include "world/MaskTilemap.h"
#include "world/WorldMapItem.h"
#include "world/painting/BakedLand.h"

using namespace stage;

namespace
{

constexpr float groundDepth = 1, flatDepth = 0.95f, lifeDepth = 0.9f, plaqueDepth = -0.4f;
// All of these lie over the night, which would turn them blue. The party's route, at 0.4, lies over the ink
// and under the dark.
constexpr float cranesDepth = 0.48f, inkDepth = 0.45f, darkDepth = 0.35f;

using Painting = std::function<void(Painter& painter, const Affine& place, const Rect& seen)>;

// A layer of the land. All layers are drawn at whole pixels, so that baked pictures stay sharp and no layer
// trembles against another.
class Sheet : public Drawn
{
public:
    explicit Sheet(Painting paint_) : paint(std::move(paint_)) {}

    void Draw(Painter& painter, const Affine& exactly) override
    {
        Affine place = exactly;
        place.tx = std::round(place.tx);
        place.ty = std::round(place.ty);
        const Vec2 least = place.Inverse()({0, painter.Size().y}), size = painter.Size() * (1 / place.a);
        paint(painter, place, {least.x, least.y, size.x, size.y});
    }

private:
    Painting paint;
};

// It outlives the scene, so that the land is there at once after a battle.
std::optional<BakedLand> bakedLand;

BakedLand& BakedLandFor(float pixelsPerTile)
{
    constexpr float finest = 96; // as the pictures are drawn
    while (pixelsPerTile > finest)
        pixelsPerTile /= 2;
    return BakedLand::Of(bakedLand, pixelsPerTile);
}

void PaintGround(Painter& painter, const Affine& place, const Rect& seen)
{
    BakedLand& ground = BakedLandFor(place.a);
    ground.Draw(painter, place, seen);
    ground.BakeAhead(seen);
}

// Its picture may reach into the view, or will after so many steps.
bool Near(const Site& site, const Rect& seen, float steps = 0)
{
    return Rect{seen.x - 4 - steps, seen.y - 5 - steps, seen.width + 8 + 2 * steps,
                seen.height + 6 + 2 * steps}
        .Contains(wash::Corner(site.pos));
}

// Its name can be read as soon as its gate is explored.
bool IsNamed(const Site& site)
{
    return MaskTilemap::CheckPosExplored(site.pos);
}

} // namespace

void LandView::OnDestroyed()
{
    if (bakedLand)
        bakedLand->LetGoOfUnseen();
}

void LandView::OnMade()
{
    ofScene = *this;
    const auto addSheet = [this](float depth, Painting paint) -> Object&
    {
        Object& sheet = Owner().AddChild("land");
        sheet.position.z = depth;
        sheet.Add<Sheet>(std::move(paint));
        return sheet;
    };

    addSheet(groundDepth, PaintGround);
    addSheet(lifeDepth, [this](Painter& painter, const Affine& place, const Rect& seen)
             { life.Draw(painter, place, seen); })
        .name = "life";
    sites = Site::AllOf(Land::Get());
    for (const Site& site : sites)
        addSheet(
            site.flat ? flatDepth : WorldMapItem::GetPosZ(site.back),
            [this, &site, wasComing = false](Painter& painter, const Affine& place, const Rect& seen) mutable
            {
                const bool coming = Near(site, seen, 3);
                if (Near(site, seen))
                {
                    site.Draw(painter, place, 1);
                    // The fog's own sheet lies under this picture, so the fog is drawn on it here, but not
                    // on people in front of it.
                    DrawDark(painter, place, site.Place());
                }
                else if (coming && !wasComing)
                    site.ReadAhead(place.a);
                wasComing = coming;
            });
    addSheet(plaqueDepth,
             [this](Painter& painter, const Affine& place, const Rect& seen)
             {
                 for (const Site& site : sites)
                     if (Near(site, seen) && IsNamed(site))
                         site.DrawPlaque(painter, place, 1, fog.Light(site.pos));
             });
    addSheet(cranesDepth, [this](Painter& painter, const Affine& place, const Rect& seen)
             { life.DrawCranes(painter, place, seen); })
        .name = "life";
    addSheet(inkDepth,
             [this](Painter& painter, const Affine& place, const Rect& seen)
             {
                 fog.DrawInk(painter, place, seen,
                             static_cast<float>(Time::Now() - std::exchange(fogDrawnAt, Time::Now())));
             });
    addSheet(darkDepth, [this](Painter& painter, const Affine& place, const Rect& seen)
             { DrawDark(painter, place, seen); });
}

void LandView::DrawDark(Painter& painter, const Affine& place, const Rect& part) const
{
    painter.PushClip(place, part);
    fog.DrawPaper(painter, place);
    Fog::DrawClouds(painter, place, part, 4);
    painter.PopClip();
}

bool LandView::Shows(GridPos pos)
{
    if (!ofScene || ofScene->fog.Light(pos) < 1)
        return false;
    const GridPos above = pos + GridPos{0, 1};
    if (ofScene->fog.Light(above) == 1)
        return true;
    // The dark on a town would cut off the head of whoever stands behind it.
    const Rect head{wash::Corner(above).x + 0.2f, wash::Corner(above).y, 0.6f, 0.8f};
    return std::ranges::none_of(ofScene->sites,
                                [&](const Site& site)
                                {
                                    return Near(site, head) &&
                                           site.back < WorldMapItem::GetPosWithTilemapLocation(pos).y &&
                                           !site.Place().Overlap(head).Empty();
                                });
}

std::vector<Rect> LandView::Plaques()
{
    std::vector<Rect> places;
    if (ofScene)
        for (const Site& site : ofScene->sites)
            if (const Rect place = site.Plaque(1); !place.Empty())
                places.push_back(place);
    return places;
}

std::optional<GridPos> LandView::NamedAt(Vec2 point)
{
    if (ofScene)
        for (const Site& site : ofScene->sites)
            if (site.Plaque(1).Contains(point) && IsNamed(site))
                return site.pos;
    return std::nullopt;
}
