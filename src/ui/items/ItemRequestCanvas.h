#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

// Asks whether the party will pay for something with items, and lets it only if it has them all.
class ItemRequestCanvas : public DialogOf<ItemRequestCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/装备与魂石/需要物品Canvas";

    // The callback comes when the player agrees; taking the items is up to it.
    static void ShowCanvas(const std::string& title, const GameItemList& gameItems, Action<> callback);

private:
    void OnMade() override;
    void OnClickConfirmButton();

    Action<> callback;
};
