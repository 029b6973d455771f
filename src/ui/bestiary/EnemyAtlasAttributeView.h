#pragma once

#include "Component.h"

struct EnemyData;

// The attributes of a kind of enemy at the run's difficulty. Those that vary show as a range.
class EnemyAtlasAttributeView : public stage::Component
{
public:
    void ShowEnemy(const EnemyData& kind);
};
