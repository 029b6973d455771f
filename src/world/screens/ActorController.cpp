#include "world/screens/ActorController.h"

#include "foundation/telling/DialogManager.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"

bool ActorController::CheckUpdatePause()
{
    return AlertViewManager::GetAlertActive() || DialogManager::GetInstanceActive() ||
           EventDisplayView::GetInstanceActive() || InteractiveSelectView::GetInstanceActive() ||
           LoadingCanvas::isLoading();
}
