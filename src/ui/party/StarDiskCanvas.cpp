#include "ui/party/StarDiskCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Keys.h"
#include "Label.h"
#include "PictureBox.h"
#include "config/GameConfig.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyPurse.h"
#include "ui/party/StarDiskCell.h"
#include "ui/party/StraightLine.h"
#include "ui/pictures/ItemPlates.h"

using namespace stage;

// What a star gives at this level, and at the next if there is one.
static std::string BonusText(const StarDiskItem& star, int level)
{
    const bool grows = level < star.maxLevel;
    if (star.attributeEntries.empty())
        return (star.index == StarDiskIndex::助战位 ? "助战位解锁+" : "出战人数+") + std::to_string(level) +
               (grows ? "→+" + std::to_string(level + 1) : "");
    std::string text;
    for (const AttributeEntry& entry : star.attributeEntries)
    {
        const auto at = [&](int times)
        {
            return AttributeEntry{entry.type, entry.value * static_cast<float>(times)}.GetEntryValueString();
        };
        text += std::string(entry.GetEntryString()) + at(level) + (grows ? "→" + at(level + 1) : "") + "\n";
    }
    return text + "当前等级：" + std::to_string(level);
}

static StarDiskCell* StarUnderKeys()
{
    const Control* lead = Control::UnderKeys();
    return lead ? lead->Owner().Find<StarDiskCell>() : nullptr;
}

void StarDiskCanvas::ShowView()
{
    StarDiskCanvas& view = GetInstance();
    view.chart = {};
    view.Show();
    view.SelectStarCell(nullptr);
    KeyWalk::BeginAt(Bind<Button>(view.Owner(), NameOf(StarDiskIndex::出战人数Ⅰ)));
}

void StarDiskCanvas::OnMade()
{
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
    {
        StarDiskCell* cell = &BindObject(Owner(), star.Name()).Add<StarDiskCell>(star);
        cell->Owner().Get<Button>().clicked.Add([this, cell] { SelectStarCell(cell); });
        starDiskCells[index] = cell;
    }
    DrawLines();
    Bind<PictureBox>(Owner(), "星石").Show(ItemPlates::PathOf(*ItemConfig::GetItemData(ItemIndex::星石)));
    OnClick(Owner(), "升级", [this] { OnClickLevelUp(); });
    OnClick(Owner(), "降级", [this] { OnClickLevelDown(); });
    OnClick(Owner(), "保存", [this] { OnClickSave(); });
    OnClick(Owner(), "重置", [this] { OnClickReset(); });
    OnClick(Owner(), "关闭", [this] { Exit(); });
}

// The first star of each branch is joined to the pole star in the middle.
void StarDiskCanvas::DrawLines()
{
    Object& lineContent = BindObject(Owner(), "连线");
    const auto join = [&](Vec2 start, StarDiskCell& cell)
    {
        cell.lines.push_back(&Templates::Make("Prefab/UI/星图/直线", lineContent).Add<StraightLine>());
        cell.lines.back()->SetStraightLine(start, cell.Owner().position);
    };
    for (const auto& [index, cell] : starDiskCells)
    {
        if (cell->starDiskItem.previousIndexList.empty())
            join({}, *cell);
        for (const StarDiskIndex next : cell->starDiskItem.nextIndexList)
            join(cell->Owner().position, *starDiskCells.at(next));
    }
}

bool StarDiskCanvas::OnInput()
{
    if (!Input::ActionDown("Cancel") && !ShortcutKeyManager::CheckKeysDown(ShortcutType::StarDisk))
        HearKeysOnStars();
    else if (selectStarCell)
        SelectStarCell(nullptr);
    else
        Exit();
    return true;
}

