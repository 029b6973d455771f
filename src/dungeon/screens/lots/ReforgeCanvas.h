#pragma once

#include "config/names/SecretPlaceLotType.h"
#include "dungeon/SecretPlaceLot.h"
#include "foundation/views/DialogOf.h"

class ItemCell;
class ReforgeItemView;
class SoulStoneSlotView;

// A reforge station: one of the party with their equipment or their soul stones, the anvil, and the bag.
class ReforgeCanvas : public DialogOf<ReforgeCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/副本界面/重铸Canvas";

    static void ShowReforgeCanvas(SecretPlaceLot lot) { Open(lot.LotType(), lot); }
    // For developers: anywhere, and for free.
    static void ShowDebugReforgeEquipment() { Open(SecretPlaceLotType::装备重铸, std::nullopt); }
    static void ShowDebugReforgeSoulStone() { Open(SecretPlaceLotType::魂石重铸, std::nullopt); }

private:
    static void Open(SecretPlaceLotType station, std::optional<SecretPlaceLot> lot);
    void OnMade() override;
    bool OnInput() override;
    void WireBackpack();

    GameCharacter& Character() const;
    void ShowCharacter(GameCharacter& character);
    void ShowSoulStones();
    void ReloadView();
    void UseItem(const GameItemPtr& item);
    void TakeOff(const GameItem& item);
    void DragEndCallback(ItemCell& itemCell, stage::Vec2 pos);

    ReforgeItemView* reforgeItemView = nullptr;
    SoulStoneSlotView* soulStoneSlotView = nullptr;
};
