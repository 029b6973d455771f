#pragma once

#include "PointerTarget.h"
#include "world/events/GameEventManager.h"
#include "world/painting/Fog.h"
#include "world/painting/Site.h"

namespace stage
{
class Slider;
}

// The picture of the mini map, in the box of its object: the same painting as the land's, small, to be zoomed
// and dragged. It never shows what lies beyond the land's edges.
class MiniMapCanvas : public stage::PointerTarget
{
public:
    static constexpr float minScale = 0.5f, maxScale = 1, usualScale = 0.8f;

    // The slider runs from 0, the largest zoom, to 1.
    explicit MiniMapCanvas(stage::Slider& slider);

    // Puts the party in the middle, at the usual zoom, and renews the marks.
    void ResetMiniMap();
    // Held within its limits; the slider follows.
    void SetMapScale(float value);
    float Scale() const { return scale; }
    // The part of the world that shows.
    stage::Rect Seen() const;
    const std::vector<MiniMapMark>& Marks() const { return marks; }
    void HearWheelAndKeys();

    void Draw(stage::Painter& painter, const stage::Affine& place) override;
    bool OnPress(int) override { return true; }
    bool OnDragBegin() override { return true; }
    void OnDrag(stage::Vec2 moved) override;

private:
    void OnHidden() override;
    void LookAtParty();
    float UnitsPerTile() const;
    // Returns where their plaques hang.
    std::vector<stage::Rect> DrawSites(stage::Painter& painter, const stage::Affine& place,
                                       const stage::Rect& seen) const;
    void DrawMarks(stage::Painter& painter, const stage::Affine& place,
                   const std::vector<stage::Rect>& plaques) const;

    stage::Slider& slider;
    float scale = usualScale;
    stage::Vec2 centre;

    const std::vector<Site> sites = Site::AllOf(Land::Get());
    std::vector<MiniMapMark> marks;
    std::optional<Fog> fog; // only while it shows
};
