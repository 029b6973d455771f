#include "ui/items/ItemCell.h"

#include "Button.h"
#include "Canvas.h"
#include "Input.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Time.h"
#include "config/GameConfig.h"
#include "config/names/ItemIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/views/Hover.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemInfoView.h"
#include "ui/items/ItemStarView.h"
#include "ui/pictures/ItemPlates.h"

using namespace stage;

// What the cell's button doesn't hear: right clicks and drags.
class ItemCell::Handling : public PointerTarget
{
public:
    explicit Handling(ItemCell& cell_) : cell(cell_) {}

    bool OnPress(int button) override { return button == 1 && Owner().Get<Button>().Interactable(); }
    void OnClick(int) override { Run(cell.mouseDownRightCallback, cell); }

    bool OnDragBegin() override
    {
        if (!cell.dragEndCallback || !cell.shown || MeansTheList())
            return false;
        carries = true;
        dragImage = Templates::Make("Prefab/UI/物品相关/拖动", Scenes::Root());
        Bind<PictureBox>(*dragImage, "图标").Show(ItemPlates::PathOf(*cell.shown->itemData));
        ItemInfoView::HideInfo();
        return true;
    }
    void OnDrag(Vec2) override
    {
        if (dragImage)
            BindObject(*dragImage, "图标").position = Canvas::FromWindow(Input::Pointer());
    }
    void OnDragEnd() override
    {
        Drop();
        Run(cell.dragEndCallback, cell, Input::Pointer());
    }

private:
    // After a longer press, dragging scrolls the list instead of carrying the item, if the list can scroll.
    bool MeansTheList() const
    {
        constexpr float lingering = 0.3f;
        const auto* list = cell.Owner().FindAbove<ScrollView>();
        return cell.pressTime >= lingering && list && list->Overflow() != Vec2{};
    }
    void OnHidden() override { Drop(); }
    void OnFrame() override
    {
        if (!Pointer::Drags(*this))
            Drop(); // the cell was given another item on the way
    }
    void Drop()
    {
        if (std::exchange(carries, false) && dragImage)
            dragImage->Destroy();
    }

    ItemCell& cell;
    bool carries = false;
};

void ItemCell::OnMade()
{
    Owner().Get<Button>().clicked.Add([this] { OnClickLeft(); });
    Owner().Add<Handling>(*this);
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        OnEnter();
    };
    hover.left = [this]
    {
        OnExit();
    };
}

void ItemCell::showItem(const GameItemPtr& item, bool selected)
{
    const GameItemPtr known = item && item->itemData->index != ItemIndex::Item_null ? item : nullptr;
    if (known != shown)
    {
        clickTimes = 0;
        Pointer::IgnoreUntilSeen(Owner());
    }
    shown = known;
    shownSelected = selected;
    Owner().Get<Button>().SetInteractable(shown || type == ItemCellType::Equipment);
    BindObject(Owner(), "加号").SetActive(!shown && type == ItemCellType::Equipment);
    BindObject(Owner(), "所盛").SetActive(shown != nullptr);
    if (emptyFrame)
    {
        Owner().Get<Button>().face = ControlFace::Frame(shown ? "物品格" : emptyFrame);
        Owner().Get<Box>().tintBelow.a = 1; // an empty slot isn't paled, as its frame already differs
    }
    BindObject(Owner(), "架板").SetActive(type == ItemCellType::Trade || type == ItemCellType::Prestige);
    if (shown)
    {
        Bind<PictureBox>(Owner(), "图标").ShowInTurn(ItemPlates::PathOf(*shown->itemData));
        Bind<ItemStarView>(Owner(), "星级").ShowStar(*shown->itemData);
        Bind<Label>(Owner(), "数量").SetText(shown->GetCountString());
        ShowMarks(selected);
        ShowPrice();
    }
    ItemInfoView::HideInfo();
    Hover::Renew();
}

void ItemCell::ShowMarks(bool selected)
{
    const int strength = shown->strengthenLevel;
    Bind<Label>(Owner(), "强化").SetText(strength > 0 ? "+" + std::to_string(strength) : "");
    BindObject(Owner(), "锁").SetActive(shown->locked && type != ItemCellType::Equipment);
    BindObject(Owner(), "异变").SetActive(shown->IsEquipment() && shown->mutantAtrribute);
    BindObject(Owner(), "神话框").SetActive(shown->GetMythItem() != nullptr);
    BindObject(Owner(), "已选").SetActive(type == ItemCellType::ItemSelect && selected);
}

