#pragma once

#include "Component.h"
#include "foundation/GridPos.h"

#include <map>

// What the party has seen of the world map. The fog is drawn from this record.
class MaskTilemap : public stage::Component
{
public:
    // By column, then by row.
    using Explored = std::map<int, std::map<int, bool>>;
    static inline Explored exploredDic;

    static bool CheckPosExplored(GridPos pos);
    static void SetPosExplored(GridPos pos, bool explored = true);

    // Explores all within `exloreRadius` steps of the party: at once, or ring by ring over the next frames.
    // Does nothing while its object is hidden.
    void UpdateMask(bool async);

    int exloreRadius = 3; // WorldMap sets it to LandView::exploreRadius
};
