#pragma once

#include "Component.h"
#include "Geometry.h"
#include "config/Names.h"
#include "foundation/Action.h"

class GameActor;
class ItemCell;

// The six equipment slots of the screen's character (ActorInfoBaseView), where pieces are put on and taken
// off. Below it lies an ItemCell named after each slot, as in the layout "Prefab/UI/人物信息/人物概况".
class ActorEquipmentView : public stage::Component
{
public:
    // With a callback the worn pieces can be dragged away.
    void ReloadEquipment(const Action<ItemCell&, stage::Vec2>& dragEndCallback = {});

    // After a piece has been put on or taken off here.
    Action<> callback;

private:
    void OnMade() override;
    GameActor& Actor() const;
    ItemCell& CellOf(EquipmentType slot) const;
    void Pick(EquipmentType slot);
    void TakeOff(EquipmentType slot);
};
