#pragma once

#include "foundation/telling/Script.h"
#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

class ItemCell;
class SegmentControl;
class SoulStoneView;
class WorkView;

// The workshop: one of the party and the bag, and between them either the five works of the forge or that
// person's soul stones. It opens on the first of the party.
class EquipmentOptimizeCanvas : public DialogOf<EquipmentOptimizeCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/装备与魂石/装备打造Canvas";

    // 0 strengthening, 1 binding, 2 reforging, 3 moving a mutation, 4 granting a myth.
    static void ShowOptimizeView(int index);
    static void ShowSoulStoneCanvas();

private:
    void OnMade() override;
    bool OnInput() override;
    void WireTabs();
    void WireBackpack();
    void Open(bool forSoulStones);

    GameCharacter& Character() const;
    // Nullptr while the soul stones show.
    WorkView* CurrentWork() const;
    void ShowCharacter(GameCharacter& character);
    void ReloadView();
    void UseItem(const GameItemPtr& item);
    void DragEndCallback(ItemCell& itemCell, stage::Vec2 pos);
    void TakeOff(const GameItem& item);

    SegmentControl* segmentControl = nullptr;
    std::vector<WorkView*> works;
    SoulStoneView* soulStoneView = nullptr;
};

// For the forge of a place: asks which work the player wants, and opens its screen. The script doesn't wait
// until that is closed.
Script ShowEquipmentOptimize();
