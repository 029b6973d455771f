#include "foundation/telling/InteractiveSelectView.h"

#include "Button.h"
#include "Grid.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/SpokenLine.h"

void InteractiveSelectButton::OnMade()
{
    button = &Owner().Get<stage::Button>();
    button->clicked.Add([this] { Run(action, *this); });
}

void InteractiveSelectButton::SetText(const std::string& text)
{
    auto& label = stage::Bind<stage::Label>(Owner(), "Text");
    label.SetText(text);
    label.FitSize(68, 48);
    SetSeal("");
}

void InteractiveSelectButton::SetSeal(const std::string& picture)
{
    auto& seal = stage::Bind<stage::PictureBox>(Owner(), "印");
    seal.Owner().SetActive(!picture.empty());
    if (!picture.empty())
        seal.Show(picture);
}

void InteractiveSelectButton::SetInteractable(bool on)
{
    button->SetInteractable(on);
}

void InteractiveSelectView::OnMade()
{
    selectButtons = {stage::BindObject(Owner(), "选项"), "Prefab/UI/交互选择视图/交互选择按钮"};
    question = &stage::BindObject(Owner(), "问句");
}

bool InteractiveSelectView::RepeatsQuestion()
{
    return GetInstanceActive() && Newest()->question->Active();
}

void InteractiveSelectView::RepeatQuestion()
{
    if (GetInstanceActive())
        Newest()->OnLateFrame();
}

void InteractiveSelectView::OnLateFrame()
{
    question->SetActive(isAnswer && !DialogManager::GetInstanceActive());
}

InteractiveSelectView& InteractiveSelectView::ShowSelectView(const std::vector<std::string>& itemLists,
                                                             Action<int> callback)
{
    return ShowSelectView(itemLists, {}, std::move(callback));
}

InteractiveSelectView& InteractiveSelectView::ShowSelectView(const std::vector<std::string>& itemLists,
                                                             const std::function<bool(int)>& interactableFunc,
                                                             Action<int> callback)
{
    InteractiveSelectView& view = GetHidden();
    view.Show();
    view.ShowSelectItem(itemLists, interactableFunc, std::move(callback));
    return view;
}

void InteractiveSelectView::ShowSelectItem(const std::vector<std::string>& itemList,
                                           const std::function<bool(int)>& interactable, Action<int> action)
{
    callback = std::move(action);
    const GameDialog* line = DialogManager::LineOnScreen();
    isAnswer = line != nullptr;
    if (line)
        question->Get<SpokenLine>().Show(*line);
    OnLateFrame(); // hides the previous question in this frame already
    Hang(static_cast<int>(itemList.size()));
    selectButtons.Show(itemList, [](InteractiveSelectButton& button, const std::string& text)
                       { button.SetText(text); });
    const auto& buttons = selectButtons.All();
    for (int i = 0; i < static_cast<int>(buttons.size()); ++i)
    {
        buttons[i]->SetInteractable(!interactable || interactable(i));
        buttons[i]->action = [this, i](InteractiveSelectButton&)
        {
            Choose(i);
        };
    }
}

// Places the list so that it covers no face of those who speak or are addressed. The scene is darkened only
// if there are none.
void InteractiveSelectView::Hang(int count)
{
    constexpr float top = 810, overHeads = 70, farthest = 1300;
    const bool isOverSomebody = addressed && !isAnswer && count <= 7;
    stage::BindObject(Owner(), "暗幕").SetActive(!isAnswer && !addressed);
    auto& grid = stage::Bind<stage::Grid>(Owner(), "选项");
    grid.columns = count > (isAnswer ? 4 : 7) ? 2 : 1;
    grid.cell.x = isOverSomebody ? 1100 : 1360;
    grid.Owner().position = {0, top};
    if (isOverSomebody)
        grid.Owner().position = {std::clamp(addressed->SceneCentre().x, -farthest, farthest),
                                 overHeads + static_cast<float>(count) * (grid.cell.y + grid.spacing.y)};
}

bool InteractiveSelectView::OnInput()
{
    if (KeyWalk::Step(Owner()) || !stage::Input::ActionDown("Cancel"))
        return true;
    stage::Object* last = nullptr;
    for (InteractiveSelectButton* button : selectButtons.All())
        if (button->Owner().Active())
            last = &button->Owner();
    if (last && stage::Bind<stage::Label>(*last, "Text").Text() == "取消")
        last->Get<stage::Button>().Click();
    return true;
}

void InteractiveSelectView::Choose(int index)
{
    // Taken first: dismissing the question may already ask the next one in this same list.
    const Action<int> chosen = std::exchange(callback, nullptr);
    Hide();
    DialogManager& dialog = DialogManager::GetInstance();
    if (DialogManager::GetDialogActive() && !dialog.Loading())
        dialog.ShowNextDialog();
    Run(chosen, index);
}
