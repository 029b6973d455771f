#pragma once

#include "Event.h"
#include "PointerTarget.h"

namespace stage
{

// Shows a part of something larger: its child "Viewport" is the opening, "Content" in
// that what moves behind it, by the wheel, by a drag that glides on, or by the bar. What
// is added at the end doesn't move what one looks at.
class ScrollView : public PointerTarget
{
public:
    bool across = false, down = true;

    Object& Viewport() const;
    Object& Content() const;

    // 0 shows the left and the lower end, 1 the right and the upper one. Along an axis on
    // which all can be seen it stays at the beginning.
    Vec2 Position() const;
    void SetPosition(Vec2 to);
    // How much longer the content is than the opening.
    Vec2 Hidden() const;
    // Tells the new position.
    Event<Vec2> scrolled;

    bool OnDragBegin() override;
    void OnDrag(Vec2 moved) override;
    bool OnWheel(float steps) override;

private:
    void OnMade() override;
    void OnShown() override { speed = {}; }
    void OnFrame() override;
    void OnLateFrame() override { ScrollTo(from); }
    void ScrollTo(Vec2 to);

    // The content's upper left corner from that of the opening, how far it is gone.
    Vec2 from, fromLastFrame, speed, told{0, 1};
};

} // namespace stage
