#include "ui/developer/DebugActorCell.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "config/registries/CharacterConfig.h"
#include "state/PartyMembers.h"

using namespace stage;

void DebugActorCell::OnMade()
{
    OnClick(Owner(), "入队", [this] { OnClickRecruit(); });
    OnClick(Owner(), "离队", [this] { OnClickExpel(); });
}

void DebugActorCell::ShowActor(CharacterIndex index)
{
    characterIndex = index;
    const GameCharacter& companion = *CharacterConfig::GetGameCharacter(index);
    Bind<PictureBox>(Owner(), "立绘").picture = companion.smallPortrait();
    Bind<Label>(Owner(), "名字").SetText(companion.Name());
    BindObject(Owner(), "在队").SetActive(GameParty::IsCharacterInTeam(index));
}

void DebugActorCell::OnClickRecruit()
{
    GameParty::RecruitCharacter(characterIndex);
    ShowActor(characterIndex);
}

void DebugActorCell::OnClickExpel()
{
    GameParty::ExpelCharacter(characterIndex);
    ShowActor(characterIndex);
}
