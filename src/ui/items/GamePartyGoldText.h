#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

#include <string>

// Sits on a label and keeps it at the party's gold. If the label's own text has a "{0}" in it, that is where
// the number goes: "银两：{0}".
class GamePartyGoldText : public stage::Component
{
private:
    void OnMade() override;
    void OnShown() override;
    void Show(int gold);

    std::string formatStr = "{0}";
    Listeners<int>::Listening goldChangeAction;
};
