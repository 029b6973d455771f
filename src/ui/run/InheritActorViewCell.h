#pragma once

#include "ui/run/InheritToggleCell.h"

// A companion who would come along from the first day.
class InheritActorViewCell : public InheritToggleCell
{
    void ShowOffer(const InheritObject& offer) override;
};
