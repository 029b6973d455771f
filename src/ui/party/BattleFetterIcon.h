#pragma once

#include "Component.h"

class GameFetter;

// A bond of a group: its badge, a mark for each level, and how many of its members are there.
class BattleFetterIcon : public stage::Component
{
public:
    void ShowGameFetter(const GameFetter& gameFetter);
};
