#pragma once

#include "Component.h"
#include "foundation/Listeners.h"

#include <vector>

// The panel of the world map: date and hour, gold, prestige and stamina, and the button that buys the next
// level of prestige. It sits on that panel, and shows every change at once.
class TimeGoldView : public stage::Component
{
private:
    void OnMade() override;
    void ShowTime();
    void ShowPrestige();
    void ShowStamina();
    void Write(const char* label, const std::string& text);

    void OnClickPrestigeLevelUp();
    void LevelUp(int cost);

    std::vector<Listeners<int>::Listening> changeActions;
};
