#pragma once

#include "ui/party/EmbattleCell.h"

// A member in the party's order. The figure can be dragged, like those in the line-up.
class ActorQueueCell : public EmbattleCell
{
public:
    // A seal for those who fight, and one for those who assist.
    void ShowDuty(bool fights, bool assists);
};
