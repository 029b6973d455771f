#include "ui/items/ItemInfoView.h"

#include "Button.h"
#include "Input.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "config/GameConfig.h"
#include "config/names/ItemIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/views/Floating.h"
#include "foundation/views/KeyWalk.h"
#include "state/progress/ExpItems.h"
#include "ui/items/ItemStarView.h"
#include "ui/items/TooltipKeepOut.h"
#include "ui/pictures/ItemPlates.h"

#include <span>

using namespace stage;

namespace
{

using Labels = std::vector<std::string>;
using Line = ItemInfoText::Line;

Labels LabelsOf(const GameItem& item, ItemInfoViewType type)
{
    const std::string lock = item.locked ? "解锁" : "锁定";
    const ItemType kind = item.itemType();
    const bool worn = item.IsEquipment() || kind == ItemType::魂石;
    const bool usable = kind == ItemType::药品 || kind == ItemType::丹药 || kind == ItemType::消耗品 ||
                        item.itemIndex == ItemIndex::传送符 || item.itemIndex == ItemIndex::神器秘典 ||
                        item.IsBreachStone() || std::ranges::count(ExpItems::pills, item.itemIndex) > 0;
    switch (type)
    {
        using enum ItemInfoViewType;
    case UseItem:
        if (worn)
            return item.IsEquipment() ? Labels{lock, "装备"} : Labels{lock};
        return usable ? Labels{"使用"} : Labels{};
    case ReplaceItem:
        return worn ? Labels{lock, "卸下", "更换"} : Labels{};
    case ReplaceItemNoLock:
        return worn ? Labels{"卸下", "更换"} : Labels{};
    case SelectItem:
        return {"选择"};
    case UnselectItem:
        return {"取消"};
    case BuyItem:
        return {"购买"};
    case SellItem:
        return worn ? Labels{lock, "出售"} : Labels{"出售"};
    case Null:
        break;
    }
    return {};
}

void Write(Label& label, const std::string& text, Color color, float size)
{
    TextStyle style = label.Style();
    style.color = color;
    style.size = size;
    label.SetStyle(style);
    label.SetText(text);
}

void ShowLine(Label& label, const Line& line)
{
    constexpr float gap = 16, pictureWidth = 68, bareRuleSize = 16;
    const float size = CommonTools::IsMobile() ? 46 : 44;
    Object& row = label.Owner();
    const bool bare = line.text.empty();
    Write(label, bare ? " " : line.text, line.color, bare ? bareRuleSize : size);
    label.SetMargins({.left = line.picture.empty() ? 0 : pictureWidth, .top = line.heading ? gap : 0});
    Label& value = Bind<Label>(row, "数值");
    Write(value, line.value, line.color, size);
    // A long name with all its studs is set smaller, to stay clear of the number.
    const float room = row.Get<Box>().Size().x - gap - value.Needed(Axis::Across);
    if (const float needed = label.Needed(Axis::Across); !line.value.empty() && needed > room)
        Write(label, line.text, line.color, size * room / needed);

    BindObject(row, "小图").SetActive(!line.picture.empty());
    if (!line.picture.empty())
        Bind<PictureBox>(row, "小图").Show(line.picture);
    Box& rule = Bind<Box>(row, "细线");
    rule.Owner().SetActive(line.heading);
    if (line.heading)
        rule.SetLength(Axis::Across, row.Get<Box>().Size().x - (bare ? 0 : label.Needed(Axis::Across) + gap));
}

// The heading that divides the lines most evenly.
std::size_t MiddleHeading(const std::vector<Line>& lines, const std::vector<float>& tops)
{
    const auto off = [&](std::size_t line)
    {
        return std::abs(tops[line] - tops.back() / 2);
    };
    std::size_t middle = lines.size();
    for (std::size_t i = 1; i < lines.size(); i++)
        if (lines[i].heading && off(i) < off(middle))
            middle = i;
    return middle;
}

} // namespace

void ItemInfoView::OnMade()
{
    backRect = &Bind<Box>(Owner(), "浮框");
    buttonsPanel = &BindObject(Owner(), "按钮");
    firstColumn = {BindObject(Owner(), "左栏"), "Prefab/UI/物品相关/说明行"};
    secondColumn = {BindObject(Owner(), "右栏"), "Prefab/UI/物品相关/说明行"};
    for (const auto& button : buttonsPanel->Children())
        button->Get<Button>().clicked.Add([this, label = button->FindBelow<Label>()]
                                          { Press(label->Text()); });
}

ItemInfoView& ItemInfoView::ShowInfoView(const GameItemPtr& gameItem, const GameCharacter* gameCharacter,
                                         Object* itemCell, ItemInfoViewType type,
                                         Action<const std::string&> buttonAction)
{
    ItemInfoView& view = GetInstance();
    if (gameItem && gameItem->itemData->index != ItemIndex::Item_null)
    {
        view.gameItem = gameItem;
        view.buttonCallback = std::move(buttonAction);
        view.Fill(*gameItem->itemData, gameItem->strengthenLevel, ItemInfoText(*gameItem, gameCharacter));
        view.ShowButtons(LabelsOf(*gameItem, type));
    }
    view.PlaceBeside(itemCell);
    return view;
}

