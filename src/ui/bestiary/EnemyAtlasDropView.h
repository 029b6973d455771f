#pragma once

#include "foundation/views/View.h"

class ItemAtlasCell;
struct EnemyData;
struct ItemData;

// What a kind of enemy may leave behind.
class EnemyAtlasDropView : public stage::Component
{
public:
    void ShowEnemyDropItems(const EnemyData& kind);

private:
    void OnMade() override;
    stage::Routine Fill(std::vector<const ItemData*> items);

    CellList<ItemAtlasCell> itemAtlasCells;
    stage::RoutineRun filling;
};
