#pragma once

#include "Component.h"

struct EnemyData;

// One kind in the bestiary: its puppet on a lit screen, or a dark screen if the party hasn't met it. It holds
// nothing while it is out of view.
class EnemyAtlasCell : public stage::Component
{
public:
    // Nullptr for a kind that the party hasn't met.
    void ShowEnemy(const EnemyData* kind);
    void SetInView(bool now);

private:
    void Refresh();

    const EnemyData* enemyData = nullptr;
    stage::Handle<stage::Object> content;
    bool inView = false;
};
