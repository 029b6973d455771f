#include "ui/characters/LevelUpView.h"

#include "Button.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "foundation/effects/Growing.h"
#include "foundation/views/SegmentControl.h"
#include "foundation/views/ToastManager.h"
#include "model/ActorData.h"
#include "model/BattlerAttribute.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/progress/ExpItems.h"
#include "ui/characters/ExpBar.h"
#include "ui/items/ItemNumCellView.h"

using namespace stage;

namespace
{

// An attribute that grows with the level.
struct Growth
{
    AttributeType type;
    float base, evenly, faster;

    std::string TextAt(int level) const
    {
        const float value = base + ActorData::GetGrowUpValue(level, evenly, faster);
        return AttributeEntry::IsValueInteger(type) ? NumberText(Truncate(value))
                                                    : CommonTools::GetPercentString(value);
    }
};

std::vector<Growth> GrowthsOf(const ActorData& data)
{
    using enum AttributeType;
    const BattlerAttribute& base = data.battlerAttribute;
    const ActorGrowUpData& grows = data.growUpData;
    std::vector<Growth> growths{
        {HpBase, static_cast<float>(base.hpBase), grows.hpGrowUp1, grows.hpGrowUp2},
        {MpBase, static_cast<float>(base.mpBase), grows.mpGrowUp1, grows.mpGrowUp2},
        {AtkBase, static_cast<float>(base.atkBase), grows.atkGrowUp1, grows.atkGrowUp2},
        {DefBase, static_cast<float>(base.defBase), grows.defGrowUp1, grows.defGrowUp2},
        {AtkSpd, base.atkSpd, grows.atkSpdGrowUp, 0},
        {CriBase, base.criBase, grows.criRateGrowUp, 0},
        {CriDmgBase, 1 + base.criDmgBase, grows.criDmgGrowUp, 0}}; // on top of the plain damage
    std::erase_if(growths, [](const Growth& growth) { return growth.evenly <= 0 && growth.faster <= 0; });
    return growths;
}

} // namespace

void LevelUpView::OnMade()
{
    segmentControl = &Bind<SegmentControl>(Owner(), "经验丹");
    for (int i = 0; i < std::ssize(ExpItems::pills); i++)
        AddTab(i);
    segmentControl->segmentCallback = [this](int)
    {
        ResetCount();
    };

    Object& backView = BindObject(Owner(), "服丹");
    OnClick(backView, "加", [this] { SetCount(count + 1); });
    OnClick(backView, "减", [this] { SetCount(count - 1); });
    OnClick(backView, "确定", [this] { CostExpItem({Chosen()}); });
    OnClick(backView, "一键升级", [this] { OnClickQuicklyButton(); });
    OnClick(backView, "取消", [this] { Hide(); });
    Object& levelUpView = BindObject(Owner(), "结果");
    OnClick(levelUpView, "确定",
            [this]
            {
                ShowPanel(false);
                keys.Return();
            });
    OnClick(levelUpView, "取消", [this] { Hide(); });
}

void LevelUpView::AddTab(int index)
{
    Object& tab = Templates::Make("Prefab/UI/人物信息/升级材料", segmentControl->Owner());
    segmentControl->AddSegmentButton(tab.Get<SegmentButton>());
    Bind<ItemCell>(tab, "物品").mouseDownLeftCallback = [this, index](ItemCell&)
    {
        segmentControl->SetSegmentIndex(index);
    };
    const int exp = ExpItems::ExpOf({MakeItem(ExpItems::pills[index])});
    Bind<Label>(tab, "药力").SetText("经验 +" + NumberText(exp));
}

void LevelUpView::ShowView(GameActor& actor, ItemIndex pill)
{
    LevelUpView& view = GetInstance();
    view.gameActor = &actor;
    view.Show();
    view.ShowPanel(false);
    const auto tab = std::ranges::find(ExpItems::pills, pill) - std::begin(ExpItems::pills);
    view.segmentControl->SetSegmentIndex(static_cast<int>(tab));
    view.ReloadView();
}

