#pragma once

#include "dungeon/SecretPlaceLot.h"
#include "foundation/views/DialogOf.h"

// One box, with its price while it is closed.
class BlindBoxCell : public stage::Component
{
public:
    void SetBindBox(const std::string& kind, bool isOpen, int gold);

    Action<> callback;

private:
    void OnMade() override;
};

// The blind boxes of a lot. Each one that is opened doubles the price of the rest.
class BlindBoxCanvas : public DialogOf<BlindBoxCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/副本界面/盲盒Canvas";

    // The lot must have its boxes; `cost` is that of the first.
    static void ShowBlindBoxCanvas(SecretPlaceLot lot, int cost);

private:
    void OnMade() override;
    bool OnInput() override;
    std::vector<BlindBoxData>& Boxes() const { return lot->Data().blindBoxes.value(); }
    int OpenCost() const;
    void RefreshBlindBoxList();
    void OpenBox(std::size_t place);

    CellList<BlindBoxCell> blindBoxCells;
    std::optional<SecretPlaceLot> lot;
    int baseCost = 0;
};
