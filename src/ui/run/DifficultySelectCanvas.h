#pragma once

#include "foundation/views/View.h"

class DifficultySelectCell;

// Asks for the difficulty of a new run. The choice leads on to the inheritance (InheritCanvas).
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