void LevelUpView::ShowPanel(bool result)
{
    BindObject(Owner(), "服丹").SetActive(!result);
    BindObject(Owner(), "结果").SetActive(result);
    KeyWalk::Begin();
}

void LevelUpView::ReloadView()
{
    for (std::size_t i = 0; const ItemIndex pill : ExpItems::pills)
        segmentControl->segmentButtons[i++]->Owner().Get<ItemNumCell>().ShowItem(
            MakeItem(pill), NumberText(GameParty::GetCountOfItem(pill)));
    ResetCount();
}

GameItemPtr LevelUpView::Chosen() const
{
    return MakeItem(ExpItems::pills[segmentControl->SegmentIndex()], count);
}

void LevelUpView::ResetCount()
{
    const bool takes =
        gameActor->level < gameActor->GetMaxLevel() && gameActor->exp < gameActor->GetLevelUpExp();
    SetCount(takes && GameParty::GetCountOfItem(Chosen()->itemIndex) > 0 ? 1 : 0);
}

void LevelUpView::SetCount(int value)
{
    count = value;
    const int gain = ExpItems::ExpOf({Chosen()}), room = gameActor->GetMaxAvailableExp();
    Object& backView = BindObject(Owner(), "服丹");
    Bind<Label>(backView, "用量").SetText(NumberText(count));
    Bind<ExpBar>(backView, "经验条")
        .Show({.level = gameActor->level,
               .exp = static_cast<float>(gameActor->exp),
               .need = gameActor->GetLevelUpExp(),
               .gain = std::min(gain, room),
               .levels = gameActor->GetLevelUpValue(gain)});
    const int owned = GameParty::GetCountOfItem(Chosen()->itemIndex);
    Bind<Button>(backView, "减").SetInteractable(count > 0);
    Bind<Button>(backView, "加").SetInteractable(gain < room && count < owned);
    Bind<Button>(backView, "确定").SetInteractable(count > 0);
}

void LevelUpView::OnClickQuicklyButton()
{
    const GameItemList pills = ExpItems::Owned(ExpItems::pills);
    if (gameActor->level >= gameActor->GetMaxLevel())
        ToastManager::ShowToast("当前角色无法继续升级！");
    else if (pills.empty())
        ToastManager::ShowToast("缺少升级所需的经验丹！可到声望阁兑换。");
    else
        CostExpItem(ExpItems::Choose(pills, gameActor->GetMaxAvailableExp()));
}

void LevelUpView::CostExpItem(const GameItemList& pills)
{
    const int oldLevel = gameActor->level;
    GameParty::LoseItemList(pills);
    gameActor->GainExp(ExpItems::ExpOf(pills));
    if (gameActor->level > oldLevel)
        ShowLevelUpView(oldLevel);
    else
        gameActor->AttributeChangeNotify(); // the screen beneath shows the experience too
    ReloadView();
}

void LevelUpView::ShowLevelUpView(int oldLevel)
{
    keys.Mark();
    ShowPanel(true);
    GrowIn(BindObject(Owner(), "结果"), 0.8f);
    const int level = gameActor->level;
    Bind<Label>(Owner(), "新等级").SetText("Lv." + NumberText(oldLevel) + " —> Lv." + NumberText(level));
    std::string names, before, after;
    for (const Growth& growth : GrowthsOf(gameActor->actorData()))
    {
        const std::string newLine = names.empty() ? "" : "\n";
        names += newLine + std::string(AttributeEntry::GetEntryString(growth.type));
        before += newLine + growth.TextAt(oldLevel) + "  —>";
        after += newLine + growth.TextAt(level);
    }
    Bind<Label>(Owner(), "属性").SetText(names);
    Bind<Label>(Owner(), "原值").SetText(before);
    Bind<Label>(Owner(), "新值").SetText(after);
}
