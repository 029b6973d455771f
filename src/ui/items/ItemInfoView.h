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

// The tooltip of items, beside the cell that asked for it. With buttons it has the keys, if they opened it,
// and stays until a button is pressed, or cancel, or something outside it.
class ItemInfoView : public ViewOf<ItemInfoView>
{
public:
    static constexpr const char* layout = "Prefab/UI/物品相关/ItemInfoCanvas";
    static constexpr bool lasting = false;

    // The character's worn pieces count towards the item's set; there may be none. Without a cell it stands
    // beside the last one. The action hears the label of the button: the lock's is "锁定" or "解锁".
    static ItemInfoView& ShowInfoView(const GameItemPtr& gameItem, const GameCharacter* gameCharacter,
                                      stage::Object* itemCell, ItemInfoViewType type = ItemInfoViewType::Null,
                                      Action<const std::string&> buttonAction = {});
    // Of a kind that nobody owns; nullptr changes nothing.
    static void ShowInfoView(const ItemData* itemData, stage::Object* itemCell);
    // Over a control instead of beside it.
    void PlaceAbove(stage::Object& control);

    static void HideInfo();
    static bool IsShowing() { return GetInstanceActive(); }
    static bool IsShowingFor(const stage::Object& itemCell);
    static bool OffersButtons();
    // Null while it is hidden or shows a mere kind.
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
    // The second is for what would be higher than the screen.
    CellList<stage::Label> firstColumn, secondColumn;
    stage::Handle<stage::Object> itemCellTransform;
    GameItemPtr gameItem;
    Action<const std::string&> buttonCallback;
    KeyBookmark keys;
};
