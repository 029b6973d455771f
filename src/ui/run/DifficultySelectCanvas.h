#pragma once

#include "foundation/views/View.h"

class DifficultySelectCell;

// How hard the way shall be. The choice leads on to the inheritance.
class DifficultySelectCanvas : public ViewOf<DifficultySelectCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/难度选择/难度选择Canvas";
    static constexpr bool lasting = false;

    static void ShowCanvas();

private:
    void OnMade() override;
    bool OnInput() override;
    void Choose(int level);

    std::vector<DifficultySelectCell*> difficultySelectCells;
};
