#pragma once

#include "ControlFace.h"
#include "PointerTarget.h"

#include <functional>

namespace stage
{

// A control that the player uses with the left button. While it isn't interactable it looks disabled, and
// what lies on it pales. OnClick is called even then: a new kind of control must ask Interactable there.
class Control : public PointerTarget
{
public:
    bool Interactable() const { return interactable; }
    void SetInteractable(bool on);

    // Plays the sound of a click on a control; set by the game.
    static inline std::function<void(const Control&)> clickSound;
    // The control that the arrow keys are on; nullptr once the mouse has taken over. While there is one,
    // CurrentMood is Over for no other control, even under the pointer.
    static Control* UnderKeys();
    static void PutKeysOn(Control* control);

    ControlFace face;

    bool OnPress(int button) override { return button == 0; }

protected:
    void OnMade() override;
    Mood CurrentMood() const;
    // Plays the sound of a click. Call it in OnClick: it doesn't play by itself.
    void Sound() const;

private:
    bool interactable = true;
};

} // namespace stage
