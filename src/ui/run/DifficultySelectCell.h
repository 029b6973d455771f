#pragma once

#include "Component.h"
#include "Geometry.h"
#include "foundation/Action.h"

#include <string>

namespace stage
{
class Dropdown;
class Label;
class Object;
} // namespace stage

// One difficulty to choose. Hell has circles, and stays locked until somebody has finished a run.
class DifficultySelectCell : public stage::Component
{
public:
    // Levels from `hell` on are its circles.
    static constexpr int hell = 3, circles = 10;
    // "普通", "地狱Ⅱ".
    static std::string GetLevelName(int level);
    static stage::Color GetLevelColor(int level);

    // The callback gets the level that is clicked, even if it is locked.
    void Show(int level, Action<int> callback);
    // Shows whether hell is still locked, and goes back to its first circle.
    void ReloadView();

private:
    void OnMade() override;
    int GetRealLevel() const;
    void RefreshDescriptionText();

    int level = 0;
    Action<int> callback;
    stage::Label *titleText = nullptr, *suitText = nullptr, *descriptionText = nullptr;
    stage::Object* lockImage = nullptr;
    stage::Dropdown* dropdown = nullptr;
};
