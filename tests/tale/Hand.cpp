#include "tale/Hand.h"

#include "Box.h"
#include "Button.h"
#include "Canvas.h"
#include "Input.h"
#include "Label.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "foundation/views/ScrollViewNavigation.h"
#include "ui/items/ItemCell.h"
#include "ui/items/ItemCollectionView.h"

using namespace stage;

namespace
{

Vec2 MiddleOf(Object& control)
{
    return Canvas::ToWindow(control.Get<Box>().SceneCentre());
}

bool Reachable(Object& control)
{
    const PointerTarget* top = Pointer::At(MiddleOf(control));
    for (const Object* at = top ? &top->Owner() : nullptr; at; at = at->Parent())
        if (at == &control)
            return true;
    return false;
}

std::vector<std::string> TextsOn(Object& button)
{
    std::vector<std::string> texts;
    button.ForEach(
        [&](Object& part)
        {
            if (const Label* label = part.Find<Label>(); label && label->Showing())
                texts.push_back(label->Plain());
        });
    return texts;
}

} // namespace

Object& Hand::Find(std::string_view control)
{
    if (!driver.WaitFor([&] { return driver.Shows(control); }, 3))
        throw Stuck("nothing shows that is called " + std::string(control));
    return *driver.Find(control);
}

void Hand::Click(std::string_view control, int button)
{
    Click(Find(control), button);
}

void Hand::Click(Object& control, int button)
{
    driver.Click(Reach(control), button);
}

void Hand::Drag(Object& control, Object& onto)
{
    const Vec2 from = Reach(control), to = MiddleOf(onto);
    driver.PointAt(from);
    Input::FeedButton(0, true);
    driver.Frames(1);
    for (int step = 1; step <= 10; step++)
        driver.PointAt(from + (to - from) * (static_cast<float>(step) / 10));
    Input::FeedButton(0, false);
    driver.Frames(1);
}

// Where it can be clicked.
Vec2 Hand::Reach(Object& control)
{
    const std::string name = control.name;
    const Handle<Object> meant(control);
    driver.Frames(1); // a control that has just appeared is laid out
    if (meant && !Reachable(control))
        ScrollTo(control);
    if (!driver.WaitFor([&] { return meant && Reachable(control); }, 3))
        throw Stuck("no click reaches " + name);
    return MiddleOf(control);
}

void Hand::ScrollTo(Object& control)
{
    if (ScrollView* list = control.FindAbove<ScrollView>())
        list->Owner().Get<ScrollViewNavigation>().Nevigate(control.Get<Box>());
}

void Hand::ClickSaying(std::string_view within, std::string_view words)
{
    Object* button = ButtonSaying(Find(within), words);
    if (!button)
        throw Stuck("there is no " + std::string(words) + " among " + Captions(Find(within)));
    Click(*button);
}

GameItemPtr Hand::ItemIn(std::string_view grid, ItemIndex kind)
{
    const GameItemList& items = Find(grid).Get<ItemCollectionView>().ItemCollectionList();
    const auto item = std::ranges::find(items, kind, &GameItem::itemIndex);
    if (item == items.end())
        throw Stuck("there is no " + std::string(NameOf(kind)) + " in " + std::string(grid));
    return *item;
}

void Hand::ClickItem(std::string_view grid, const GameItemPtr& item, int button)
{
    ItemCollectionView& view = Find(grid).Get<ItemCollectionView>();
    const GameItemList& items = view.ItemCollectionList();
    const auto place = static_cast<std::size_t>(std::ranges::find(items, item) - items.begin());
    if (place == items.size())
        throw Stuck("there is no " + item->Name() + " in " + std::string(grid));
    // Rows far out of view have no cells.
    driver.Frames(1);
    const float down = static_cast<float>(place) / static_cast<float>(items.size());
    view.Owner().Get<ScrollView>().SetPosition({0, 1 - down});
    driver.Frames(1);
    if (!view.CellAt(place))
        throw Stuck(item->Name() + " doesn't come into view");
    Click(view.CellAt(place)->Owner(), button);
}

std::vector<Object*> Hand::Buttons(Object& within)
{
    std::vector<Object*> buttons;
    within.ForEach(
        [&](Object& part)
        {
            if (const Button* button = part.Find<Button>();
                button && button->Showing() && button->Interactable())
                buttons.push_back(&part);
        });
    return buttons;
}

Object* Hand::ButtonSaying(Object& within, std::string_view words)
{
    Object* amongMore = nullptr;
    for (Object* button : Buttons(within))
        for (const std::string& text : TextsOn(*button))
        {
            if (text == words)
                return button;
            if (!amongMore && text.find(words) != std::string::npos)
                amongMore = button;
        }
    return amongMore;
}

std::string Hand::Captions(Object& within)
{
    std::string captions;
    for (Object* button : Buttons(within))
        if (const auto texts = TextsOn(*button); !texts.empty())
            captions += (captions.empty() ? "" : " / ") + texts.front();
    return captions;
}
