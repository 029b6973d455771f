#pragma once

#include "Component.h"

// The menus of a run, as a bar of buttons in a corner of its scenes and on keys.
class MenuView : public stage::Component
{
public:
    // Does what the pressed key is for. False if none of its keys was pressed, or no menu may open now.
    bool HearKeys();

private:
    void OnMade() override;
    void OnFrame() override;

    stage::Object* bar = nullptr;
};
