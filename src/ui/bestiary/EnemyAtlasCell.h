#pragma once

#include "Component.h"

struct EnemyData;

// One kind in the bestiary: its puppet on a lit screen, or a dark screen if the party hasn't met it.
class EnemyAtlasCell : public stage::Component
{
public:
    // Nullptr for one that wasn't met. The puppet waits for LightUp.
    void ShowEnemy(const EnemyData* kind);
    // Brings the puppet on, which may have to be cut first. False if there was nothing to do.
    bool LightUp();
    // For a cell that can't be seen: its puppet is put away.
    void Rest();

private:
    void OnMade() override;

    const EnemyData* enemyData = nullptr;
    stage::Object* puppet = nullptr;
};
