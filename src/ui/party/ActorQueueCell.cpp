#include "ui/party/ActorQueueCell.h"

#include "Templates.h"

void ActorQueueCell::ShowDuty(bool fights, bool assists)
{
    stage::BindObject(Owner(), "出战").SetActive(fights);
    stage::BindObject(Owner(), "助战").SetActive(assists);
}
