#pragma once

#include "Component.h"
#include "model/GameItem.h"

// The card of a piece that a trial has left: its picture, name and myth.
class TrialRewardItem : public stage::Component
{
public:
    void ShowItemInfo(const GameItem& item);

private:
    void ShowMyth(const GameItem& item);
};
