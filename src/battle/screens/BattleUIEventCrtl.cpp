#include "battle/screens/BattleUIEventCrtl.h"

#include "Box.h"
#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "Pointer.h"
#include "Time.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleManager.h"
#include "battle/screens/BattlerInfoBar.h"
#include "battle/screens/BattlerOperationBar.h"
#include "battle/screens/EmbattleManager.h"
#include "config/GameConfig.h"
#include "config/SystemConfig.h"
#include "config/names/GameEventType.h"
#include "config/names/ShortcutType.h"
#include "foundation/CommonTools.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"

using namespace stage;

static bool IsTrial()
{
    return BattleManager::eventType >= GameEventType::试炼1;
}

static void ShowButton(Object& button, bool shown, std::string caption, ShortcutType key)
{
    if (const std::string name = ShortcutKeyManager::GetShortcutStr(key);
        !name.empty() && !CommonTools::IsMobile())
        caption += "<size=44>(" + name + ")";
    Label& text = Bind<Label>(button, "Text");
    if (text.Text() != caption)
        Pointer::IgnoreUntilSeen(button); // a press that was meant for the old caption doesn't count
    text.SetText(caption);
    button.SetActive(shown);
}

void BattleUIEventCrtl::OnMade()
{
    operationBar = &BindObject(Owner(), "操作栏").Add<BattlerOperationBar>(battle);
    infoBar = &BindObject(Owner(), "信息栏").Add<BattlerInfoBar>(battle);
    OnClick(Owner(), "开战", [this] { BattleStart(); });
    OnClick(Owner(), "结束回合", [this] { battle.EndBattlersAction(); });
    OnClick(Owner(), "自动战斗", [this] { AutoBattleSwitch(); });
    OnClick(Owner(), "加速", [this] { BattleAccelerate(); });
    OnClick(Owner(), "撤回", [this] { battle.OnClickRight(); });
    OnClick(Owner(), "逃跑", [this] { OnClickEscape(); });
    const auto dropEscape = [this](EventTriggerResult)
    {
        if (escapeAlert)
            escapeAlert->Get<AlertViewManager>().HideAlertView();
    };
    listening = {battle.barChanged.Add(*this, [this] { barHasChanged = true; }),
                 battle.roundStarted.Add(*this, [this] { ShowButtons(); }),
                 battle.decided.Add(*this, dropEscape)};
}

// What shows

void BattleUIEventCrtl::ShowButtons()
{
    const bool begun = battle.battleStart;
    ShowButton(BindObject(Owner(), "开战"), !begun, "<size=84>开战</size>\n", ShortcutType::BattleStart);
    ShowButton(BindObject(Owner(), "结束回合"), begun, "结束回合", ShortcutType::RoundEnd);
    ShowButton(BindObject(Owner(), "自动战斗"), begun, BattleCrtl::AutoBattle() ? "手动战斗" : "自动战斗",
               ShortcutType::AutoBattle);
    // The button names the present speed, not what a click does. So it is lit while that is fast.
    const bool fast = SystemConfig::BattleAccelerate() > 1;
    ShowButton(BindObject(Owner(), "加速"), begun,
               (fast ? "<color=#b03a2a>加速X" : "加速X") + std::to_string(SystemConfig::BattleAccelerate()),
               ShortcutType::BattleSpeed);
    Bind<Button>(Owner(), "加速").selected = fast;
    Bind<Button>(Owner(), "结束回合").SetInteractable(battle.UICanTouch());
    BindObject(Owner(), "撤回").SetActive(begun && CommonTools::IsMobile());
    embattleManager.Owner().SetActive(!begun);
}

// At the end of the frame the next unit has been selected, so one bar takes the other's place.
void BattleUIEventCrtl::OnLateFrame()
{
    if (battle.ComputerThinks() || !std::exchange(barHasChanged, false))
        return;
    const auto show = [this](BattlerBar& bar, BattleCrtl::Bar kind)
    {
        if (battle.shownBar == kind)
            bar.ShowView(*battle.selectBattler);
        else
            bar.HideView();
    };
    show(*operationBar, BattleCrtl::Bar::Operation);
    show(*infoBar, BattleCrtl::Bar::Info);
}

