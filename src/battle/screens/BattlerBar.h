#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

class GameBattler;

// A panel about one unit: name, bars, main attributes, states and a companion's head. It follows their
// changes while it shows.
class BattlerBar : public stage::Component
{
public:
    void ShowView(GameBattler& shown);
    void HideView();

protected:
    // A class that overrides these must call them first.
    void OnFrame() override;
    virtual void ReloadView();

    stage::Handle<GameBattler> battler;
    bool changed = false; // the next frame reloads the bar

private:
    Listeners<>::Listening attributeChangeAction;
};
