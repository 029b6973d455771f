#include "battle/screens/BattlerOperationBar.h"

#include "Box.h"
#include "Button.h"
#include "Label.h"
#include "Time.h"
#include "battle/BattleCrtl.h"
#include "battle/screens/BattleBackpack.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"
#include "ui/characters/SkillInfoView.h"
#include "ui/items/ItemInfoView.h"

using namespace stage;

static ShortcutType After(ShortcutType first, int steps)
{
    return static_cast<ShortcutType>(static_cast<int>(first) + steps);
}

// Nothing for an action without a key.
static std::string KeyInBrackets(ShortcutType type)
{
    const std::string key = ShortcutKeyManager::GetShortcutStr(type);
    return key.empty() ? "" : "(" + key + ")";
}

static ItemIndex KindIn(const BattleItemButton& slot)
{
    return slot.gameItem() ? slot.gameItem()->itemIndex : ItemIndex::Item_null;
}

void BattlerOperationBar::OnMade()
{
    skillButtons = {BindObject(Owner(), "技能栏"), "Prefab/UI/战斗界面/战斗技能按钮"};
    for (int slot = 0; slot < slots; slot++)
    {
        Object& made = Templates::Make("Prefab/UI/战斗界面/快捷物品", BindObject(Owner(), "物品栏"));
        made.name = "快捷" + std::to_string(slot + 1);
        BattleItemButton& button = *itemButtons.emplace_back(&made.Add<BattleItemButton>());
        button.ShowKey(ShortcutKeyManager::GetShortcutStr(After(ShortcutType::Item1, slot)));
        button.callback = [this](const GameItemPtr& item)
        {
            UseItem(item);
        };
        button.dragEndCallback = [this, slot](Vec2 point)
        {
            SwapSlots(slot, point);
        };
    }

    Bind<Label>(BindObject(Owner(), "背包"), "Text")
        .SetText("背包" + KeyInBrackets(ShortcutType::BattleBackpack));
    Bind<Label>(BindObject(Owner(), "结束行动"), "Text")
        .SetText("结束\n行动\n<size=44>" + KeyInBrackets(ShortcutType::ActionFinish));
    OnClick(Owner(), "背包", [this] { OpenBackpack(); });
    OnClick(Owner(), "结束行动", [this] { End(); });
}

void BattlerOperationBar::OnFrame()
{
    const bool reloads = changed;
    BattlerBar::OnFrame();
    // A reload opens the tooltip under the pointer anew at the end of this frame. If it is that of what is
    // aimed, the next frame hides it.
    if (reloads)
        return;
    for (BattleSkillButton* button : skillButtons.All())
        button->ShowChoice(battle.selectSkill);
    // On a touch screen the pointer never leaves what it has chosen, so its tooltip would stay and hide the
    // cells.
    if (std::exchange(aimed, battle.selectSkill) != battle.selectSkill && aimed)
    {
        SkillInfoView::HideInfoView();
        ItemInfoView::HideInfo();
    }
}

void BattlerOperationBar::OnHidden()
{
    BattleBackpack::Close();
}

void BattlerOperationBar::ReloadView()
{
    BattlerBar::ReloadView();
    int number = 0;
    skillButtons.Show(battler->GetSkillList(),
                      [&](BattleSkillButton& button, const GameSkillPtr& skill)
                      {
                          const ShortcutType key = After(ShortcutType::Skill1, number);
                          button.ShowSkill(*battler, skill,
                                           number++ < keyedSkills ? ShortcutKeyManager::GetShortcutStr(key)
                                                                  : "");
                          button.callback = [this](const GameSkillPtr& chosen)
                          {
                              UseSkill(chosen);
                          };
                      });
    FitSeals();
    // If there are more skills than `keyedSkills`, the row shrinks to fit.
    const float size = static_cast<float>(keyedSkills) / static_cast<float>(std::max(number, keyedSkills));
    BindObject(Owner(), "技能栏").scale = {size, size};
    ReloadQuickItems();
}

