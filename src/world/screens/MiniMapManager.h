#pragma once

#include "foundation/views/View.h"

class MiniMapCanvas;

// The view of the whole land, as far as the party has explored it. It takes all input while it shows.
class MiniMapManager : public ViewOf<MiniMapManager>
{
public:
    static constexpr const char* layout = "Prefab/地图/MiniMapManager";
    static constexpr bool lasting = false;
    static constexpr Halts halts = Halts::Party;

    // Each time with the party in the middle, at the usual zoom.
    static void ShowMiniMap();
    static bool isActive() { return GetInstanceActive(); }

private:
    void OnMade() override;
    bool OnInput() override;

    MiniMapCanvas* canvas = nullptr;
};
