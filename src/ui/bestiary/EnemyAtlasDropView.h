#pragma once

#include "foundation/views/View.h"

class ItemAtlasCell;
struct EnemyData;

// What a kind of enemy may leave behind.
class EnemyAtlasDropView : public stage::Component
{
public:
    void ShowEnemyDropItems(const EnemyData& kind);

private:
    void OnMade() override;

    CellList<ItemAtlasCell> itemAtlasCells;
};