void BattlerOperationBar::FitSeals()
{
    constexpr int most = 21;
    Object& seals = BindObject(Owner(), "状态");
    const auto shown =
        std::ranges::count_if(seals.Children(), [](const auto& seal) { return seal->Active(); });
    const float size = static_cast<float>(most) / static_cast<float>(std::max<int>(shown, most));
    seals.scale = {size, size};
    seals.SetActive(shown > 0);
}

void BattlerOperationBar::HearKeys()
{
    const std::vector<GameSkillPtr>& skills = battle.selectBattler->GetSkillList();
    for (int i = 0; i < std::min(keyedSkills, static_cast<int>(skills.size())); i++)
        if (ShortcutKeyManager::CheckKeysDown(After(ShortcutType::Skill1, i)))
            return UseSkill(skills[i]);
    for (int i = 0; i < slots; i++)
        if (itemButtons[i]->gameItem() && ShortcutKeyManager::CheckKeysDown(After(ShortcutType::Item1, i)))
            return UseItem(itemButtons[i]->gameItem());
    if (ShortcutKeyManager::CheckKeysDown(ShortcutType::BattleBackpack))
        OpenBackpack();
    else if (ShortcutKeyManager::CheckKeysDown(ShortcutType::ActionFinish))
        End();
}

// Orders

void BattlerOperationBar::UseSkill(const GameSkillPtr& skill)
{
    battle.Order([this, skill] { battle.ChooseSkill(skill); });
}

void BattlerOperationBar::UseItem(const GameItemPtr& item)
{
    battle.Order([this, item] { battle.ChooseItem(item); });
}

// Ignores the second press of a double press, which would end the next companion's action, too. The first may
// have come during a strike, when it does nothing.
void BattlerOperationBar::End()
{
    constexpr double doublePress = 0.4; // seconds
    battle.Order(
        [this]
        {
            if (battle.TakesCommands() && Time::Now() < endAsked + doublePress)
                return;
            endAsked = Time::Now();
            battle.ChooseEnd();
        });
}

void BattlerOperationBar::OpenBackpack()
{
    battle.Order(
        [this]
        {
            if (!battle.TakesCommands() || AlertViewManager::GetAlertActive())
                return;
            BattleBackpack& backpack = BattleBackpack::GetInstance();
            backpack.selelctCallback = [this](const GameItemPtr& item)
            {
                UseItem(item);
            };
            backpack.dragEndCallback = [this](const GameItem& item, Vec2 point)
            {
                FillSlot(item, point);
            };
            backpack.SelectItem(GameParty::ItemList());
        });
}

// The quick slots

void BattlerOperationBar::ReloadQuickItems()
{
    GameItemList items = GameParty::GetQuickItems();
    items.resize(slots);
    for (int slot = 0; slot < slots; slot++)
        itemButtons[slot]->ShowItem(items[slot]);
}

std::optional<int> BattlerOperationBar::SlotAt(Vec2 point) const
{
    for (int slot = 0; slot < slots; slot++)
        if (itemButtons[slot]->Owner().Get<Box>().UnderPoint(point))
            return slot;
    return std::nullopt;
}

void BattlerOperationBar::SwapSlots(int source, Vec2 point)
{
    const std::optional<int> target = SlotAt(point);
    if (!target || target == source)
        return;
    GameParty::SetQuickItem(KindIn(*itemButtons[source]), *target);
    GameParty::SetQuickItem(KindIn(*itemButtons[*target]), source);
    ReloadQuickItems();
}

void BattlerOperationBar::FillSlot(const GameItem& item, Vec2 point)
{
    const std::optional<int> slot = SlotAt(point);
    if (!slot)
        return;
    if (!item.CanUse())
        return ToastManager::ShowToast("该物品无法使用，无法拖动到快捷栏！");
    GameParty::SetQuickItem(item.itemIndex, *slot);
    ReloadQuickItems();
}
