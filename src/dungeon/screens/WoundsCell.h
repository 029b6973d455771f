#pragma once

#include "Component.h"

class GameActor;

// The state of one fighter: head, life and spirit. The head turns red when little life is left.
class WoundsCell : public stage::Component
{
public:
    void ShowFighter(const GameActor& fighter);
};
