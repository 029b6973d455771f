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
    if (moves)
        underKeys.reset();
    const std::optional<GridPos> under = UnderPointer();
    if (std::exchange(underBefore, under) != under && !moves)
        Pointer::Replaced(Owner()); // the view glides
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

// The nearest lot that way, also across a gap. Of two, that in the same column: so the arrows go straight up.
GridPos LotPointer::NextFrom(GridPos from, Vec2 way) const
{
    GridPos next = from;
    float nearest = std::numeric_limits<float>::max();
    for (const SecretPlaceLayout::Cell& cell : layout.cells)
    {
        const Vec2 to = SecretPlaceLayout::CentreOf(cell.pos) - SecretPlaceLayout::CentreOf(from);
        const float ahead = to.x * way.x + to.y * way.y, aside = std::abs(to.x * way.y - to.y * way.x);
        const float distance = ahead + 2 * aside + (cell.pos.x == from.x ? 0 : 0.1f);
        if (ahead > 0 && distance < nearest)
        {
            nearest = distance;
            next = cell.pos;
        }
    }
    return next;
}

void LotPointer::HearKeys(GridPos party)
{
    constexpr std::pair<const char*, Vec2> arrows[] = {
        {"Up", {0, 1}}, {"Down", {0, -1}}, {"Left", {-1, 0}}, {"Right", {1, 0}}};
    for (const auto& [arrow, way] : arrows)
        if (Input::ActionDown(arrow))
        {
            underKeys = NextFrom(underKeys.value_or(party), way);
            view.BringIntoView(SecretPlaceLayout::CentreOf(*underKeys));
        }
    // Submit also reads on in a dialogue: one press too many must not choose the lot again.
    if (underKeys && Input::ActionDown("RVSubmit"))
        chosen(*std::exchange(underKeys, std::nullopt));
}