// What the player does

void BattleUIEventCrtl::StartPrepare()
{
    ShowButtons();
    const bool allPlaced = std::ssize(battle.actorList) >= GameParty::GetEmbattleCount();
    if (SystemConfig::EmbattlePrepare() || !allPlaced || IsTrial())
        return Pointer::IgnoreUntilSeen();
    BattleStart();
    cameUnasked = Time::Now();
}

void BattleUIEventCrtl::BattleStart()
{
    if (embattleManager.isDragging())
        return ToastManager::ShowToast("拖拽过程中，无法开启战斗！");
    if (battle.actorList.empty())
        return ToastManager::ShowToast("请设置出战角色！");
    if (!SystemConfig::AutoBattleSave() || IsTrial())
        BattleCrtl::AutoBattle() = false;
    battle.BattleStart();
}

void BattleUIEventCrtl::AutoBattleSwitch()
{
    BattleCrtl::AutoBattle() = !BattleCrtl::AutoBattle();
    battle.AutoBattleSwitch();
    ShowButtons();
}

void BattleUIEventCrtl::BattleAccelerate()
{
    SystemConfig::SetBattleAccelerate(SystemConfig::BattleAccelerate() == 1 ? 2 : 1);
    ShowButtons();
}

void BattleUIEventCrtl::OnClickEscape()
{
    const std::string warning = GameParty::InSecretPlace()
                                    ? "逃跑则本场战斗失败，副本中战斗失败上场角色" +
                                          GameConfig::GetConspicuousText("生命值将归零") + "，确定逃跑？"
                                    : "逃跑则战斗失败，确定逃跑？";
    const auto flee = [self = Handle(this)]
    {
        if (!self)
            return;
        self->escapeAlert = nullptr;
        self->battle.Escape();
    };
    AlertViewManager::ShowAlertView("提示", warning, "确定", flee, "取消");
    escapeAlert = AlertViewManager::GetInstance().Owner();
}

// Ignores keys for a moment if there was no formation step: on the map the same keys walk, and the player
// may still be pressing them.
bool BattleUIEventCrtl::OnInput()
{
    constexpr double untilSeen = 0.4; // seconds
    if (battle.battleEnd || Time::Now() < cameUnasked + untilSeen)
        return false;
    // If the player has given BattleStart's key to another action, submit begins the battle.
    const bool hasKey = ShortcutKeyManager::GetShortcutKeys(ShortcutType::BattleStart) != 0;
    if (battle.battleStart)
        HearBattleKeys();
    else if (hasKey ? ShortcutKeyManager::CheckKeysDown(ShortcutType::BattleStart)
                    : Input::ActionDown("RVSubmit") && Pointer::HasSeen())
        BattleStart();
    return false;
}

// A right click on a bar doesn't reach the field. But after an order by mouse, the pointer is still there.
static bool ClicksRightOn(const BattlerBar& bar)
{
    return Input::ButtonUp(1) && bar.Showing() && bar.Owner().Get<Box>().UnderPoint(Input::Pointer());
}

void BattleUIEventCrtl::HearBattleKeys()
{
    if (ShortcutKeyManager::CheckKeysDown(ShortcutType::AutoBattle))
        AutoBattleSwitch();
    else if (ShortcutKeyManager::CheckKeysDown(ShortcutType::BattleSpeed))
        BattleAccelerate();
    else if (ShortcutKeyManager::CheckKeysDown(ShortcutType::RoundEnd))
        battle.EndBattlersAction();
    else if (ShortcutKeyManager::CheckKeysDown(ShortcutType::Escape))
        OnClickEscape();
    else if (Input::ActionUp("Tab"))
        battle.SelectNext();
    else if ((battle.selectSkill || !battle.TakesCommands()) && ClicksRightOn(*operationBar))
        battle.OnClickRight();
    else if (battle.shownBar == BattleCrtl::Bar::Operation)
        operationBar->HearKeys();
    else if (battle.TakesCommands() && ClicksRightOn(*infoBar))
        battle.DeselectBattler();
}
