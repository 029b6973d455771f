#include "foundation/views/AlertViewManager.h"

#include "Button.h"
#include "Label.h"

using stage::Bind;
using stage::Button;
using stage::Label;

void AlertViewManager::OnMade()
{
    titleTransfrom = &stage::BindObject(Owner(), "标题行");
    titleText = &Bind<Label>(Owner(), "标题");
    descriptionText = &Bind<Label>(Owner(), "说明");
    confirmButton = &Bind<Button>(Owner(), "确定");
    cancelButton = &Bind<Button>(Owner(), "取消");
}

void AlertViewManager::ShowAlertView(const std::string& title, const std::string& description,
                                     std::optional<std::string> confirmString, Action<> confirmAcion,
                                     std::optional<std::string> cancelText, Action<> cancelAction)
{
    AlertViewManager& alert = GetHidden();
    alert.Show();
    alert.titleTransfrom->SetActive(!title.empty());
    alert.titleText->SetText(title);
    alert.ShowDescription(description);
    alert.Offer(*alert.confirmButton, confirmString, std::move(confirmAcion));
    alert.Offer(*alert.cancelButton, cancelText, std::move(cancelAction));
}

// Centres a text of one line, and aligns a longer one to the left.
void AlertViewManager::ShowDescription(const std::string& description)
{
    descriptionText->SetText(description);
    const float width = descriptionText->Owner().Get<stage::Box>().Size().x;
    stage::TextStyle style = descriptionText->Style();
    const bool line = descriptionText->Needed(stage::Axis::Across) <= width;
    style.alignX = line ? stage::AlignX::Centre : stage::AlignX::Left;
    descriptionText->SetStyle(style);
}

void AlertViewManager::Offer(Button& button, const std::optional<std::string>& caption, Action<> action)
{
    button.Owner().SetActive(caption.has_value());
    button.clicked.Clear();
    if (!caption)
        return;
    if (Label* text = button.Owner().FindBelow<Label>())
        text->SetText(*caption);
    button.clicked.Add(
        [this, action = std::move(action)]
        {
            Run(action);
            HideAlertView();
        });
}

void AlertViewManager::HideAlertView()
{
    confirmButton->clicked.Clear();
    cancelButton->clicked.Clear();
    if (Owner().Active())
        Owner().Run(HideOnArrival());
}
