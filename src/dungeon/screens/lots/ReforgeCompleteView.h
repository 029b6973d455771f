#pragma once

#include "foundation/telling/Script.h"
#include "foundation/views/DialogOf.h"
#include "foundation/views/GainPanel.h"
#include "model/GameItem.h"

// After a reforge: the old affixes beside the new ones.
class ReforgeCompleteView : public QuestionOf<ReforgeCompleteView>, public GainPanel
{
public:
    static constexpr const char* layout = "Prefab/UI/副本界面/重铸结果";

    // `randomDatas` are the old rolls; the item has the new ones. With `canRevert` the player may give it
    // the old ones back. Answers whether they did, when the view is closed.
    static Reply<bool> ShowWith(GameItemPtr item, std::vector<RandomAttrData> randomDatas, bool canRevert);
    // Closes the view. False, and nothing happens, if the player has a choice to make.
    bool TakeAsRead() override;

private:
    void OnMade() override;
    void ShowEntryList(std::string_view column, const std::vector<RandomAttrData>& rolls);
    void Close(bool reverts);

    GameItemPtr reforged;
    std::vector<RandomAttrData> oldRolls;
    bool asks = false;
    Action<bool> callback;
};
