#pragma once

#include "ui/run/InheritCell.h"

// An item of which several can be taken, by steps or by typing the number.
class InheritOneItemViewCell : public InheritCell
{
    void OnMade() override;
    void ShowOffer(const InheritObject& offer) override;
    void ShowCount(unsigned count) override;

    int Count() const { return static_cast<int>(inheritData().count); }
    // Refuses a value below 0; one above the maximum counts as the maximum.
    bool ChangeCountValue(int value);
    void OnClickAddButton();
    void InputFieldChange(const std::string& text);
};
