#include "ui/developer/DebugItemView.h"

#include "Button.h"
#include "InputField.h"
#include "Templates.h"
#include "config/Table.h"
#include "config/registries/CharacterConfig.h"
#include "dungeon/screens/lots/ReforgeCanvas.h"
#include "state/DebugTools.h"
#include "tasks/RewardTaskMgr.h"
#include "ui/developer/DebugCanvas.h"
#include "ui/developer/DebugItemGainCell.h"
#include "ui/run/TrialRewardCanvas.h"
#include "world/events/GameEventManager.h"

using namespace stage;

namespace
{

// Opens the rewards of a trial, which no story does.
void ShowTrialRewards(int trial)
{
    DebugCanvas::GetInstance().Hide();
    TrialRewardCanvas::ShowTrialRewards(std::clamp(trial, 0, 8), {});
}

// Hides the menu first, since it would cover the opened screen.
template <void (*open)()>
void InPlaceOfMenu()
{
    DebugCanvas::GetInstance().Hide();
    open();
}

// Each by the name of its button, or of the row that holds its field and its button.
const std::pair<const char*, void (*)()> plainTools[] = {
    {"全部认主", DebugTools::ClaspMaster},
    {"刷新悬赏", RewardTaskMgr::RefreshRewardTask},
    {"刷新委托", CharacterConfig::EveryOneRefreshEntrustTask},
    {"重置人物", DebugTools::RefreshCharacterData},
    {"刷新商店", DebugTools::RefreshShopItems},
    {"刷新随身物品", CharacterConfig::EveryOneRefreshAllItems},
    {"刷新地图事件", GameEventManager::ResetRandomEvent},
    {"装备重铸", InPlaceOfMenu<ReforgeCanvas::ShowDebugReforgeEquipment>},
    {"魂石重铸", InPlaceOfMenu<ReforgeCanvas::ShowDebugReforgeSoulStone>},
};
const std::pair<const char*, void (*)(int)> numberTools[] = {
    {"时间", DebugTools::TimeElapse},         {"突破", DebugTools::SetBreachCount},
    {"等级", DebugTools::SetLevel},           {"技能等级", DebugTools::SetSkillLevel},
    {"强化", DebugTools::SetStrengthenLevel}, {"好感", DebugTools::SetFavorabilityValue},
    {"难度", DebugTools::SetDifficult},       {"试炼", ShowTrialRewards},
};
const std::pair<const char*, void (*)(std::string_view)> nameTools[] = {
    {"接受任务", DebugTools::AcceptTask},
    {"完成任务", DebugTools::CompleteTask},
};

void OnText(Object& row, std::function<void(std::string_view)> tool)
{
    OnClick(row, "执行", [&row, tool] { tool(Bind<InputField>(row, "值").Text()); });
}

// Ignores anything but a whole number.
void OnNumber(Object& row, std::function<void(int)> tool)
{
    OnText(row,
           [tool](std::string_view text)
           {
               if (int number = 0; ReadCell(text, number))
                   tool(number);
           });
}

} // namespace

void DebugItemView::OnMade()
{
    for (const auto& [button, tool] : plainTools)
        OnClick(Owner(), button, tool);
    for (const auto& [row, tool] : numberTools)
        OnNumber(BindObject(Owner(), row), tool);
    for (const auto& [row, tool] : nameTools)
        OnText(BindObject(Owner(), row), tool);
    OnNumber(BindObject(Owner(), "固定事件"), [this](int value)
             { DebugTools::SetFixedEventValue(Bind<InputField>(Owner(), "格子").Text(), value); });
    for (const auto& giver : BindObject(Owner(), "给物").Children())
        giver->Add<DebugItemGainCell>();
}
