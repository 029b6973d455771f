#pragma once

#include "Box.h"
#include "Label.h"
#include "foundation/views/KeyBookmark.h"
#include "foundation/views/View.h"
#include "ui/items/ItemInfoText.h"

// Which buttons the tooltip offers.
enum class ItemInfoViewType
{
    Null,
    UseItem,           // 使用; for equipment the lock and 装备; for soul stones the lock
    ReplaceItem,       // the lock, 卸下, 更换
    ReplaceItemNoLock, // 卸下, 更换
    SelectItem,        // 选择
    UnselectItem,      // 取消
    BuyItem,           // 购买
    SellItem           // the lock, 出售
};

// The tooltip of items, beside their cell. With buttons it stays until the player presses one other than the
// lock, cancels, or clicks elsewhere. If it was opened by keys, the arrow keys then move among the buttons.
class ItemInfoView : public ViewOf<ItemInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/物品相关/ItemInfoCanvas";
    static constexpr bool lasting = false;

    // `gameCharacter`, whose worn pieces count towards the item's set, may be nullptr. Without a cell the
    // tooltip stays beside the last one. `buttonAction` gets the label of the pressed button; the lock's is
    // "锁定" or "解锁".
    static ItemInfoView& ShowInfoView(const GameItemPtr& gameItem, const GameCharacter* gameCharacter,
                                      stage::Object* itemCell, ItemInfoViewType type = ItemInfoViewType::Null,
                                      Action<const std::string&> buttonAction = {});
    // Of a kind, rather than a piece; nullptr changes nothing.
    static void ShowInfoView(const ItemData* itemData, stage::Object* itemCell);
    // Over a control instead of beside it.
    void PlaceAbove(stage::Object& control);

    static void HideInfo();
    static bool IsShowing() { return GetInstanceActive(); }
    static bool IsShowingFor(const stage::Object& itemCell);
    static bool OffersButtons();
    // nullptr while it is hidden, or shows a kind rather than a piece.
    static GameItemPtr ShownItem();

private:
    void OnMade() override;
    void OnFrame() override;
    bool OnInput() override;
    void OnClosed() override { keys.Return(); }

    void Fill(const ItemData& kind, int strengthenLevel, const ItemInfoText& text);
    void ShowLines(const std::vector<ItemInfoText::Line>& lines);
    void ShowButtons(const std::vector<std::string>& labels);
    void Press(std::string label);
    void PlaceBeside(stage::Object* itemCell);

    stage::Box* backRect = nullptr;
    stage::Object* buttonsPanel = nullptr;
    // The second is used if one column would be higher than the screen.
    CellList<stage::Label> firstColumn, secondColumn;
    stage::Handle<stage::Object> itemCellTransform;
    GameItemPtr gameItem;
    Action<const std::string&> buttonCallback;
    KeyBookmark keys;
};
