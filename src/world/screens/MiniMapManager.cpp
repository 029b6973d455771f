#include "world/screens/MiniMapManager.h"

#include "Button.h"
#include "Input.h"
#include "Slider.h"
#include "config/names/ShortcutType.h"
#include "world/screens/MiniMapCanvas.h"

using namespace stage;

void MiniMapManager::ShowMiniMap()
{
    MiniMapManager& manager = GetInstance();
    manager.Show();
    manager.canvas->ResetMiniMap();
}

void MiniMapManager::OnMade()
{
    Slider& slider = Bind<Slider>(Owner(), "远近");
    canvas = &BindObject(Owner(), "舆图").Add<MiniMapCanvas>(slider);
    OnClick(Owner(), "放大", [&slider] { slider.Set(slider.Value() - 0.2f); });
    OnClick(Owner(), "缩小", [&slider] { slider.Set(slider.Value() + 0.2f); });
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

bool MiniMapManager::OnInput()
{
    if (Input::ActionDown("Cancel") || ShortcutKeyManager::CheckKeysDown(ShortcutType::Map))
        Hide();
    else
        canvas->HearWheelAndKeys();
    return true;
}
