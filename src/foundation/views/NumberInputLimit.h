#pragma once

#include "Component.h"

#include <string>

// Keeps the number in an input field between 0 and a limit; what is no number becomes 0.
class NumberInputLimit : public stage::Component
{
public:
    int maxNumber = 0;

private:
    void OnMade() override;
    void OnInputFieldValueChang(const std::string& inputInfo);
};
