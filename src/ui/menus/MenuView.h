#pragma once

#include "Component.h"

// The menus of a run, as buttons in a corner of its scenes and on keys.
class MenuView : public stage::Component
{
public:
    void HearKeys();

private:
    void OnMade() override;
};
