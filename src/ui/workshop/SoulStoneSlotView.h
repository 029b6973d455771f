#pragma once

#include "Component.h"
#include "model/GameItem.h"

class GameActor;
class ItemCell;

// The five sockets of the screen's character (ActorInfoBaseView), where they are opened, filled and emptied.
// It sits on the layout "Prefab/UI/装备与魂石/魂石盘".
class SoulStoneSlotView : public stage::Component
{
public:
    void ReloadView();
    // Lets the stones be dragged away.
    void SetCellCanDrag(const Action<ItemCell&, stage::Vec2>& dragEndCallback);
    // Puts a soul stone into the socket at that point of the window, if the socket is open. False if there
    // is no socket, or the item is no soul stone.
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
