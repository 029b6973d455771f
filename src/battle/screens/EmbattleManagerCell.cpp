#include "battle/screens/EmbattleManagerCell.h"

#include "Box.h"
#include "Figure.h"
#include "Input.h"
#include "Label.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Templates.h"
#include "model/GameActor.h"

using namespace stage;

static constexpr Color embattleColor = Color::Hex(0xb4b4b4);
static constexpr float liftDistance = 40; // canvas units

void EmbattleManagerCell::ShowActor(const GameActor& actor)
{
    Owner().name = actor.Name();
    Bind<Figure>(Owner(), "人物").Dress(actor.templateData->look);
    Bind<Label>(Owner(), "姓名").SetText(actor.Name());
}

void EmbattleManagerCell::SetEmbattle(bool embattle_)
{
    embattle = embattle_;
    BindObject(Owner(), "已出战").SetActive(embattle);
    SetSkeletonActive(!embattle);
}

void EmbattleManagerCell::SetSkeletonActive(bool active)
{
    Figure& figure = Bind<Figure>(Owner(), "人物");
    figure.tint = active ? Color{} : embattleColor;
    figure.speed = active ? 1 : 0;
}

void EmbattleManagerCell::OnDrag(Vec2 moved)
{
    if (carried)
        return;
    ScrollView& list = *Owner().FindAbove<ScrollView>();
    if (Pointer::SincePress().y <= liftDistance && list.Owner().Get<Box>().UnderPoint(Input::Pointer()))
        return list.OnDrag(moved);
    carried = true;
    SetSkeletonActive(false);
    Run(lifted);
}

void EmbattleManagerCell::OnDragEnd()
{
    if (std::exchange(carried, false))
        Run(dropped);
}
