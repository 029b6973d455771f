#include "world/screens/ActorController.h"

#include "foundation/telling/DialogManager.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "state/GameParty.h"
#include "world/events/MapVerbs.h"

bool ActorController::CheckUpdatePause()
{
    return AlertViewManager::GetAlertActive() || DialogManager::GetInstanceActive() ||
           EventDisplayView::GetInstanceActive() || InteractiveSelectView::GetInstanceActive() ||
           LoadingCanvas::isLoading();
}

// Where no avatar is seen, the party is there at once.
Reply<bool> Story::Walk(Direction direction, int steps)
{
    constexpr GridPos ways[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
    GameParty::Pos() = GameParty::Pos() + ways[static_cast<int>(direction)] * steps;
    GameParty::Direction() = direction;
    const Reply<bool> arrived;
    arrived.Answer()(true);
    return arrived;
}
