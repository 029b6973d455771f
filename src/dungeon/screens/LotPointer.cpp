#include "dungeon/screens/LotPointer.h"

#include "Camera.h"
#include "Input.h"
#include "Pointer.h"
#include "dungeon/screens/DragMoveObject.h"

using namespace stage;

std::optional<GridPos> LotPointer::UnderPointer() const
{
    return layout.LotAt(view.View().ToWorld(Input::Pointer()));
}

std::optional<GridPos> LotPointer::Pointed() const
{
    if (underKeys || !Pointer::IsOver(*this) || Pointer::Drags(*this))
        return underKeys;
    return UnderPointer();
}

void LotPointer::OnFrame()
{
    const bool moves = std::exchange(pointerBefore, Input::Pointer()) != Input::Pointer();
    if (Input::AnyButtonHeldOrTapped() || !Input::PointerRestsAt(pointerThen))
        underKeys.reset();
    const std::optional<GridPos> under = UnderPointer();
    if (std::exchange(underBefore, under) != under && !moves && Pointer::IsOver(*this))
        Pointer::IgnoreUntilSeen(); // the view has moved another lot under the pointer
}

void LotPointer::OnClick(int)
{
    if (const auto pos = UnderPointer())
        chosen(*pos);
}

void LotPointer::OnDrag(Vec2 moved)
{
    view.Drag(moved);
}

void LotPointer::HearKeys(GridPos party)
{
    constexpr std::pair<const char*, Vec2> arrows[] = {
        {"Up", {0, 1}}, {"Down", {0, -1}}, {"Left", {-1, 0}}, {"Right", {1, 0}}};
    for (const auto& [arrow, way] : arrows)
    {
        const GridPos from = underKeys.value_or(party), next = layout.NextFrom(from, way);
        const Vec2 place = SecretPlaceLayout::CentreOf(next);
        // A held arrow key goes on, but only from neighbour to neighbour.
        constexpr float beside = 2;
        const bool goesOn = underKeys && Input::ActionDownOrRepeated(arrow) &&
                            (place - SecretPlaceLayout::CentreOf(from)).Length() <= beside;
        if (goesOn || Input::ActionDown(arrow))
        {
            underKeys = next;
            pointerThen = Input::Pointer();
            view.BringIntoView(place);
        }
    }
    // Submit also reads on in a dialogue: one press too many must not choose the lot again.
    if (underKeys && Input::ActionDown("RVSubmit"))
        chosen(*std::exchange(underKeys, std::nullopt));
}
