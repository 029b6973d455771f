#pragma once

#include "Component.h"

class GameActor;

// How one of the fighters is: head, life and spirit. The head reddens when the end is near.
class WoundsCell : public stage::Component
{
public:
    void ShowFighter(const GameActor& fighter);
};
