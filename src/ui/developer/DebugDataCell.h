#pragma once

#include "Component.h"
#include "config/Names.h"

#include <string>

// One story variable. It changes as soon as a whole number is typed.
class DebugDataCell : public stage::Component
{
public:
    void UpdateValue(VariableIndex index);

private:
    void OnMade() override;
    void OnValueChange(const std::string& text);

    VariableIndex variableIndex{};
};
