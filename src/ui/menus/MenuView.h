#pragma once

#include "Component.h"

// The menus of a run, as a bar of buttons in a corner of its scenes and on keys.
class MenuView : public stage::Component
{
public:
    // True if one of its keys was pressed.
    bool HearKeys();

private:
    void OnMade() override;
    void OnFrame() override;

    stage::Object* bar = nullptr;
};
