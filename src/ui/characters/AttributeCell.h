#pragma once

#include "Component.h"

#include <string>

// One attribute: a label 数值 and, where its layout has them, 名称 and 变化. While the player looks at it,
// its description shows, if it has one.
class AttributeCell : public stage::Component
{
public:
    // A value of nought is paler than others.
    void ShowAttribute(const std::string& attributeStr, const std::string& valueStr,
                       std::string description_ = {});
    // What the value would change by.
    void SetChangeValue(const std::string& changeValue);

private:
    void OnMade() override;
    std::string description;
};
