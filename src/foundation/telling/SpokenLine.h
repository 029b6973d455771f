#pragma once

#include "Component.h"

class GameDialog;
namespace stage
{
class Label;
}

// The sheet with a line of dialogue: the words and, if somebody says them, their name and portrait.
class SpokenLine : public stage::Component
{
public:
    void Show(const GameDialog& line);
    stage::Label& Words();

private:
    static constexpr float portraitRoom = 620, nameRoom = 130; // canvas units
};
