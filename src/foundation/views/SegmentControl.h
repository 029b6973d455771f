#pragma once

#include "Component.h"
#include "Object.h"
#include "foundation/Action.h"

#include <vector>

namespace stage
{
class Button;
}

// One tab.
class SegmentButton : public stage::Component
{
public:
    void OnSelect();
    void Deselect();
    bool isSelected() const;

    Action<SegmentButton&> selectCallback;

private:
    void OnMade() override;
    stage::Button* button = nullptr;
};

// A row of tabs, or a list of choices, of which one is selected. Selecting one shows its sub-view and calls
// segmentCallback with its index, even if it was selected already.
class SegmentControl : public stage::Component
{
public:
    std::vector<stage::Handle<SegmentButton>> segmentButtons;
    std::vector<stage::Handle<stage::Object>> segmentSubViews;
    // Selects the first tab when it starts with none.
    bool startReset = true;
    Action<int> segmentCallback;

    // -1 for none.
    int SegmentIndex() const;
    // An index that isn't there, or whose tab is gone, selects none and tells -1, but leaves the sub-view
    // that shows. With mustCallback every tab is deselected first, also one that was made to look selected
    // from outside.
    void SetSegmentIndex(int index, bool mustCallback = false);
    void AddSegmentButton(SegmentButton& button);
    // Then selects the tab that now stands where the selected one stood, or else the last. The game doesn't
    // call it yet.
    void RemoveSegmentButton(SegmentButton& button);
    // Takes the buttons among an object's own children, in their order.
    void AddButtonsOf(stage::Object& row);

private:
    void OnStart() override;
    void Select(SegmentButton& button);
    void DeselectAll();
    void UpdateSubViews();
    stage::Handle<SegmentButton> selectedButton;
};
