#include "battle/screens/EmbattleManagerCell.h"

#include "Figure.h"
#include "Label.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Templates.h"
#include "model/GameActor.h"
#include "ui/party/Wounds.h"

using namespace stage;

static constexpr Color embattleColor = Color::Hex(0xb4b4b4);
static constexpr float liftDistance = 40, liftFromScrolling = 160; // canvas units

void EmbattleManagerCell::ShowActor(const GameActor& actor)
{
    Owner().name = actor.Name();
    Bind<Figure>(Owner(), "人物").Dress(actor.Look());
    Bind<Label>(Owner(), "姓名").SetText(actor.Name());
    ShowWounds(Owner(), actor);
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

bool EmbattleManagerCell::OnDragBegin()
{
    scrolls = Owner().FindAbove<ScrollView>()->OnDragBegin();
    return !embattle;
}

void EmbattleManagerCell::OnDrag(Vec2 moved)
{
    if (carried)
        return;
    if (Pointer::SincePress().y <= (scrolls ? liftFromScrolling : liftDistance))
        return Owner().FindAbove<ScrollView>()->OnDrag(moved);
    carried = true;
    SetSkeletonActive(false);
    Run(lifted);
}

void EmbattleManagerCell::OnDragEnd()
{
    Run(std::exchange(carried, false) ? dropped : leftInList);
}
