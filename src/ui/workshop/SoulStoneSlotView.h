#pragma once

#include "Component.h"
#include "model/GameItem.h"

class GameActor;
class ItemCell;

// The five sockets of whom its screen is about (ActorInfoBaseView): here they are opened, filled and emptied.
// It sits on the layout "Prefab/UI/装备与魂石/魂石盘".
class SoulStoneSlotView : public stage::Component
{
public:
    void ReloadView();
    // Lets the stones be dragged away.
    void SetCellCanDrag(const Action<ItemCell&, stage::Vec2>& dragEndCallback);
    // A soul stone goes into the socket at that point of the window, if that is open. False if there is none,
    // or it is something else.
    bool Drop(const GameItemPtr& item, stage::Vec2 windowPixels);
    // Into the first socket that is open and empty.
    void PutIn(const GameItemPtr& stone);
    void TakeOut(const GameItem& stone);

    // After a stone has been put in or taken out; not after a socket was opened.
    Action<> callback;

private:
    void OnMade() override;
    GameActor& Actor() const;
    void Pick(std::size_t socket);
    void SetSoulStone(std::size_t socket, const GameItemPtr& stone);
    void Unlock(std::size_t socket);

    std::vector<stage::Object*> soulStoneSlots;
};
