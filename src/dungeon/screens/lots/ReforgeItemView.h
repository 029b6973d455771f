#pragma once

#include "dungeon/SecretPlaceLot.h"
#include "foundation/telling/Script.h"
#include "ui/workshop/WorkView.h"

class ReforgeAtrributeEntryView;

// The anvil of a reforge station: the item, its affixes with their locks, and what the next reforge takes.
class ReforgeItemView : public WorkView
{
public:
    // Empties it for a station of this kind. Without a lot the work is free, and isn't counted.
    void ResetView(SecretPlaceLotType station, std::optional<SecretPlaceLot> stationLot);

private:
    void OnMade() override;
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    // Of soul stones, those in the sockets of the person on the screen come first.
    void Pick(Slot slot) override;
    bool PartyHas(const GameItem& piece) const override;
    bool ShowWork() override;
    void Work() override;
    static Script Reforge(stage::Handle<ReforgeItemView> view);
    bool CanRevert() const;
    GameItemList Cost() const;

    ReforgeAtrributeEntryView* atrributeEntryView = nullptr;
    ItemType things = ItemType::装备;
    std::optional<SecretPlaceLot> lot;
};
