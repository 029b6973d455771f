#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

// After a reforge: the old affixes beside the new ones.
class ReforgeCompleteView : public DialogOf<ReforgeCompleteView>
{
public:
    static constexpr const char* layout = "Prefab/UI/副本界面/重铸结果";

    // With `canRevert` the player may give the item its old rolls back. `closed` follows either way.
    static void ShowWith(GameItemPtr item, std::vector<RandomAttrData> randomDatas, bool canRevert,
                         Action<> closed);

private:
    void OnMade() override;
    void ShowEntryList(std::string_view column, const std::vector<RandomAttrData>& rolls);
    void Close(bool reverts);

    GameItemPtr reforged;
    std::vector<RandomAttrData> oldRolls;
    Action<> callback;
};
