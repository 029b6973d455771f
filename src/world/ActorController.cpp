#include "world/ActorController.h"

#include "foundation/AlertViewManager.h"
#include "foundation/DialogManager.h"
#include "foundation/EventDisplayView.h"
#include "foundation/InteractiveSelectView.h"
#include "foundation/LoadingCanvas.h"

bool ActorController::CheckUpdatePause()
{
    return AlertViewManager::GetAlertActive() || DialogManager::GetInstanceActive() ||
           EventDisplayView::GetInstanceActive() || InteractiveSelectView::GetInstanceActive() ||
           LoadingCanvas::isLoading();
}
