#include "ui/characters/DescriptionCanvas.h"

#include "Label.h"
#include "foundation/views/Floating.h"

using namespace stage;

void DescriptionCanvas::ShowDescription(const std::string& description, Object& control)
{
    constexpr float widest = 1000;
    if (description.empty())
        return;
    DescriptionCanvas& view = GetInstance();
    view.Show();
    Label& text = Bind<Label>(view.Owner(), "说明");
    text.SetText(description);
    Box& frame = text.Owner().Get<Box>();
    frame.SetLength(Axis::Across, std::min(text.Needed(Axis::Across), widest));
    Floating::PlaceAbove(frame, control.Get<Box>());
}

void DescriptionCanvas::HideDescription()
{
    if (DescriptionCanvas* view = Newest())
        view->Hide();
}
