#pragma once

#include "Geometry.h"
#include "PointerTarget.h"
#include "foundation/Action.h"

class GameCharacter;

// A place of the line-up, with the figure of the member who stands there. The figure can be dragged, and
// returns to its place when it is dropped.
class EmbattleCell : public stage::PointerTarget
{
public:
    // Nullptr empties it. While it is carried, the figure lies on the container.
    void ShowCharacter(GameCharacter* member, stage::Object& container);
    GameCharacter* character() const { return shown; }

    // Holds the figure at a point of the canvas.
    void CarryTo(stage::Vec2 pos);
    void ResetPosition();

    // Each step of a drag, and its end, with the pointer's place on the canvas.
    Action<EmbattleCell&, stage::Vec2> dragCallback, dragEndCallback;

protected:
    void OnMade() override;

private:
    bool OnDragBegin() override { return shown != nullptr; }
    void OnDrag(stage::Vec2) override;
    void OnDragEnd() override;
    void OnHidden() override { ResetPosition(); }

    GameCharacter* shown = nullptr;
    stage::Handle<stage::Object> picture, dragContainer, carried;
};
