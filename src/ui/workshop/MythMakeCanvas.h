#pragma once

#include "foundation/views/DialogOf.h"

struct MythMakeItem;

// Myth crafting: all recipes in a list, and the chosen one with what it gives and takes. It never fails.
class MythMakeCanvas : public DialogOf<MythMakeCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/装备与魂石/神话制作Canvas";

    // On the first recipe.
    static MythMakeCanvas& ShowMythMake();

private:
    void OnMade() override;
    bool OnInput() override;
    void ShowMyth(const MythMakeItem& recipe);
    void OnClickMakeButton();

    const MythMakeItem* selectMakeItem = nullptr;
};
