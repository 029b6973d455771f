#pragma once

#include "Drawn.h"
#include "Picture.h"
#include "battle/BattleCrtl.h"

// What is marked on the ground: the coloured cells, the cell under the pointer, and a ring around whoever is
// selected.
class BattleSquares : public stage::Drawn
{
public:
    explicit BattleSquares(BattleCrtl& battle_) : battle(battle_) {}

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

    std::optional<GridPos> pointed;

private:
    void OnMade() override;
    void OnLateFrame() override;

    BattleCrtl& battle;
    std::map<GridPos, BattleCrtl::Highlight> highlights;
    std::map<GridPos, float> reach; // how strongly each of its cells shows
    std::map<BattleCrtl::Highlight, stage::PicturePtr> inlays;
    stage::PicturePtr corners, ring;
};
