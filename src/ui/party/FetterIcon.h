#pragma once

#include "Component.h"
#include "state/progress/GameFetter.h"

#include <optional>

// The badge of a bond. While the player looks at it, a pop-up tells what the bond gives.
class FetterIcon : public stage::Component
{
public:
    void ShowFetter(GameFetter fetter);

    bool needShowInfo = true;
    // The pop-up stands to its left, not above it.
    bool inheritIcon = false;

private:
    void OnMade() override;
    void ShowFetterInfo();

    std::optional<GameFetter> gameFetter;
};
