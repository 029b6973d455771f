#pragma once

#include "foundation/views/DialogOf.h"
#include "model/GameItem.h"

class ItemAddCellView;

// Feeds books to a skill, and shows beforehand the text that it will have.
class SkillLevelUpView : public DialogOf<SkillLevelUpView>
{
public:
    static constexpr const char* layout = "Prefab/UI/人物信息/技能升级Canvas";

    // The callback comes each time that books have been used up.
    static void ShowView(GameSkillPtr gameSkill, Action<> callback);

private:
    void OnMade() override;
    void ShowLevelUpView();
    void RefreshExpView();
    void OnClickQuicklyButton();
    void CostSkillExpItem(const GameItemList& itemList);

    ItemAddCellView* itemAddCellView = nullptr;
    GameSkillPtr skill;
    Action<> callback;
};
