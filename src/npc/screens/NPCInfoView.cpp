#include "npc/screens/NPCInfoView.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "npc/CharacterBehavior.h"
#include "npc/CharacterData.h"
#include "npc/screens/CharacterIntroView.h"
#include "state/PartyMembers.h"

using stage::Bind;
using stage::BindObject;

void NPCInfoView::OnMade()
{
    stage::OnClick(Owner(), "赠送", [this] { OnClickGift(); });
    stage::OnClick(Owner(), "索要", [this] { Follow(*this, character->behavior().AskForItem()).Start(); });
    stage::OnClick(Owner(), "邀请", [this] { Follow(*this, character->behavior().Recruit()).Start(); });
    stage::OnClick(Owner(), "关闭", [this] { Hide(); });
}

void NPCInfoView::ShowView(GameCharacter& character)
{
    NPCInfoView& view = GetHidden();
    view.character = &character;
    view.Show();
    view.RefreshView();
    KeyWalk::BeginAt(Bind<stage::Button>(view.Owner(), "赠送"));
}

void NPCInfoView::RefreshView()
{
    const GameActor* actor = character->actor();
    Bind<stage::PictureBox>(Owner(), "立绘").picture = character->portrait();
    Bind<stage::Label>(Owner(), "姓名").SetText(character->Name());
    Bind<stage::Label>(Owner(), "职业").SetText(actor ? NameOf(actor->role()) : "");
    Bind<stage::Label>(Owner(), "关系").SetText(character->GetRelationship());
    std::string favor = std::to_string(character->favorability);
    int most = GameCharacter::FavorabilityMax;
    if (actor && character->behavior().LacksFavor())
    {
        most = character->characterData()->recruitFavorability;
        favor += "/" + std::to_string(most);
    }
    Bind<stage::Label>(Owner(), "好感度").SetText(favor);
    Bind<stage::PictureBox>(Owner(), "好感条").amount =
        static_cast<float>(std::max(character->favorability, 0)) / static_cast<float>(most);
    const bool givesAndTakes = character->characterData()->canGivePresent;
    BindObject(Owner(), "赠送").SetActive(givesAndTakes);
    BindObject(Owner(), "索要").SetActive(givesAndTakes && !actor && !character->GetCarrayItems().empty());
    BindObject(Owner(), "邀请").SetActive(actor);
    Bind<CharacterIntroView>(Owner(), "角色介绍").ReloadView(*character);
}

void NPCInfoView::OnClickGift()
{
    if (character->GetCanGiftCount() == 0)
        ToastManager::ShowToast("该角色今日赠送次数已达到上限！");
    else
        Follow(*this, character->behavior().GiveGift()).Start();
}

Script NPCInfoView::Follow(stage::Handle<NPCInfoView> view, Script story)
{
    const CharacterIndex index = view->character->index;
    const bool companion = GameParty::IsCharacterInTeam(index);
    co_await story;
    if (!view)
        co_return;
    view->RefreshView();
    if (!companion && GameParty::IsCharacterInTeam(index))
        view->Hide();
}

bool NPCInfoView::OnInput()
{
    return HideOrWalk(stage::Input::ActionDown("Cancel"));
}

Script CharacterBehavior::LookOver()
{
    NPCInfoView::ShowView(Character());
    co_return;
}
