#pragma once

#include "Component.h"

// A level with its experience, and what pills or books would add to both. It sits on the layout
// "Prefab/UI/人物信息/经验条".
class ExpBar : public stage::Component
{
public:
    struct Progress
    {
        int level = 1;
        float exp = 0;
        int need = 0; // to leave the level
        bool highest = false;
        int gain = 0, levels = 0;
    };
    void Show(const Progress& progress);
};
