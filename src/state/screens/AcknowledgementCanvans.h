#pragma once

#include "foundation/views/View.h"

// Whom the game has to thank.
class AcknowledgementCanvans : public ViewOf<AcknowledgementCanvans>
{
public:
    static constexpr const char* layout = "Prefab/UI/致谢Canvas";
    static constexpr bool lasting = false;

    static void ShowView() { GetInstance().Show(); }
    static void HideView() { GetInstance().Hide(); }

private:
    void OnMade() override;
    bool OnInput() override;
};