void ItemCell::ShowPrice()
{
    const bool sale = type == ItemCellType::Sale && shown->itemData->salability;
    const bool gold = sale || type == ItemCellType::Trade, priced = gold || type == ItemCellType::Prestige;
    BindObject(Owner(), "价签").SetActive(priced);
    if (!priced)
        return;
    Bind<PictureBox>(Owner(), "币种")
        .Show(gold ? GameConfig::GetGoldImage() : GameConfig::GetPrestigeImage());
    const int price = sale   ? shown->itemData->salesPrice
                      : gold ? shown->GetPrice()
                             : shown->GetPrestigePrice();
    Bind<Label>(Owner(), "价格").SetText(std::to_string(price));
}

GameCharacter* ItemCell::character() const
{
    return ActorInfoBaseView::CharacterOf(Owner());
}

bool ItemCell::AsksByTooltip() const
{
    return CommonTools::IsMobile() || Owner().Get<Hover>().UnderKeys();
}

void ItemCell::ShowItemInfo()
{
    ItemInfoView::ShowInfoView(shown, character(), &Owner());
}

void ItemCell::ShowItemInfo(ItemInfoViewType buttons, Action<const std::string&> action)
{
    const auto pressed = [cell = Handle<ItemCell>(this), action = std::move(action)](const std::string& label)
    {
        if (cell && (label == "锁定" || label == "解锁"))
            cell->LockSwitch();
        else if (cell)
            Run(action, label);
    };
    ItemInfoView::ShowInfoView(shown, character(), &Owner(), buttons, pressed);
}

void ItemCell::LockSwitch()
{
    shown->LockSwitch();
    Pointer::IgnoreUntilSeen(Owner()); // a double click must not undo it
    showItem(shown, shownSelected);
}

void ItemCell::ActAsSlot(Action<> pick, Action<> empty)
{
    type = ItemCellType::Equipment;
    emptyFrame = "空位";
    mouseDownLeftCallback = [pick, empty](ItemCell& cell)
    {
        if (cell.shown && cell.AsksByTooltip())
            cell.ShowItemInfo(ItemInfoViewType::ReplaceItemNoLock, [pick, empty](const std::string& label)
                              { Run(label == "卸下" ? empty : pick); });
        else
            Run(pick);
    };
    mouseDownRightCallback = [empty](ItemCell& cell)
    {
        if (cell.shown)
            Run(empty);
    };
    showItem(shown);
}

void ItemCell::OnClickLeft()
{
    if (!CommonTools::IsMobile() || !doubleClickCallback)
        Run(mouseDownLeftCallback, *this);
    else if (clickTimes++ == 0)
        clickIntervalTime = 0;
}

void ItemCell::OnFrame()
{
    const Button& button = Owner().Get<Button>();
    pressTime = Pointer::Holds(button) ? pressTime + Time::FrameSeconds() : 0;
    CountTaps();
}

void ItemCell::CountTaps()
{
    constexpr float doubleClickIntervalTime = 0.2f;
    if (clickTimes == 0 || (clickIntervalTime += Time::FrameSeconds()) < doubleClickIntervalTime)
        return;
    Run(std::exchange(clickTimes, 0) > 1 ? doubleClickCallback : mouseDownLeftCallback, *this);
}

void ItemCell::OnEnter()
{
    const bool tapDecides = CommonTools::IsMobile() && mouseDownLeftCallback;
    if (!shown || !needShowInfo || tapDecides || dragImage)
        return;
    ShowItemInfo();
}

void ItemCell::OnExit()
{
    if (!CommonTools::IsMobile() && ItemInfoView::IsShowingFor(Owner()) && !ItemInfoView::OffersButtons())
        ItemInfoView::HideInfo();
}

void ItemCell::OnHidden()
{
    clickTimes = 0;
    if (ItemInfoView::IsShowingFor(Owner()))
        ItemInfoView::HideInfo();
}
