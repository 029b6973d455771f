#pragma once

#include "Component.h"
#include "Geometry.h"
#include "foundation/Action.h"

#include <optional>
#include <vector>

class AssistActorCell;
class GameActor;

// The places of those who don't fight but count for the bonds. Add it to what the layout
// "Prefab/UI/队列/助战栏" makes.
class AssistActorView : public stage::Component
{
public:
    // Shows and changes the party's own assists.
    void ShowView();
    // Shows and changes the lists of a battle instead, which must outlive the showing. Nullptr is an empty
    // place.
    void ShowView(std::vector<GameActor*>& assistActors, std::vector<GameActor*>& embattleActors);

    // Whether there is an unlocked place at that point. A locked one shows a toast.
    bool CheckOpenAt(stage::Vec2 windowPixels);
    // Puts an actor who was dropped at that point into the place there. False if there is no place; a locked
    // one changes nothing.
    bool Receive(GameActor& actor, stage::Vec2 windowPixels);

    // Called after an actor has taken a place, to show the places anew.
    Action<> callback;

private:
    void OnMade() override;
    std::optional<std::size_t> SlotAt(stage::Vec2 windowPixels) const;
    void ShowCells(const std::vector<GameActor*>& assists);
    void Choose(std::size_t slot);
    void Seat(GameActor& actor, std::size_t slot);

    std::vector<AssistActorCell*> assistActorCells;
    // Both null for the party's own.
    std::vector<GameActor*>*battleAssists = nullptr, *battleFighters = nullptr;
};