void ItemInfoView::ShowInfoView(const ItemData* itemData, Object* itemCell)
{
    if (!itemData)
        return;
    ItemInfoView& view = GetInstance();
    view.gameItem = nullptr;
    view.Fill(*itemData, 0, ItemInfoText(*itemData));
    view.ShowButtons({});
    view.PlaceBeside(itemCell);
}

void ItemInfoView::HideInfo()
{
    if (ItemInfoView* view = Newest())
        view->Hide();
}

bool ItemInfoView::IsShowingFor(const Object& itemCell)
{
    return IsShowing() && Newest()->itemCellTransform.Get() == &itemCell;
}

bool ItemInfoView::OffersButtons()
{
    return IsShowing() && Newest()->buttonsPanel->Active();
}

GameItemPtr ItemInfoView::ShownItem()
{
    return IsShowing() ? Newest()->gameItem : nullptr;
}

void ItemInfoView::Fill(const ItemData& kind, int strengthenLevel, const ItemInfoText& text)
{
    Show();
    Bind<PictureBox>(Owner(), "品色").tint = GameConfig::GetItemTitleColor(kind.grade);
    Bind<PictureBox>(Owner(), "图标").Show(ItemPlates::PathOf(kind));
    Bind<ItemStarView>(Owner(), "星级").ShowStar(kind);
    Bind<Label>(Owner(), "强化").SetText(strengthenLevel > 0 ? "+" + std::to_string(strengthenLevel) : "");
    Bind<Label>(Owner(), "名称").SetText(kind.Name());
    Bind<Label>(Owner(), "类型").SetText("类型：" + std::string(kind.GetTypeString()));
    Bind<Label>(Owner(), "品级").SetText(GameConfig::GetItemColorString(kind.grade));
    ShowLines(text.lines);
}

void ItemInfoView::ShowLines(const std::vector<Line>& lines)
{
    constexpr float room = 1680; // the height that the screen leaves for the lines
    std::vector<float> tops{0};
    firstColumn.Show(lines,
                     [&](Label& label, const Line& line)
                     {
                         ShowLine(label, line);
                         tops.push_back(tops.back() + label.Needed(Axis::Down));
                     });
    const std::size_t first = tops.back() > room ? MiddleHeading(lines, tops) : lines.size();
    firstColumn.HideFrom(first);
    secondColumn.Show(std::span(lines).subspan(first), ShowLine);
    BindObject(Owner(), "右栏").SetActive(first < lines.size());
}

void ItemInfoView::ShowButtons(const Labels& labels)
{
    const auto& buttons = buttonsPanel->Children();
    for (std::size_t i = 0; i < buttons.size(); i++)
    {
        buttons[i]->SetActive(i < labels.size());
        Bind<Label>(*buttons[i], "Text").SetText(i < labels.size() ? labels[i] : "");
    }
    buttonsPanel->SetActive(!labels.empty());
    // Without buttons, the tooltip lets the mouse reach the cells beneath.
    backRect->Owner().Get<PointerTarget>().Enable(!labels.empty() || CommonTools::IsMobile());
    if (labels.empty() || buttons.size() < labels.size() || !Control::UnderKeys())
        return;
    keys.Mark();
    Control::PutKeysOn(&buttons[labels.size() - 1]->Get<Button>());
}

void ItemInfoView::Press(std::string label)
{
    const auto callback = buttonCallback;
    const GameItemPtr item = gameItem;
    const bool locks = label == "锁定" || label == "解锁";
    if (!locks)
        Hide();
    Run(callback, label);
    if (!locks)
        return;
    Bind<Label>(*buttonsPanel, "Text").SetText(label == "锁定" ? "解锁" : "锁定");
    Pointer::IgnoreUntilSeen(*buttonsPanel);
}

void ItemInfoView::PlaceBeside(Object* itemCell)
{
    if (itemCell)
        itemCellTransform = itemCell;
    if (!itemCellTransform)
        return;
    const TooltipKeepOut* keepOut = itemCellTransform->FindAbove<TooltipKeepOut>();
    Floating::PlaceBeside(*backRect, itemCellTransform->Get<Box>(),
                          keepOut ? keepOut->spared.Get() : nullptr);
}

void ItemInfoView::PlaceAbove(Object& control)
{
    itemCellTransform = control;
    Floating::PlaceAbove(*backRect, control.Get<Box>());
}

void ItemInfoView::OnFrame()
{
    if (!Input::ButtonDown(0) || !(CommonTools::IsMobile() || OffersButtons()))
        return;
    // A tap on the tooltip's own cell is left to that cell, where a second tap may use the item.
    const Vec2 at = Input::Pointer();
    if (!backRect->UnderPoint(at) && !(itemCellTransform && itemCellTransform->Get<Box>().UnderPoint(at)))
        Hide();
}

bool ItemInfoView::OnInput()
{
    return OffersButtons() && HideOrWalk(Input::ActionDown("Cancel"));
}
