#include "ui/menus/SystemSettingCanvas.h"

#include "Button.h"
#include "Dropdown.h"
#include "Input.h"
#include "Label.h"
#include "Slider.h"
#include "Toggle.h"
#include "config/SystemConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "ui/menus/ShortcutCanvas.h"

using namespace stage;

SystemSettingCanvas& SystemSettingCanvas::ShowSettingView()
{
    SystemSettingCanvas& view = GetInstance();
    view.Show();
    view.ShowView();
    return view;
}

void SystemSettingCanvas::Bind(const char* name, float most, float (*get)(), void (*set)(float))
{
    Object& row = BindObject(Owner(), name);
    Slider& slider = stage::Bind<Slider>(row, "滑条");
    Label& text = stage::Bind<Label>(row, "数值");
    slider.changed.Add(
        [this, &slider, &text, most, set](float value)
        {
            const float share = value / slider.Most() * most;
            text.SetText(NumberText(share * 100) + "%");
            if (!filling)
                set(share);
        });
    shares.push_back({&slider, get, most});
}

void SystemSettingCanvas::Bind(const char* name, bool (*get)(), void (*set)(bool))
{
    Toggle& toggle = stage::Bind<Toggle>(Owner(), name);
    toggle.changed.Add(set);
    switches.push_back({&toggle, get});
}

void SystemSettingCanvas::OnMade()
{
    using Config = SystemConfig;
    Bind("音乐", 1, Config::BGM_Value, Config::SetBGM_Value);
    Bind("音效", 1, Config::SE_Value, Config::SetSE_Value);
    Bind("掉落", 2, Config::Drop_Addtion, Config::SetDrop_Addtion);
    Bind("金钱", 2, Config::Gold_Addtion, Config::SetGold_Addtion);
    Bind("经验", 2, Config::Exp_Addtion, Config::SetExp_Addtion);
    Bind("体力", Config::StaminaNotCost, Config::SetStaminaNotCost);
    Bind("布阵", Config::EmbattlePrepare, Config::SetEmbattlePrepare);
    Bind("自动战斗", Config::AutoBattleSave, Config::SetAutoBattleSave);
    Bind("摇杆", Config::EnableJoystick, Config::SetEnableJoystick);

    windowSwitchDropdown = &stage::Bind<Dropdown>(Owner(), "窗口");
    std::vector<std::string> modes = {"全屏"};
    for (const auto& [width, height] : Config::ScreenSizeList)
        modes.push_back("窗口" + std::to_string(width) + "x" + std::to_string(height));
    windowSwitchDropdown->SetOptions(std::move(modes));
    windowSwitchDropdown->changed.Add(
        [this](int type)
        {
            if (!filling)
                Config::SetWindowType(type);
        });

    const bool mobile = CommonTools::IsMobile();
    BindObject(Owner(), "窗口行").SetActive(!mobile);
    BindObject(Owner(), "摇杆").SetActive(mobile);
    stage::OnClick(Owner(), "确定", [this] { GoBack(); });
    stage::OnClick(Owner(), "按键",
                   [this]
                   {
                       GiveWayTo(ShortcutCanvas::GetInstance());
                       ShortcutCanvas::ShowView();
                   });
}

bool SystemSettingCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("RVSubmit") || Input::ActionDown("Cancel"));
}

void SystemSettingCanvas::ShowView()
{
    filling = true;
    for (const Share& share : shares)
    {
        const float value = share.get();
        share.slider->Set(value / share.most * share.slider->Most());
        share.slider->changed.Tell("settings", share.slider->Value());
    }
    for (const Switch& each : switches)
        each.toggle->Set(each.get(), true);
    const int last = static_cast<int>(windowSwitchDropdown->Options().size()) - 1;
    windowSwitchDropdown->Choose(std::min(SystemConfig::WindowType(), last));
    filling = false;
}
