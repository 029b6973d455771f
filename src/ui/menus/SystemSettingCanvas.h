#pragma once

#include "foundation/views/View.h"

namespace stage
{
class Dropdown;
class Slider;
class Toggle;
} // namespace stage

// The player's settings. Every change counts at once.
class SystemSettingCanvas : public ViewOf<SystemSettingCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/系统与设置/设置界面";
    static constexpr bool lasting = false;

    static SystemSettingCanvas& ShowSettingView();

private:
    void OnMade() override;
    bool OnInput() override;
    void ShowView();

    // A value of SystemConfig on a slider whose whole length stands for `most`, written beside it.
    struct Share
    {
        stage::Slider* slider;
        float (*get)();
        float most;
    };
    // A switch of SystemConfig.
    struct Switch
    {
        stage::Toggle* toggle;
        bool (*get)();
    };
    void Bind(const char* name, float most, float (*get)(), void (*set)(float));
    void Bind(const char* name, bool (*get)(), void (*set)(bool));

    std::vector<Share> shares;
    std::vector<Switch> switches;
    stage::Dropdown* windowSwitchDropdown = nullptr;
    bool filling = false; // while ShowView sets the controls, whose changes aren't the player's
};
