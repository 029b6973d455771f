#pragma once

#include "foundation/views/View.h"

// A line or two of explanation, floating over a control.
class DescriptionCanvas : public ViewOf<DescriptionCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/角色属性/DescriptionCanvas";
    static constexpr bool lasting = false;

    // An empty one shows nothing.
    static void ShowDescription(const std::string& description, stage::Object& control);
    static void HideDescription();

private:
    bool OnInput() override { return false; }
};
