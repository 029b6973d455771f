#include "Dropdown.h"

#include "Button.h"
#include "Canvas.h"
#include "Input.h"
#include "Label.h"
#include "Layout.h"
#include "PictureBox.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Stack.h"
#include "Time.h"

#include <algorithm>

namespace stage
{

namespace
{

constexpr float mostLines = 8.5f; // the half one tells that there are more

} // namespace

Label& Dropdown::Caption() const
{
    if (auto* label = Owner().FindBelow<Label>())
        return *label;
    Object& caption = Owner().AddChild("Text");
    caption.Get<Box>().Tie(
        {.least = {0, 0}, .most = {1, 1}, .left = 30, .right = Owner().Get<Box>().Size().y});
    TextStyle style;
    style.alignY = AlignY::Middle;
    Label& label = caption.Add<Label>();
    label.SetStyle(style);
    return label;
}

void Dropdown::SetOptions(std::vector<std::string> to)
{
    Close();
    options = std::move(to);
    chosen = std::clamp(chosen, 0, std::max(0, static_cast<int>(options.size()) - 1));
    Caption().SetText(options.empty() ? "" : options[static_cast<std::size_t>(chosen)]);
}

void Dropdown::Choose(int index)
{
    if (index == chosen || index < 0 || index >= static_cast<int>(options.size()))
        return;
    chosen = index;
    Caption().SetText(options[static_cast<std::size_t>(chosen)]);
    changed.Tell(Owner().name, chosen);
}

void Dropdown::OnClick(int)
{
    if (!Interactable() || options.empty())
        return;
    Sound();
    Open();
}

// The list is a canvas of its own, so that no neighbour covers it and no scroll view cuts it off. It drops
// down, or up where there is no room below.
void Dropdown::Open()
{
    Close();
    constexpr float edge = 12;
    const Rect own = Owner().Get<Box>().Local();
    const float lines = std::min(mostLines, static_cast<float>(options.size()));
    const float height = own.height * lines + 2 * edge;

    opened = this;
    openedIn = Time::Frames();
    list = Owner().AddChild("List");
    auto& canvas = list->Add<Canvas>();
    canvas.modal = true;
    if (const auto* around = Owner().Parent()->FindAbove<Canvas>())
        canvas.order = around->order;
    const bool up = Owner().Place()({0, own.y - height}).y < -Canvas::size.y / 2;
    list->position = {own.x + own.width / 2, up ? own.y + own.height + height / 2 : own.y - height / 2};
    list->Get<Box>().SetSize({own.width, height});
    list->Add<PictureBox>().frame = face;

    auto& view = list->Add<ScrollView>();
    view.Viewport().Get<Box>().Tie(
        {.least = {0, 0}, .most = {1, 1}, .left = edge, .right = edge, .top = edge, .bottom = edge});
    Object& content = view.Content();
    content.Get<Box>().fitHeight = true;
    content.Add<Stack>().stretch = true;
    for (int i = 0; i < static_cast<int>(options.size()); ++i)
        AddLine(content, i);
    RebuildLayout(*list);
}

void Dropdown::AddLine(Object& content, int index)
{
    Object& object = content.AddChild("Line");
    object.Get<Box>().SetSize(Owner().Get<Box>().Size());
    auto& button = object.Add<Button>();
    button.face = line;
    button.selected = index == chosen;
    button.clicked.Add(
        [this, index]
        {
            Close();
            Choose(index);
        });
    Object& text = object.AddChild("Text");
    text.Get<Box>().Tie({.least = {0, 0}, .most = {1, 1}, .left = 30, .right = 30});
    auto& label = text.Add<Label>();
    label.SetStyle(Caption().Style());
    label.SetText(options[static_cast<std::size_t>(index)]);
}

void Dropdown::Close()
{
    if (list)
    {
        list->Destroy();
        opened = nullptr;
    }
    list = nullptr;
}

void Dropdown::OnFrame()
{
    // Not in the frame in which the list opened: a quick click goes down and up within one frame, and its
    // press mustn't close the list that it has opened.
    if (list && openedIn < Time::Frames() && Input::ButtonDown(0) && Pointer::HasSeen() &&
        !list->Get<Box>().UnderPoint(Input::Pointer()))
        Close();
}

void Dropdown::Draw(Painter& painter, const Affine& place)
{
    static const ControlFace arrow = ControlFace::Whole("UIResource/框架/箭头");
    const Rect box = Owner().Get<Box>().Local();
    const Mood mood = CurrentMood();
    face.Draw(painter, place, box, mood);
    // The picture points to the right.
    const float side = box.height / 2;
    const Affine turned = place * Affine::Move({box.x + box.width - side, box.y + side}) * Affine::Turn(-90);
    arrow.Draw(painter, turned, {-side / 2, -side / 2, side, side}, mood);
}

} // namespace stage
