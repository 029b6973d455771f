#include "ui/run/InheritActorViewCell.h"

#include "Label.h"
#include "PictureBox.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"
#include "ui/party/FetterListView.h"

using namespace stage;

void InheritActorViewCell::ShowOffer(const InheritObject& offer)
{
    const GameCharacter& companion = *CharacterConfig::GetGameCharacter(offer.characterIndex);
    FetterListView& fetterListView = Bind<FetterListView>(Owner(), "羁绊");
    fetterListView.inheritIcon = true;
    fetterListView.ShowFetterList(companion.actor()->actorData().fetterList);
    Bind<PictureBox>(Owner(), "立绘").ShowReduced("UIResource/小立绘/" + companion.characterData()->Look());
    Bind<Label>(Owner(), "名字").SetText(companion.Name());
}
