#pragma once

#include "Component.h"

struct EnemyData;

// The numbers of a kind of enemy at the run's difficulty, from the weakest of them to the strongest.
class EnemyAtlasAttributeView : public stage::Component
{
public:
    void ShowEnemy(const EnemyData& kind);
};
