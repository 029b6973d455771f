#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"

// Asks whether the party will pay for something with items, and lets it only if it has them all.
class ItemRequestCanvas : public ViewOf<ItemRequestCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/装备与魂石/需要物品Canvas";
    static constexpr bool lasting = false;

    // The callback comes when the player agrees; taking the items is up to it.
    static void ShowCanvas(const std::string& title, const GameItemList& gameItems, Action<> callback);

private:
    void OnMade() override;
    bool OnInput() override;
    void OnClickConfirmButton();

    Action<> callback;
};
