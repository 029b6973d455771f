#pragma once

#include "config/names/ItemIndex.h"
#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

class SegmentControl;

// Feeds pills of experience to one of the party, and shows what a new level has brought.
class LevelUpView : public DialogOf<LevelUpView>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/角色升级Canvas";

    // Opens with this kind of pill selected.
    static void ShowView(GameActor& actor, ItemIndex pill = ItemIndex::经验丹_1);

private:
    void OnMade() override;
    void AddTab(int index);
    void ReloadView();
    // `count` pieces of the pill whose tab is selected.
    GameItemPtr Chosen() const;
    void ResetCount();
    void SetCount(int value);
    void OnClickQuicklyButton();
    void CostExpItem(const GameItemList& pills);
    void ShowLevelUpView(int oldLevel);
    void ShowPanel(bool result);

    SegmentControl* segmentControl = nullptr;
    GameActor* gameActor = nullptr;
    int count = 0;
    KeyBookmark keys; // where the keys were, while the result shows
};
