#include "ui/menus/MenuView.h"

#include "Button.h"
#include "Label.h"
#include "Templates.h"
#include "config/names/ShortcutType.h"
#include "foundation/CommonTools.h"
#include "foundation/telling/StandAside.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "foundation/views/View.h"
#include "state/PartyPlace.h"
#include "state/saves/SaveManager.h"
#include "tasks/screens/TaskViewCanvas.h"
#include "ui/bestiary/EnemyAtlasCanvas.h"
#include "ui/characters/ActorInfoCanvas.h"
#include "ui/menus/SystemCanvas.h"
#include "ui/party/QueueEmbattleView.h"
#include "ui/party/StarDiskCanvas.h"
#include "ui/workshop/EquipmentOptimizeCanvas.h"
#include "world/screens/ConveyCanvas.h"
#include "world/screens/MiniMapManager.h"

using namespace stage;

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

// If several keys are pressed at once, the first entry counts.
// clang-format off
constexpr Entry entries[] = {
    {ShortcutType::ActorInfo, "人物", [] { ActorInfoCanvas::LoadCharactersInfo(false); }},
    {ShortcutType::Backpack, "背包", [] { ActorInfoCanvas::LoadCharactersInfo(true); }},
    {ShortcutType::StarDisk, "星图", StarDiskCanvas::ShowView},
    {ShortcutType::SoulStone, "魂石", EquipmentOptimizeCanvas::ShowSoulStoneCanvas},
    {ShortcutType::Queue, "布阵", QueueEmbattleView::ShowView},
    {ShortcutType::EnemyAtlas, "图鉴", EnemyAtlasCanvas::ShowEnemyAtlas},
    {ShortcutType::Task, "任务", [] { TaskViewCanvas::ShowTaskView(0); }},
    {ShortcutType::Map, "地图", MiniMapManager::ShowMiniMap},
    {ShortcutType::System, "系统", [] { SystemCanvas::ShowSystemView(); }},
    {ShortcutType::Transmit, "传送", ConveyCanvas::ShowCanvans},
    {ShortcutType::QuickSave, nullptr, SaveQuickly},
};
// clang-format on

// Cities and dungeons have no map.
bool IsOffered(const Entry& entry)
{
    return entry.key != ShortcutType::Map || GameParty::isInWorldScene();
}

} // namespace

void MenuView::OnMade()
{
    bar = &Templates::Make("Prefab/UI/菜单栏", Owner());
    Bind<Box>(*bar, "栏").tint.a = 0; // the scene may begin with a story
    for (const Entry& entry : entries)
    {
        if (!entry.button || !IsOffered(entry))
            continue;
        Object& button = BindObject(*bar, entry.button);
        button.SetActive(true);
        button.Get<Button>().clicked.Add(entry.open);
    }
}

void MenuView::OnFrame()
{
    StandAside(Bind<Box>(*bar, "栏"));
    for (const Entry& entry : entries)
        if (entry.button)
        {
            const std::string key =
                CommonTools::IsMobile() ? "" : ShortcutKeyManager::GetShortcutStr(entry.key);
            Object& cap = BindObject(BindObject(*bar, entry.button), "键");
            cap.SetActive(!key.empty());
            cap.Get<Label>().SetText(key);
        }
}

bool MenuView::HearKeys()
{
    if (View::AnyHalts(Halts::Party))
        return false;
    for (const Entry& entry : entries)
        if (IsOffered(entry) && ShortcutKeyManager::CheckKeysDown(entry.key))
        {
            entry.open();
            return true;
        }
    return false;
}
