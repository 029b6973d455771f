#pragma once

#include "Painter.h"
#include "world/painting/GroundWash.h"

#include <map>
#include <optional>

// The land as a painting of one scale, with its Scenery but without its Sites. It is baked in square chunks
// when they come near the view, and those far from it are let go. What lies deep in the fog isn't baked.
class BakedLand
{
public:
    static constexpr int chunkSize = 192; // pixels

    explicit BakedLand(float pixelsPerTile);
    // Returns `kept`, made anew if it is empty or has another scale.
    static BakedLand& Of(std::optional<BakedLand>& kept, float pixelsPerTile);

    // Draws the part `seen` of the world; `place` carries the world to target pixels. Missing chunks are
    // baked first: at most `limit`, from the middle outwards. The rest stays blank until the next call.
    void Draw(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen,
              std::size_t limit = SIZE_MAX);
    // Bakes one of the chunks that lie just outside a part of the world, so that a walk needn't wait for
    // them.
    void BakeAhead(const stage::Rect& seen);
    // Keeps only the chunks that were drawn last.
    void LetGoOfUnseen() { KeepOnly(shown); }
    // Keeps only those of a part of the world.
    void LetGoBeyond(const stage::Rect& part) { KeepOnly(Over(part, 0)); }
    // How many chunks it holds.
    std::size_t Baked() const { return chunks.size(); }

private:
    // Chunks count right and down from the world's origin.
    stage::Rect PartOf(GridPos chunk) const;
    std::vector<GridPos> Over(const stage::Rect& part, int rim) const;
    bool Wanted(GridPos chunk) const;
    void Bake(const std::vector<GridPos>& wanted);
    // The list is sorted.
    void KeepOnly(const std::vector<GridPos>& kept);

    float scale;
    GroundWash ground;
    std::map<GridPos, stage::PicturePtr> chunks;
    std::vector<GridPos> shown;
};
