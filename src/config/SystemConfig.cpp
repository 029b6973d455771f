#include "config/SystemConfig.h"

#include "Settings.h"
#include "Window.h"
#include "foundation/CommonTools.h"

#include <algorithm>

using stage::Settings;

namespace
{

bool Switch(const char* key, bool otherwise = false)
{
    return Settings::GetInt(key, otherwise) > 0;
}

// The largest 16:9 picture on the present screen.
void FillScreen(bool fullScreen)
{
    const stage::Vec2 size = stage::Window::Size();
    const int width = static_cast<int>(size.x);
    const int height =
        std::min(static_cast<int>(size.y), width * SystemConfig::canvansHeight / SystemConfig::canvansWidth);
    stage::Window::Resize(width, height, fullScreen);
}

} // namespace

int SystemConfig::BattleAccelerate()
{
    return std::clamp(Settings::GetInt("AccelerateKey", 1), 1, 2);
}

void SystemConfig::SetBattleAccelerate(int value)
{
    Settings::SetInt("AccelerateKey", value);
    BattleAccelerateChangeActions.Call();
}

float SystemConfig::BGM_Value()
{
    return Settings::GetFloat("bgmKey", 0.2f);
}

void SystemConfig::SetBGM_Value(float value)
{
    Settings::SetFloat("bgmKey", value);
    BGMVolumeChangeActions.Call();
}

float SystemConfig::SE_Value()
{
    return Settings::GetFloat("bgsKey", 0.2f);
}

void SystemConfig::SetSE_Value(float value)
{
    Settings::SetFloat("bgsKey", value);
    SEVolumeChangeActions.Call();
}

int SystemConfig::WindowType()
{
    return CommonTools::IsMobile() ? 0 : Settings::GetInt("windowTypeKey", 0);
}

void SystemConfig::SetWindowType(int value)
{
    if (CommonTools::IsMobile())
    {
        FillScreen(false);
        return;
    }
    Settings::SetInt("windowTypeKey", value);
    if (value <= 0)
    {
        FillScreen(true);
        return;
    }
    const auto& [width, height] = ScreenSizeList[std::min<std::size_t>(value - 1, ScreenSizeList.size() - 1)];
    stage::Window::Resize(width, height, false);
}

bool SystemConfig::EmbattlePrepare()
{
    return Switch("EmbattlePrepareKey");
}

void SystemConfig::SetEmbattlePrepare(bool on)
{
    Settings::SetInt("EmbattlePrepareKey", on);
}

bool SystemConfig::AutoBattleSave()
{
    return Switch("AutoBattleSaveKey");
}

void SystemConfig::SetAutoBattleSave(bool on)
{
    Settings::SetInt("AutoBattleSaveKey", on);
}

bool SystemConfig::EnableJoystick()
{
    return CommonTools::IsMobile() && Switch("EnableJoystickKey", true);
}

void SystemConfig::SetEnableJoystick(bool on)
{
    Settings::SetInt("EnableJoystickKey", on);
    enableJoystickActions.Call();
}

float SystemConfig::Drop_Addtion()
{
    return Settings::GetFloat("dropKey");
}

void SystemConfig::SetDrop_Addtion(float value)
{
    Settings::SetFloat("dropKey", value);
}

float SystemConfig::Gold_Addtion()
{
    return Settings::GetFloat("goldKey");
}

void SystemConfig::SetGold_Addtion(float value)
{
    Settings::SetFloat("goldKey", value);
}

float SystemConfig::Exp_Addtion()
{
    return Settings::GetFloat("expKey");
}

void SystemConfig::SetExp_Addtion(float value)
{
    Settings::SetFloat("expKey", value);
}

bool SystemConfig::StaminaNotCost()
{
    return Switch("staminaKey");
}

void SystemConfig::SetStaminaNotCost(bool on)
{
    Settings::SetInt("staminaKey", on);
}

bool SystemConfig::CloseLoadTips()
{
    return Switch("closeLoadTips");
}

void SystemConfig::SetCloseLoadTips(bool on)
{
    Settings::SetInt("closeLoadTips", on);
}
