#include "ui/menus/MenuView.h"

#include "Button.h"
#include "Templates.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "state/GameParty.h"
#include "state/saves/SaveManager.h"
#include "tasks/screens/TaskViewCanvas.h"
#include "ui/menus/SystemCanvas.h"

namespace
{

struct Entry
{
    ShortcutType key;
    const char* button; // none for what only has a key
    void (*open)();
};

void SaveQuickly()
{
    if (!GameParty::InSecretPlace())
        SaveManager::QuicklySeve();
}

constexpr Entry entries[] = {
    {ShortcutType::Task, "任务",
     []
     {
         TaskViewCanvas::ShowTaskView(0);
     }},
    {ShortcutType::System, "系统",
     []
     {
         SystemCanvas::ShowSystemView();
     }},
    {ShortcutType::QuickSave, nullptr, SaveQuickly},
};

} // namespace

void MenuView::OnMade()
{
    stage::Object& bar = stage::Templates::Make("Prefab/UI/菜单栏", Owner());
    for (const Entry& entry : entries)
        if (entry.button)
            stage::OnClick(bar, entry.button, entry.open);
}

bool MenuView::HearKeys()
{
    for (const Entry& entry : entries)
        if (ShortcutKeyManager::CheckKeysDown(entry.key))
        {
            entry.open();
            return true;
        }
    return false;
}
