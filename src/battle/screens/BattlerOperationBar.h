#pragma once

#include "battle/screens/BattleItemButton.h"
#include "battle/screens/BattleSkillButton.h"
#include "battle/screens/BattlerBar.h"
#include "foundation/views/View.h"

class BattleCrtl;

// The panel of the companion whose command is awaited: skills, quick slots, the bag, and the end of the
// action. The battle decides whether a command is taken.
class BattlerOperationBar : public BattlerBar
{
public:
    explicit BattlerOperationBar(BattleCrtl& battle_) : battle(battle_) {}

    // Once a frame while it is the battle's `shownBar` and no other view has the keys.
    void HearKeys();

private:
    void OnMade() override;
    void OnFrame() override;
    void OnHidden() override;
    void ReloadView() override;
    // Shrinks the seals of the states so that all fit in one row on the bar's edge.
    void FitSeals();
    void UseSkill(const GameSkillPtr& skill);
    void UseItem(const GameItemPtr& item);
    void OpenBackpack();
    void End();
    void ReloadQuickItems();
    // The quick slot under a point of the window.
    std::optional<int> SlotAt(stage::Vec2 point) const;
    void SwapSlots(int source, stage::Vec2 point);
    void FillSlot(const GameItem& item, stage::Vec2 point);

    // How many skills and quick slots have a key.
    static constexpr int keyedSkills = 4, slots = 5;

    BattleCrtl& battle;
    CellList<BattleSkillButton> skillButtons;
    std::vector<BattleItemButton*> itemButtons;
    GameSkillPtr aimed;   // in the last frame; an item is aimed by its skill
    double endAsked = -1; // when the player last asked to end an action
};
