#pragma once

#include "foundation/View.h"

// The saves to go on with.
class LoadGameCanvas : public ViewOf<LoadGameCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/存档/读取存档Canvas";
    static constexpr bool lasting = true;

    static bool LoadGameCanvasShow() { return GetInstanceActive(); }
};
