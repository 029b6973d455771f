#include "foundation/views/AlertViewManager.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "Pointer.h"
#include "foundation/views/KeyWalk.h"

using stage::Bind;
using stage::Button;
using stage::Input;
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
    if (cancelText)
        stage::Pointer::IgnoreUntilSeen();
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
    Hide();
}

bool AlertViewManager::OnInput()
{
    if (KeyWalk::Step(Owner()))
        return true;
    Button* taken = nullptr;
    // A double press doesn't confirm what nobody can have read yet.
    const bool asks = cancelButton->Owner().Active();
    if (Input::ActionDown("RVSubmit") && (!asks || stage::Pointer::HasSeen()))
        taken = confirmButton;
    else if (Input::ActionDown("Cancel"))
        taken = cancelButton;
    if (taken && taken->Owner().Active())
        taken->Click();
    return true;
}
