#pragma once

#include "Event.h"
#include "PointerTarget.h"

namespace stage
{

// Shows a part of something larger. Its child "Viewport" is the opening; the child "Content" of that moves
// behind the opening, by the wheel, by a drag that glides on, or by the bar. Adding to the end of the
// content doesn't scroll the view.
class ScrollView : public PointerTarget
{
public:
    // Scrolls to the side instead of up and down.
    bool across = false;

    Object& Viewport() const;
    // The size of its box decides how far the view scrolls: set it, or let the box fit what it holds.
    Object& Content() const;

    // 0 shows the left and the lower end, 1 the right and the upper one. Along an axis on
    // which all can be seen it stays at the beginning.
    Vec2 Position() const;
    void SetPosition(Vec2 to);
    // How much longer the content is than the opening.
    Vec2 Overflow() const;
    // Tells the new position.
    Event<Vec2> scrolled;
    // The content goes by too fast for a player to mean what is under the pointer.
    bool RushesBy() const;

    bool OnDragBegin() override;
    void OnDrag(Vec2 moved) override;
    bool OnWheel(float steps) override;

private:
    void OnMade() override;
    void OnShown() override { speed = {}; }
    void OnFrame() override;
    void OnLateFrame() override { ScrollTo(from); }
    void ScrollTo(Vec2 to);

    // How far the content's upper left corner has moved out of the opening, to the left and up. `told` is
    // the position that `scrolled` has told last.
    Vec2 from, fromLastFrame, speed, told{0, 1};
};

} // namespace stage
