#pragma once

#include "dungeon/SecretPlaceLayout.h"
#include "dungeon/screens/WoundsCell.h"
#include "foundation/Listeners.h"
#include "foundation/views/View.h"
#include "state/screens/RunScene.h"

class DragMoveObject;
class LotPointer;
class RewardProgressView;

// The scene of the dungeon that the party is in. It is made anew from the records after every battle, and
// follows what a lot's script writes there.
class SecretPlaceManager : public RunScene
{
public:
    // Asks the player, then leaves the dungeon. A rift can't be left like this: there it only says so. Does
    // nothing while a story, a dialogue or the cards show.
    void LeavePlace();

private:
    void OnMade() override;
    void OnStart() override;
    void OnLateFrame() override;
    bool IsBusy() const override;
    void OnFreeInput() override;
    // The task tips would cover lots, so they show only on request.
    TipsPlace PlaceOfTips() const override { return {.below = 230, .room = 1500, .individual = true}; }

    void MakeLots();
    void MakePanels();
    void ReloadActorSprite();
    void OnClickLot(GridPos pos);
    void SetCurrentPlace(GridPos pos);
    void WalkOn();
    void ShowProgress(bool animation);
    void ShowStamina();
    void ShowWounds();
    void FitBuffs();
    void MarkPointedLot();

    SecretPlace secretPlace{none<SecretPlaceIndex>};
    std::optional<SecretPlaceLayout> layout;
    GridPos currentLot; // where the figure of the party stands, even before the lot is won
    stage::Object *world = nullptr, *canvas = nullptr, *actorSprite = nullptr, *mark = nullptr;
    DragMoveObject* dragMoveObject = nullptr;
    LotPointer* pointer = nullptr;
    RewardProgressView* rewardProcessView = nullptr;
    Listeners<>::Listening characterSortAction;
    CellList<WoundsCell> wounds;
};
