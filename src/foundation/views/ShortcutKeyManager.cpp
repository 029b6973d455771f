#include "foundation/views/ShortcutKeyManager.h"

#include "Guarded.h"
#include "Input.h"
#include "Scenes.h"
#include "Settings.h"
#include "config/GameConfig.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/ToastManager.h"

#include <algorithm>
#include <vector>

using stage::Input;
using stage::Settings;

namespace
{

struct Shortcut
{
    ShortcutType type;
    const char* label;
    int defaultKey;
};

constexpr Shortcut shortcuts[] = {
    {ShortcutType::Up, "向上移动↑", 'w'},
    {ShortcutType::Down, "向下移动↓", 's'},
    {ShortcutType::Left, "向左移动←", 'a'},
    {ShortcutType::Right, "向右移动→", 'd'},
    {ShortcutType::ActorInfo, "角色", 'i'},
    {ShortcutType::Backpack, "背包", 'b'},
    {ShortcutType::StarDisk, "星图", 'v'},
    {ShortcutType::SoulStone, "魂石", 'n'},
    {ShortcutType::Task, "任务", 't'},
    {ShortcutType::Queue, "队列", 'q'},
    {ShortcutType::EnemyAtlas, "敌人", 'e'},
    {ShortcutType::Map, "地图", 'm'},
    {ShortcutType::System, "系统", 'c'},
    {ShortcutType::Transmit, "传送", 'y'},
    {ShortcutType::QuickSave, "快速保存", 'k'},
    {ShortcutType::Skill1, "技能1", 'q'},
    {ShortcutType::Skill2, "技能2", 'w'},
    {ShortcutType::Skill3, "技能3", 'e'},
    {ShortcutType::Skill4, "技能4", 'r'},
    {ShortcutType::Item1, "物品1", '1'},
    {ShortcutType::Item2, "物品2", '2'},
    {ShortcutType::Item3, "物品3", '3'},
    {ShortcutType::Item4, "物品4", '4'},
    {ShortcutType::Item5, "物品5", '5'},
    {ShortcutType::BattleBackpack, "战斗背包", 'f'},
    {ShortcutType::BattleStart, "战斗开始", 'g'},
    {ShortcutType::AutoBattle, "自动战斗", 'a'},
    {ShortcutType::BattleSpeed, "战斗加速", 's'},
    {ShortcutType::ActionFinish, "结束行动", 'd'},
    {ShortcutType::RoundEnd, "结束回合", 'h'},
    {ShortcutType::Escape, "离开/逃跑", 27},
};

const Shortcut* Find(ShortcutType type)
{
    const auto found = std::find_if(std::begin(shortcuts), std::end(shortcuts),
                                    [type](const Shortcut& shortcut) { return shortcut.type == type; });
    return found == std::end(shortcuts) ? nullptr : found;
}

std::string StoreKey(ShortcutType type)
{
    return "ShortCut_" + std::to_string(static_cast<int>(type));
}

// Oldest first.
std::vector<InputHandler>& Handlers()
{
    static std::vector<InputHandler> handlers;
    return handlers;
}

} // namespace

void ShortcutKeyManager::AddShortcutFunc(const InputHandler& handler)
{
    static stage::Handle<stage::Object> manager;
    if (!manager)
    {
        manager = stage::Scenes::Lasting().AddChild("ShortcutKeyManager");
        manager->Add<ShortcutKeyManager>();
    }
    auto& handlers = Handlers();
    if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end())
        handlers.push_back(handler);
}

void ShortcutKeyManager::RemoveShortcutFunc(const InputHandler& handler)
{
    std::erase(Handlers(), handler);
}

void ShortcutKeyManager::OnFrame()
{
    const auto handlers = Handlers();
    for (auto handler = handlers.rbegin(); handler != handlers.rend(); ++handler)
    {
        bool taken = false;
        if (*handler && **handler)
            stage::Guarded("an input handler", Owner().name, [&] { taken = (**handler)(); });
        if (taken)
            return;
    }
}

bool ShortcutKeyManager::CheckKeysDown(ShortcutType type)
{
    const int key = GetShortcutKeys(type);
    return key != 0 && !Input::TextInput() && Input::KeyDown(key);
}

bool ShortcutKeyManager::CheckKeysUp(ShortcutType type)
{
    const int key = GetShortcutKeys(type);
    return key != 0 && !Input::TextInput() && Input::KeyUp(key);
}

bool ShortcutKeyManager::CheckKeysPress(ShortcutType type)
{
    const int key = GetShortcutKeys(type);
    return key != 0 && !Input::TextInput() && (Input::KeyHeld(key) || Input::KeyDown(key));
}

int ShortcutKeyManager::GetShortcutKeys(ShortcutType type)
{
    const Shortcut* shortcut = Find(type);
    return Settings::GetInt(StoreKey(type), shortcut ? shortcut->defaultKey : 0);
}

std::string ShortcutKeyManager::GetShortcutStr(ShortcutType type)
{
    return GetKeyCodeStr(GetShortcutKeys(type));
}

std::string ShortcutKeyManager::GetKeyCodeStr(int keyCode)
{
    return Input::KeyName(keyCode);
}

std::string ShortcutKeyManager::GetShortcutTypeStr(ShortcutType type)
{
    const Shortcut* shortcut = Find(type);
    return shortcut ? shortcut->label : "";
}

bool ShortcutKeyManager::SetShortcutKeys(ShortcutType type, int keyCode)
{
    const std::string leaving = GameConfig::GetConspicuousText(GetShortcutTypeStr(ShortcutType::Escape));
    std::vector<ShortcutType> clashing;
    for (const Shortcut& other : shortcuts)
        if (other.type != type && GetShortcutKeys(other.type) == keyCode)
            clashing.push_back(other.type);
    if (type == ShortcutType::Escape && !clashing.empty())
    {
        ToastManager::ShowToast(leaving + "按键不能与其他按键冲突！");
        return false;
    }
    if (std::ranges::count(clashing, ShortcutType::Escape))
    {
        ToastManager::ShowToast("改键不能与" + leaving + "按键冲突！");
        return false;
    }
    for (const ShortcutType other : clashing)
        Settings::SetInt(StoreKey(other), 0);
    if (!clashing.empty())
        ToastManager::ShowToast("快捷键存在冲突，已将冲突按键清空！");
    Settings::SetInt(StoreKey(type), keyCode);
    return true;
}

void ShortcutKeyManager::ResetShortcutKeys()
{
    for (const Shortcut& shortcut : shortcuts)
        Settings::Delete(StoreKey(shortcut.type));
}
