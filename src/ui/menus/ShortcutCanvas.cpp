#include "ui/menus/ShortcutCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "ScrollView.h"
#include "Time.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/KeyWalk.h"

using stage::Bind;
using stage::Input;

void ShortcutSettingCell::OnMade()
{
    titleText = &Bind<stage::Label>(Owner(), "名称");
    shortcutText = &Bind<stage::Label>(Owner(), "按键");
}

void ShortcutSettingCell::Show(ShortcutType type)
{
    shortcutType = type;
    titleText->SetText(ShortcutKeyManager::GetShortcutTypeStr(type));
    ReloadView();
}

void ShortcutSettingCell::ReloadView()
{
    shortcutText->SetText(ShortcutKeyManager::GetShortcutStr(shortcutType));
}

void ShortcutCanvas::ShowView()
{
    ShortcutCanvas& view = GetInstance();
    view.Show();
    view.ReloadView();
}

void ShortcutCanvas::OnMade()
{
    stage::Object& rows = Bind<stage::ScrollView>(Owner(), "列表").Content();
    shortcutSettingCells = {rows, "Prefab/UI/系统与设置/按键Cell"};
    shortcutSettingCells.Show(Members<ShortcutType>(),
                              [](ShortcutSettingCell& cell, ShortcutType type) { cell.Show(type); });
    segmentControl = &rows.Get<SegmentControl>();
    segmentControl->startReset = false;
    segmentControl->AddButtonsOf(rows);
    stage::OnClick(Owner(), "重置", [this] { ResetShortcut(); });
    stage::OnClick(Owner(), "关闭", [this] { GoBack(); });
}

void ShortcutCanvas::OnOpened()
{
    Input::ListenToKeys([this](int key) { Take(key); });
}

void ShortcutCanvas::OnClosed()
{
    Input::ListenToKeys({});
}

bool ShortcutCanvas::OnInput()
{
    cancelFlag = cancelFlag || !Input::KeyHeld(taken);
    if (!cancelFlag || segmentControl->SegmentIndex() >= 0)
        waitedIn = stage::Time::Frames();
    else if (!KeyWalk::Step(Owner()) && Input::ActionDown("Cancel"))
        GoBack();
    return true;
}

void ShortcutCanvas::ReloadView()
{
    cancelFlag = true;
    for (ShortcutSettingCell* cell : shortcutSettingCells.All())
        cell->ReloadView();
    segmentControl->SetSegmentIndex(-1);
}

void ShortcutCanvas::ResetShortcut()
{
    segmentControl->SetSegmentIndex(-1);
    AlertViewManager::ShowAlertView(
        "提示", "确定将所有快捷键恢复至默认状态？", "确定",
        [view = stage::Handle(*this)]
        {
            ShortcutKeyManager::ResetShortcutKeys();
            if (view)
                view->ReloadView();
        },
        "取消");
}

void ShortcutCanvas::Take(int key)
{
    const int row = segmentControl->SegmentIndex();
    if (row < 0 || key == 0 || waitedIn != stage::Time::Frames())
        return;
    const ShortcutType type = shortcutSettingCells.All()[static_cast<std::size_t>(row)]->shortcutType;
    if (ShortcutKeyManager::SetShortcutKeys(type, key))
        ReloadView();
    else
        segmentControl->SetSegmentIndex(-1);
    taken = key;
    cancelFlag = false;
}