// Moving the arrow keys to a star also selects it. Then submit raises its level and backspace lowers it.
void StarDiskCanvas::HearKeysOnStars()
{
    if (Input::ActionDown("Tab"))
    {
        const bool goesBack = selectStarCell && Control::UnderKeys() && !StarUnderKeys();
        Control::PutKeysOn(&(goesBack ? selectStarCell->Owner() : BindObject(Owner(), "保存")).Get<Button>());
    }
    else if (Input::KeyDown(keyBackspace) || Input::KeyDown(keyDelete))
        Bind<Button>(Owner(), "降级").Click();
    else if (Input::ActionDown("RVSubmit") && selectStarCell &&
             (!Control::UnderKeys() || StarUnderKeys() == selectStarCell))
        Bind<Button>(Owner(), "升级").Click();
    else if (KeyWalk::Step(Owner()) && StarUnderKeys())
        SelectStarCell(StarUnderKeys());
}

void StarDiskCanvas::RefreshView()
{
    for (const auto& [index, cell] : starDiskCells)
        cell->ReloadCell(chart, cell == selectStarCell);
    Bind<Label>(Owner(), "星点").SetText(std::to_string(chart.FreePoints()));
    UpdateSelectItemView();
    UpdateGoldCost();
}

void StarDiskCanvas::UpdateSelectItemView()
{
    Object& panel = BindObject(Owner(), "详情");
    panel.SetActive(selectStarCell != nullptr);
    BindObject(Owner(), "引言").SetActive(!selectStarCell);
    Bind<Button>(panel, "升级")
        .SetInteractable(selectStarCell && chart.CanRaise(selectStarCell->starDiskItem));
    Bind<Button>(panel, "降级")
        .SetInteractable(selectStarCell && chart.CanLower(selectStarCell->starDiskItem));
    if (!selectStarCell)
        return;
    const StarDiskItem& star = selectStarCell->starDiskItem;
    Bind<Label>(panel, "名称").SetText(star.Name());
    Bind<Label>(panel, "效果").SetText(BonusText(star, chart.Level(star)));
    const std::string cost = "每级需要：" + std::to_string(star.starPointCost);
    const bool lacksStones = chart.Level(star) < star.maxLevel && chart.FreePoints() < star.starPointCost;
    Bind<Label>(panel, "每级")
        .SetText(lacksStones ? CommonTools::GetColorTextString(GameConfig::NotEnoughColor, cost) : cost);
    Bind<Label>(panel, "前置")
        .SetText(star.previousIndexList.empty() ? "—— 前置 ——"
                 : chart.IsOpen(star)           ? "—— 前置已达成 ——"
                                                : "—— 前置未达成 ——");
    Bind<Label>(panel, "条件").SetText(star.ConditionString());
}

void StarDiskCanvas::UpdateGoldCost()
{
    const int price = chart.GetGoldCost(), gold = GameParty::Gold();
    const std::string text = "消耗：" + std::to_string(price) + "/" + std::to_string(gold);
    Bind<Label>(Owner(), "消耗")
        .SetText(gold < price ? CommonTools::GetColorTextString(GameConfig::NotEnoughColor, text) : text);
    Bind<Button>(Owner(), "保存").SetInteractable(chart.CheckNeedSave() && gold >= price);
}

void StarDiskCanvas::SelectStarCell(StarDiskCell* cell)
{
    selectStarCell = cell;
    RefreshView();
}

void StarDiskCanvas::OnClickLevelUp()
{
    chart.Raise(selectStarCell->starDiskItem);
    RefreshView();
}

void StarDiskCanvas::OnClickLevelDown()
{
    chart.Lower(selectStarCell->starDiskItem);
    RefreshView();
}

void StarDiskCanvas::OnClickSave()
{
    if (!chart.Save())
        return;
    RefreshView();
    ToastManager::ShowToast("保存成功！");
}

void StarDiskCanvas::OnClickReset()
{
    chart.Reset();
    RefreshView();
}

void StarDiskCanvas::Exit()
{
    if (!chart.CheckNeedSave())
        return Hide();
    const auto leave = [view = Handle<StarDiskCanvas>(this)]
    {
        if (view)
            view->Hide();
    };
    AlertViewManager::ShowAlertView("提示", "当前星图未保存，确定退出？", "确定", leave, "取消");
}
