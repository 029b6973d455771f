#include "ui/characters/SkillLevelUpView.h"

#include "Button.h"
#include "foundation/views/ToastManager.h"
#include "skills/GameSkill.h"
#include "state/PartyBag.h"
#include "state/progress/ExpItems.h"
#include "ui/characters/ExpBar.h"
#include "ui/characters/SkillInfoBaseView.h"
#include "ui/items/ItemAddCellView.h"

using namespace stage;

void SkillLevelUpView::OnMade()
{
    itemAddCellView = &Bind<ItemAddCellView>(Owner(), "技能书");
    OnClick(Owner(), "确定", [this] { CostSkillExpItem(itemAddCellView->Chosen()); });
    OnClick(Owner(), "一键升级", [this] { OnClickQuicklyButton(); });
    OnClick(Owner(), "取消", [this] { Hide(); });
}

void SkillLevelUpView::ShowView(GameSkillPtr gameSkill, Action<> callback)
{
    SkillLevelUpView& view = GetInstance();
    view.skill = std::move(gameSkill);
    view.callback = std::move(callback);
    view.Show();
    view.ShowLevelUpView();
}

void SkillLevelUpView::ShowLevelUpView()
{
    Bind<SkillInfoBaseView>(Owner(), "如今").ShowInfo(*skill);
    GameItemList books = ExpItems::Owned(ExpItems::books);
    if (books.empty())
        books.push_back(MakeItem(ExpItems::books[0], 0));
    itemAddCellView->LoadItemNumCell(books, [this] { RefreshExpView(); });
    RefreshExpView();
}

void SkillLevelUpView::RefreshExpView()
{
    const int gain = ExpItems::ExpOf(itemAddCellView->Chosen()), room = skill->GetMaxAvailableExp();
    const int levels = skill->GetLevelUpValue(gain);
    itemAddCellView->SetExpFull(gain >= room);
    Bind<Button>(Owner(), "确定").SetInteractable(gain > 0);
    Bind<ExpBar>(Owner(), "经验条")
        .Show({.level = skill->level,
               .exp = skill->exp,
               .need = skill->GetLevelUpExp(skill->level),
               .highest = skill->IsMaxLevel(),
               .gain = std::min(gain, std::max(room, 0)),
               .levels = levels});
    const int next = std::min(skill->level + std::max(levels, 1), skill->skillData->maxLevel);
    Bind<SkillInfoBaseView>(Owner(), "此后").ShowInfo(*skill, next);
}

void SkillLevelUpView::OnClickQuicklyButton()
{
    const GameItemList books = ExpItems::Owned(ExpItems::books);
    if (skill->IsMaxLevel())
        ToastManager::ShowToast("当前技能无法继续升级！");
    else if (books.empty())
        ToastManager::ShowToast("缺少技能升级所需的材料！可到声望阁兑换。");
    else
        CostSkillExpItem(ExpItems::Choose(books, skill->GetMaxAvailableExp()));
}

void SkillLevelUpView::CostSkillExpItem(const GameItemList& itemList)
{
    if (!GameParty::IsItemEnough(itemList))
        return ToastManager::ShowToast("技能升级异常，材料缺失！");
    skill->GainSkillExp(static_cast<float>(ExpItems::ExpOf(itemList)), false);
    GameParty::LoseItemList(itemList);
    ShowLevelUpView();
    Run(callback);
}
