#pragma once

#include "foundation/views/View.h"

// The pause: to go on, save, load, change settings, or leave.
class SystemCanvas : public ViewOf<SystemCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/系统与设置/系统界面";
    static constexpr bool lasting = false;

    static SystemCanvas& ShowSystemView();

private:
    void OnMade() override;
    bool OnInput() override;
    void OnClickSave();
    void OnClickLoad();
    void OnClickSetting();
    static void OnClickBackToTitleScene();
    static void OnClickExitGame();
};
