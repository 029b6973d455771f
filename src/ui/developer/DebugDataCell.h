#pragma once

#include "Component.h"
#include "config/Names.h"

#include <string>

// One story variable. A whole number holds as soon as it is typed.
class DebugDataCell : public stage::Component
{
public:
    void UpdateValue(VariableIndex index);

private:
    void OnMade() override;
    void OnValueChange(const std::string& text);

    VariableIndex variableIndex{};
};
