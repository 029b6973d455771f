#include "ui/party/EmbattleCell.h"

#include "Canvas.h"
#include "Figure.h"
#include "Input.h"
#include "Label.h"
#include "Templates.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"

using namespace stage;

void EmbattleCell::OnMade()
{
    picture = BindObject(Owner(), "影人");
}

void EmbattleCell::ShowCharacter(GameCharacter* member, Object& container)
{
    ResetPosition();
    shown = member;
    dragContainer = container;
    const std::string look = member ? member->actor()->Look() : "";
    if (auto& figure = picture->Get<Figure>(); figure.Name() != look)
        figure.DressInTurn(look);
    if (Object* body = Owner().Child("身形"))
        body->SetActive(member != nullptr);
    Bind<Label>(Owner(), "名字").SetText(member ? member->Name() : "");
}

// A pale figure stays in the place, to show where the carried one came from.
void EmbattleCell::CarryTo(Vec2 pos)
{
    if (!carried)
    {
        carried = Templates::Make("Prefab/UI/队列/手中人", *dragContainer);
        Bind<Figure>(*carried, "影人").Dress(picture->Get<Figure>().Name());
        picture->Get<Box>().tint.a = 0.3f;
    }
    carried->SetScenePosition(pos);
}

void EmbattleCell::ResetPosition()
{
    if (carried)
        carried->Destroy();
    if (picture)
        picture->Get<Box>().tint.a = 1;
}

void EmbattleCell::OnDrag(Vec2)
{
    if (!shown)
        return;
    const Vec2 pos = Canvas::FromWindow(Input::Pointer());
    CarryTo(pos);
    Run(dragCallback, *this, pos);
}

void EmbattleCell::OnDragEnd()
{
    ResetPosition();
    if (shown)
        Run(dragEndCallback, *this, Canvas::FromWindow(Input::Pointer()));
}
