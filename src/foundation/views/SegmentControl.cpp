#include "foundation/views/SegmentControl.h"

#include "Button.h"

#include <algorithm>

void SegmentButton::OnMade()
{
    button = &Owner().Get<stage::Button>();
    button->clicked.Add([this] { OnSelect(); });
}

void SegmentButton::OnSelect()
{
    Run(selectCallback, *this);
    button->selected = true;
}

void SegmentButton::Deselect()
{
    button->selected = false;
}

bool SegmentButton::isSelected() const
{
    return button->selected;
}

int SegmentControl::SegmentIndex() const
{
    const auto found = std::find(segmentButtons.begin(), segmentButtons.end(), selectedButton);
    const bool listed = selectedButton && found != segmentButtons.end();
    return listed ? static_cast<int>(found - segmentButtons.begin()) : -1;
}

void SegmentControl::SetSegmentIndex(int index, bool mustCallback)
{
    if (mustCallback)
        DeselectAll();
    const bool listed = index >= 0 && index < static_cast<int>(segmentButtons.size());
    if (const auto wanted = listed ? segmentButtons[static_cast<std::size_t>(index)] : nullptr)
    {
        wanted->OnSelect();
        return;
    }
    DeselectAll();
    selectedButton = nullptr;
    Run(segmentCallback, -1);
}

void SegmentControl::AddSegmentButton(SegmentButton& button)
{
    segmentButtons.emplace_back(button);
    button.selectCallback = [this](SegmentButton& selected)
    {
        Select(selected);
    };
}

void SegmentControl::RemoveSegmentButton(SegmentButton& button)
{
    const int index = SegmentIndex();
    std::erase(segmentButtons, stage::Handle<SegmentButton>(button));
    SetSegmentIndex(std::min(index, static_cast<int>(segmentButtons.size()) - 1));
}

void SegmentControl::AddButtonsOf(stage::Object& row)
{
    for (const auto& child : row.Children())
        if (child->Find<stage::Button>())
            AddSegmentButton(child->Get<SegmentButton>());
}

void SegmentControl::OnStart()
{
    if (startReset && SegmentIndex() < 0)
        SetSegmentIndex(0);
}

void SegmentControl::Select(SegmentButton& button)
{
    if (selectedButton && selectedButton.Get() != &button)
        selectedButton->Deselect();
    selectedButton = button;
    UpdateSubViews();
    Run(segmentCallback, SegmentIndex());
}

void SegmentControl::DeselectAll()
{
    for (const auto& button : segmentButtons)
        if (button)
            button->Deselect();
}

void SegmentControl::UpdateSubViews()
{
    for (std::size_t i = 0; i < segmentSubViews.size(); ++i)
        if (segmentSubViews[i])
            segmentSubViews[i]->SetActive(static_cast<int>(i) == SegmentIndex());
}
