#include "ui/menus/SystemCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Stage.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/saves/SaveManager.h"
#include "state/screens/LoadGameCanvas.h"
#include "state/screens/SaveGameCanvas.h"
#include "ui/menus/SystemSettingCanvas.h"

SystemCanvas& SystemCanvas::ShowSystemView()
{
    SystemCanvas& view = GetInstance();
    view.Show();
    return view;
}

void SystemCanvas::OnMade()
{
    stage::OnClick(Owner(), "继续", [this] { Hide(); });
    stage::OnClick(Owner(), "保存", [this] { OnClickSave(); });
    stage::OnClick(Owner(), "读取", [this] { OnClickLoad(); });
    stage::OnClick(Owner(), "设置", [this] { OnClickSetting(); });
    stage::OnClick(Owner(), "标题", OnClickBackToTitleScene);
    stage::OnClick(Owner(), "退出", OnClickExitGame);
}

bool SystemCanvas::OnInput()
{
    return HideOrWalk(stage::Input::ActionDown("Cancel") ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::Escape) ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::System));
}

void SystemCanvas::OnClickSave()
{
    if (GameParty::InSecretPlace())
    {
        ToastManager::ShowToast("副本中无法存档！");
        return;
    }
    GiveWayTo(SaveGameCanvas::GetInstance());
    SaveGameCanvas::ShowView();
}

void SystemCanvas::OnClickLoad()
{
    GiveWayTo(LoadGameCanvas::GetInstance());
    LoadGameCanvas::ShowView();
}

void SystemCanvas::OnClickSetting()
{
    GiveWayTo(SystemSettingCanvas::GetInstance());
    SystemSettingCanvas::ShowSettingView();
}

void SystemCanvas::OnClickBackToTitleScene()
{
    AlertViewManager::ShowAlertView("提示", "确定要返回标题界面？", "确定", SaveManager::SaveAndGoToTitle,
                                    "取消");
}

void SystemCanvas::OnClickExitGame()
{
    AlertViewManager::ShowAlertView(
        "提示", "确定要退出游戏？", "确定", [] { stage::Stage::whenClosed(); }, "取消");
}
