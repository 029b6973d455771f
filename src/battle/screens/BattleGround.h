#pragma once

#include "Drawn.h"
#include "Picture.h"

#include <string>
#include <utility>
#include <vector>

class BattleGrid;

// The picture of a battle map, for an object at the scene's origin. It draws backdrop, ground and paving,
// behind everybody; obstacles and props become children of its object and stand among the units.
class BattleGround : public stage::Drawn
{
public:
    explicit BattleGround(const BattleGrid& grid);

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    struct Flat
    {
        stage::PicturePtr picture;
        stage::Rect area;
        stage::Color tint;
        bool mirrored = false;
        bool lozenge = false; // its corners are empty
    };
    struct Upright
    {
        std::string kind;
        stage::Vec2 foot, scale;
    };

    void OnMade() override;
    void LayPools(const BattleGrid& grid);
    void LayPaving(const BattleGrid& grid);
    void NoteUprights(const BattleGrid& grid);
    void StandUp(const Upright& upright);

    const std::string backdropName;
    stage::Color light;
    stage::PicturePtr painting; // the dungeon's, until OnMade gives it to a DungeonBackdrop
    std::vector<Flat> flats;    // the lowest first
    std::vector<Upright> uprights;
    // Pictures of pools with moving details (PictureLife.h), and their upper left corners.
    std::vector<std::pair<std::string, stage::Vec2>> waters;
};
