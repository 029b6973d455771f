#include "foundation/telling/EventDisplayView.h"

#include "Box.h"
#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"

using stage::Bind;
using stage::BindObject;

namespace
{

void ShowText(stage::Label& label, const std::optional<std::string>& text)
{
    label.Owner().SetActive(text.has_value());
    label.SetText(text.value_or(""));
}

} // namespace

void EventDisplayImage::OnMade()
{
    image = &Bind<stage::PictureBox>(Owner(), "画面");
}

void EventDisplayImage::SetImage(const stage::PicturePtr& sprite)
{
    image->picture = sprite;
    stage::Box& box = Owner().Get<stage::Box>();
    const auto width = static_cast<float>(sprite->Width()), height = static_cast<float>(sprite->Height());
    if (width <= 0 || height <= 0)
        return;
    const float available = box.Size().x - 2 * leftAndRight;
    const bool wide = width / height >= available / maxHeight;
    const float scale = wide ? available / width : std::min(maxHeight / height, 1.f);
    image->Owner().Get<stage::Box>().SetSize({width * scale, height * scale});
    box.SetLength(stage::Axis::Down, height * scale + 2 * topAndBottom);
}

void EventDisplayView::OnMade()
{
    title = &Bind<stage::Label>(Owner(), "标题");
    tmp_text = &Bind<stage::Label>(Owner(), "说明");
    scrollView = &BindObject(Owner(), "奖励");
    displayImage = &Bind<EventDisplayImage>(Owner(), "图画");
    row = &Bind<stage::Box>(Owner(), "按钮");
    for (const auto& child : row->Owner().Children())
        buttons.push_back(&child->Get<stage::Button>());
    // Adds a button if the layout has none, since the story waits for an answer.
    if (buttons.empty())
        buttons.push_back(&Bind<stage::Button>(row->Owner(), "确定"));
}

void EventDisplayView::Show(EventDisplayData displayData, Action<int> callback)
{
    EventDisplayView& view = GetHidden();
    view.View::Show();
    view.ShowEventDisplayView(displayData, std::move(callback));
}

void EventDisplayView::Show(GameRewards rewards, Action<int> callback, const std::string& heading)
{
    Show(EventDisplayData{.title = heading, .gameRewards = std::move(rewards)}, std::move(callback));
}

void EventDisplayView::Show(GameItemPtr item, Action<int> callback, const std::string& heading)
{
    Show(std::vector{std::move(item)}, std::move(callback), heading);
}

void EventDisplayView::Show(std::vector<GameItemPtr> items, Action<int> callback, const std::string& heading)
{
    Show(GameRewards{.items = std::move(items)}, std::move(callback), heading);
}

void EventDisplayView::ShowEventDisplayView(const EventDisplayData& displayData, Action<int> callback)
{
    ShowText(*title, displayData.title);
    ShowText(*tmp_text, displayData.description);
    scrollView->SetActive(displayData.gameRewards.has_value());
    if (displayData.gameRewards)
        ListRewards(*displayData.gameRewards);
    displayImage->Owner().SetActive(displayData.imageSprite != nullptr);
    if (displayData.imageSprite)
        displayImage->SetImage(displayData.imageSprite);

    std::vector<std::string> captions = displayData.selectTextList;
    if (captions.empty())
        captions = {"确定"};
    for (std::size_t i = 0; i < buttons.size(); ++i)
    {
        stage::Button& button = *buttons[i];
        button.Owner().SetActive(i < captions.size());
        button.clicked.Clear();
        if (i >= captions.size())
            continue;
        stage::Bind<stage::Label>(button.Owner(), "Text").SetText(captions[i]);
        button.clicked.Add(
            [this, callback, index = static_cast<int>(i)]
            {
                // Hidden only after the callback, so that a panel that the callback opens is another one.
                Run(callback, index);
                Hide();
            });
    }
    offering.Stop();
    row->tint.a = 1;
    if (displayData.comesByItself)
        offering = Owner().Run(OfferButtons());
}

stage::Routine EventDisplayView::OfferButtons()
{
    row->tint.a = 0;
    co_await UntilInputPauses();
    row->tint.a = 1;
}

bool EventDisplayView::TakeAsRead()
{
    const bool asks = buttons.size() > 1 && buttons[1]->Owner().Active();
    if (!asks)
        buttons.front()->Click();
    return !asks;
}

bool EventDisplayView::OnInput()
{
    if (offering.Running())
        return true;
    // Only the up arrow leads from the buttons to the rewards, and those are only looked at.
    stage::Button& first = *buttons.front();
    const bool onButtons = KeyWalk::At(row->Owner()) != nullptr;
    const bool roams = onButtons ? stage::Input::ActionDown("Up") : KeyWalk::At(*scrollView) != nullptr;
    if (!onButtons && stage::Input::ActionDown("RVSubmit"))
        first.Click();
    else if (stage::Input::ActionDown("Cancel"))
        TakeAsRead();
    else
        KeyWalk::Step(roams ? Owner() : row->Owner());
    return true;
}
