#include "ui/party/AssistActorSelectCell.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "foundation/views/HoverCard.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"
#include "ui/party/FetterListView.h"

using namespace stage;

void AssistActorSelectCell::OnMade()
{
    Owner().Add<HoverCard>();
    Owner().Get<Button>().clicked.Add([this] { Run(selectCallback, *gameActor); });
}

void AssistActorSelectCell::ShowGameActor(GameActor& actor)
{
    gameActor = &actor;
    Bind<PictureBox>(Owner(), "立绘")
        .ShowReduced("UIResource/小立绘/" + CharacterData::Of(actor.index)->Look());
    Bind<Label>(Owner(), "名字").SetText(actor.Name());
    Bind<FetterListView>(Owner(), "羁绊").ShowFetterList(actor.actorData().fetterList);
}
