#pragma once

#include "ui/run/InheritToggleCell.h"

// A piece that a trial of an earlier run has left.
class InheritTrialItemCell : public InheritToggleCell
{
    void ShowOffer(const InheritObject& offer) override;
};
