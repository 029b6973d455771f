#pragma once

#include "ControlFace.h"
#include "PointerTarget.h"

#include <functional>

namespace stage
{

// A control that the player works with the left button. One that isn't interactable
// looks so, and what lies on it pales.
class Control : public PointerTarget
{
public:
    bool Interactable() const { return interactable; }
    void SetInteractable(bool on);

    // What a click on any control sounds like is up to the game.
    static inline std::function<void(const Control&)> clickSound;
    // The one that the arrow keys have come to, until the mouse takes over. It alone looks as if the pointer
    // were on it.
    static Control* UnderKeys();
    static void PutKeysOn(Control* control);

    ControlFace face;

    bool OnPress(int button) override { return button == 0; }

protected:
    void OnMade() override;
    Mood CurrentMood() const;
    void Sound() const;

private:
    bool interactable = true;
};

} // namespace stage
