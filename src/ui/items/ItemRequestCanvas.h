#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

// Asks whether to pay for something with items. The player can agree only if the party has them all.
class ItemRequestCanvas : public QuestionOf<ItemRequestCanvas>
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
