#include "ui/characters/ActorInfoCanvas.h"

#include "Button.h"
#include "Input.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/SegmentControl.h"
#include "foundation/views/ToastManager.h"
#include "npc/screens/CharacterIntroView.h"
#include "state/PartyMembers.h"
#include "ui/characters/ActorBaseInfoView.h"
#include "ui/characters/ActorEquipmentView.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/characters/AttributeView.h"
#include "ui/characters/CharacterListView.h"
#include "ui/characters/SkillLevelUpView.h"
#include "ui/characters/SkillListView.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/TooltipKeepOut.h"

using namespace stage;

static constexpr int introductionTab = 0, backpackTab = 1;

void ActorInfoCanvas::OnMade()
{
    Owner().Get<ActorInfoBaseView>().attributeChangeNotify = [this]
    {
        ReloadValues();
    };
    Bind<CharacterListView>(Owner(), "队伍").callback =
        std::bind_front(&ActorInfoCanvas::ShowCharacter, this);
    Bind<ActorEquipmentView>(Owner(), "装备栏").callback = [this]
    {
        ReloadEquipment();
    };
    Bind<AttributeView>(Owner(), "属性栏").attributeBar = &BindObject(Owner(), "属性条");
    Owner().Get<TooltipKeepOut>().spared = Bind<Box>(Owner(), "属性栏");
    Bind<SkillListView>(Owner(), "技能").levelUpCallback =
        std::bind_front(&ActorInfoCanvas::RaiseSkill, this);
    OnClick(Owner(), "关闭", [this] { Hide(); });
    WireTabs();
    WireBackpack();
}

void ActorInfoCanvas::WireTabs()
{
    segmentControl = &Bind<SegmentControl>(Owner(), "页签");
    segmentControl->AddButtonsOf(segmentControl->Owner());
    segmentControl->segmentSubViews = {BindObject(Owner(), "角色介绍"), BindObject(Owner(), "行囊")};
    segmentControl->segmentCallback = [this](int tab)
    {
        if (tab == introductionTab)
            ReloadIntroduction();
        else
            Bind<BackpackManager>(Owner(), "行囊").ReloadView();
    };
}

void ActorInfoCanvas::WireBackpack()
{
    BackpackManager& backpack = Bind<BackpackManager>(Owner(), "行囊");
    const auto use = [this, &backpack](const GameItemPtr& item)
    {
        backpack.Use(item, [this] { ReloadEquipment(); });
    };
    backpack.UseWith(use);
    backpack.collectionView().dragEndCallback = [this, use](ItemCell& cell, Vec2 droppedAt)
    {
        const GameItemPtr item = cell.gameItem();
        if (!Bind<CharacterListView>(Owner(), "队伍").GiveAt(droppedAt, item, use) &&
            Bind<Box>(Owner(), "概况").UnderPoint(droppedAt))
            use(item);
    };
}

void ActorInfoCanvas::LoadCharactersInfo(bool showBackpack)
{
    const std::vector<GameCharacter*>& party = GameParty::GameCharacters();
    if (party.empty())
        return;
    ActorInfoCanvas& sheet = GetInstance();
    sheet.Show();
    CharacterListView& list = Bind<CharacterListView>(sheet.Owner(), "队伍");
    list.LoadCharacterList(party);
    list.SelectCharacter(0);
    sheet.ShowCharacter(*party.front());
    Bind<BackpackManager>(sheet.Owner(), "行囊").ReloadView(0);
    sheet.segmentControl->SetSegmentIndex(showBackpack ? backpackTab : introductionTab);

    KeyWalk::BeginAt(*list.Owner().FindBelow<Button>());
    if (showBackpack)
        Bind<BackpackManager>(sheet.Owner(), "行囊").collectionView().BeginKeysHere();
}

GameCharacter& ActorInfoCanvas::Character() const
{
    return *ActorInfoBaseView::CharacterOf(Owner());
}

void ActorInfoCanvas::ShowCharacter(GameCharacter& character)
{
    Owner().Get<ActorInfoBaseView>().SetCurrentCharacter(&character);
    ReloadEquipment();
    ReloadValues();
}

void ActorInfoCanvas::ReloadValues()
{
    Bind<ActorBaseInfoView>(Owner(), "概况").ShowBaseInfo(Character());
    Bind<AttributeView>(Owner(), "属性栏").ReloadView(*Character().actor());
}

void ActorInfoCanvas::ReloadEquipment()
{
    Bind<ActorEquipmentView>(Owner(), "装备栏").ReloadEquipment();
    // What is worn may change the cost of skills.
    if (segmentControl->SegmentIndex() == introductionTab)
        ReloadIntroduction();
}

void ActorInfoCanvas::ReloadIntroduction()
{
    Bind<CharacterIntroView>(Owner(), "角色介绍").ReloadView(Character());
}

void ActorInfoCanvas::RaiseSkill(const GameSkillPtr& skill)
{
    if (skill->IsMaxLevel())
        return ToastManager::ShowToast("当前技能已经是最高等级！");
    // Afterwards the attributes are shown anew, since passive skills count in them.
    SkillLevelUpView::ShowView(skill, [this] { ShowCharacter(Character()); });
}

void ActorInfoCanvas::TurnPage()
{
    const bool leavesBackpack = segmentControl->SegmentIndex() == backpackTab;
    if (leavesBackpack)
        keysInBackpack.Mark();
    segmentControl->SetSegmentIndex(leavesBackpack ? introductionTab : backpackTab);
    if (!leavesBackpack && !Control::UnderKeys())
        keysInBackpack.Return();
}

bool ActorInfoCanvas::OnInput()
{
    if (Input::ActionDown("Tab"))
        TurnPage();
    return HideOrWalk(Input::ActionDown("Cancel") ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::ActorInfo) ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::Backpack));
}
