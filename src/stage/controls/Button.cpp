#include "Button.h"

#include "Box.h"
#include "Templates.h"

namespace stage
{

void Button::Click()
{
    if (!Interactable())
        return;
    Sound();
    clicked.Tell(Owner().name);
}

void Button::Draw(Painter& painter, const Affine& place)
{
    const Mood mood = CurrentMood();
    const bool showsChoice = selected && mood != Mood::Disabled && mood != Mood::Pressed;
    face.Draw(painter, place, Owner().Get<Box>().Local(), showsChoice ? Mood::Chosen : mood);
}

void OnClick(Object& root, std::string_view name, std::function<void()> action)
{
    Bind<Button>(root, name).clicked.Add(std::move(action));
}

} // namespace stage
