#pragma once

#include "foundation/views/View.h"

// A message on a sheet of its own, until it is closed.
class MessageShowManager : public ViewOf<MessageShowManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/显示文字Canvas";
    static constexpr bool lasting = false;

    static MessageShowManager& Show(const std::string& message);
    void ShowMessage(const std::string& message);
    void OnClickExit() { Hide(); }

private:
    void OnMade() override;
};
