#pragma once

#include "foundation/views/ToastManager.h"

#include <vector>

// Notices one above the other, each with its own time. One more than there is room for is
// left out.
class MultiToastManager : public ViewOf<MultiToastManager>
{
public:
    static constexpr const char* layout = "Prefab/UI/Toast提示/MultiToastCanvas";
    static constexpr bool lasting = false;
    static constexpr std::size_t maxToastCount = 5;

    static void ShowToast(const std::string& text);

private:
    bool OnInput() override { return false; }
    void Return(ToastTextView& view);
    std::vector<stage::Handle<ToastTextView>> toastTextViews;
};
