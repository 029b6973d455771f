#pragma once

#include "foundation/views/DialogOf.h"
#include "ui/items/ItemCollectionView.h"

#include <optional>

struct BatchSelectData;
class SegmentControl;

// Asks the player to choose among some items: a present, a piece to wear, what to sell. The callback runs
// once, with the choice, which is empty if the player cancels. `character`, whose worn set pieces count in
// tooltips, may be nullptr.
// If one item is chosen for a character, the window leaves their sheet uncovered, which shows what the item
// would change. Pressing a control there cancels, then does what it always does.
class ItemSelectView : public DialogOf<ItemSelectView>
{
public:
    static constexpr const char* layout = "Prefab/UI/物品相关/物品选择";

    // The player may choose up to `maxCount`. Locked items are refused.
    static void ShowSelectItem(GameItemList items, int maxCount, Action<GameItemList> selelctCallback);
    // One of them.
    static void ShowSelectItem(GameItemList items, bool canSelectLockItem, GameCharacter* character,
                               Action<GameItemList> selelctCallback, const std::string& title = usualTitle);
    // Any number of unlocked ones, by hand or by the party's rule. Changes of the rule are kept in any case.
    static void ShowBatchSelectItem(GameItemList items, GameCharacter* character,
                                    Action<GameItemList> selelctCallback);

private:
    static constexpr const char* usualTitle = "选择物品";
    static ItemSelectView& Open(GameItemList items, int maxCount, GameCharacter* character,
                                Action<GameItemList> selelctCallback, const std::string& title = usualTitle);
    void OnMade() override;
    bool OnInput() override;
    void LieBesidePaper(bool beside);
    void ShowTab(int tab);
    void ShowSelection();
    void OnClickCell(ItemCell& cell);
    void OnClickItem(const GameItemPtr& item);
    void SelectBy(const BatchSelectData& rule);
    void Answer(GameItemList choice);
    bool IsSelected(const GameItemPtr& item) const;

    SegmentControl* segmentControl = nullptr;
    ItemCollectionView* collectionView = nullptr;
    GameItemList itemList;
    // The place of the last choice in itemList. When the same question comes again, the list is still
    // scrolled there, and the arrow keys begin there: players forge, socket or give away one thing after the
    // other. A question counts as the same if its limit and its first item are.
    std::optional<std::size_t> lastChoice;
    int maxSelectCount = 1;
    bool canSelectLockItem = false;
    Action<GameItemList> callback;
};
