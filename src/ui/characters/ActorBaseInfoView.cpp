#include "ui/characters/ActorBaseInfoView.h"

#include "Button.h"
#include "Figure.h"
#include "Show.h"
#include "Spectacle.h"
#include "config/names/CharacterIndex.h"
#include "foundation/Numbers.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "npc/CharacterBehavior.h"
#include "npc/CharacterData.h"
#include "npc/GameCharacter.h"
#include "ui/characters/AttributeBar.h"
#include "ui/characters/BreachView.h"
#include "ui/characters/LevelUpView.h"
#include "ui/characters/PelletView.h"

#include <utility>

using namespace stage;

void ActorBaseInfoView::OnMade()
{
    OnClick(Owner(), "升级", [this] { OnClickLevelUpButton(); });
    OnClick(Owner(), "赠送", [this] { OnClickGiftButton(); });
}

void ActorBaseInfoView::ShowBaseInfo(GameCharacter& currentCharacter)
{
    const bool same = std::exchange(character, &currentCharacter) == &currentCharacter;
    favorChangeAction = character->favorChangeActions.Add(*this, [this](int) { RefreshFavorability(); });
    const GameActor& actor = *character->actor();
    Bind<Label>(Owner(), "姓名").SetText(character->Name());
    Bind<Label>(Owner(), "职业").SetText(NameOf(actor.role()));
    Figure& figure = Bind<Figure>(Owner(), "人");
    if (const std::string look = character->characterData()->Look(); figure.Name() != look)
        figure.DressInTurn(look);
    if (!same)
        BindObject(Owner(), "身后").DestroyChildren(); // the light behind the character shown before
    if (std::exchange(breaches, actor.breachCount) < actor.breachCount && same)
        Shine();
    ShowLevel();
    RefreshFavorability();
    Bind<AttributeBar>(Owner(), "属性条").ReloadView(actor);
    Bind<PelletView>(Owner(), "丹药").ShowPelletList(actor.pelletList);
    BindObject(Owner(), "未服丹药").SetActive(actor.pelletList.empty());
}

void ActorBaseInfoView::Shine()
{
    Object& light = BindObject(Owner(), "身后").AddChild("破境");
    const float height = Bind<Box>(Owner(), "人").Size().y;
    light.scale = {height, height};
    Spectacle& shown = light.Add<Spectacle>(Show::Named("突破/破境"), 0.f);
    shown.onEnd = [&light]
    {
        light.Destroy();
    };
}

void ActorBaseInfoView::ShowLevel()
{
    const GameActor& actor = *character->actor();
    Bind<Label>(Owner(), "等级")
        .SetText("Lv" + NumberText(actor.level) + "/" + NumberText(actor.GetMaxLevel()));
    Bind<Label>(Owner(), "经验")
        .SetText("Exp" + NumberText(actor.exp) + "/" + NumberText(actor.GetLevelUpExp()));
    const bool capped = actor.level >= actor.GetMaxLevel();
    Object& levelUpButton = BindObject(Owner(), "升级");
    levelUpButton.SetActive(!capped || actor.breachCount < GameActor::GetMaxBreach());
    Bind<Label>(levelUpButton, "Text").SetText(capped ? "突破" : "升级");
}

void ActorBaseInfoView::RefreshFavorability()
{
    BindObject(Owner(), "交情").SetActive(character->index != CharacterIndex::zud);
    Bind<Label>(Owner(), "好感度").SetText(NumberText(character->favorability));
    Bind<Label>(Owner(), "关系").SetText(character->GetRelationship());
}

void ActorBaseInfoView::OnClickLevelUpButton()
{
    GameActor& actor = *character->actor();
    if (actor.level < actor.GetMaxLevel())
        LevelUpView::ShowView(actor);
    else if (actor.NeedsBreach())
        BreachView::ShowView(actor);
    else
        ToastManager::ShowToast("当前等级已达到上限！");
}

void ActorBaseInfoView::OnClickGiftButton()
{
    if (character->GetCanGiftCount() == 0)
        ToastManager::ShowToast("该角色今日赠送次数已达到上限！");
    else
        character->behavior().GiveGift().Start();
}
