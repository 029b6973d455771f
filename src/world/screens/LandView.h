#pragma once

#include "Component.h"
#include "Handle.h"
#include "world/painting/Fog.h"
#include "world/painting/Site.h"
#include "world/screens/LandLife.h"

// Shows the land in the world map's scene: ground, towns, entrances, plaques and fog. Its object stays at the
// origin, so that a tile is one unit. What stands on the land takes its depth from WorldMapItem.
class LandView : public stage::Component
{
public:
    // For the camera: a tile is 64 pixels of 1080.
    static constexpr float cameraSize = 1080 / 64.f / 2;
    // For the scene's MaskTilemap: the lamp lights the land up to the upper edge of the view.
    static constexpr int exploreRadius = 8;

    // The places of the plaques that hang on the scene's land, or will as soon as their gates are explored.
    static std::vector<stage::Rect> Plaques();
    // The tile of the place whose plaque covers this point of the land.
    static std::optional<GridPos> NamedAt(stage::Vec2 point);
    // Whether the fog has left this tile, and covers no part of a figure that stands there.
    static bool Shows(GridPos pos);

private:
    void OnMade() override;
    void OnDestroyed() override;
    void DrawDark(stage::Painter& painter, const stage::Affine& place, const stage::Rect& part) const;

    static inline stage::Handle<LandView> ofScene;

    std::vector<Site> sites;
    LandLife life;
    Fog fog{14};
    double fogDrawnAt = 0;
};
