#include "battle/screens/StateInfoView.h"

#include "Label.h"
#include "foundation/views/Floating.h"
#include "model/GameState.h"

using namespace stage;

static bool ShowIf(Label& label, bool shown, const std::string& text)
{
    label.SetText(text);
    label.Owner().SetActive(shown);
    return shown;
}

void StateInfoView::ShowInfoView(const GameState& state, Object& control)
{
    Object& view = GetInstance().Owner();
    Bind<Label>(view, "名称").SetText(state.Name());
    Bind<Label>(view, "说明").SetText(state.Description());
    const bool stacks = ShowIf(Bind<Label>(view, "层数"), state.maxCount() != 1,
                               "叠加" + std::to_string(state.Count()) + "层");
    const bool ends = ShowIf(Bind<Label>(view, "剩余"), state.Passes(),
                             "持续" + std::to_string(state.currentDuration()) + "回合");
    BindObject(view, "底行").SetActive(stacks || ends);
    view.SetActive(true);
    Floating::PlaceAbove(Bind<Box>(view, "背景"), control.Get<Box>());
}

void StateInfoView::HideInfo()
{
    if (StateInfoView* view = Newest())
        view->Hide();
}
