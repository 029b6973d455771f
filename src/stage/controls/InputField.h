#pragma once

#include "Control.h"
#include "Event.h"
#include "TextBlock.h"

#include <string>
#include <string_view>

namespace stage
{

// One line that the player types, with the help of the text-input method. While the field has the focus,
// Input's actions and the shortcut keys are off; code that reads keys in another way must ask Focused first.
// A click on a field that holds a number selects it whole, so that typing replaces it.
class InputField : public Control
{
public:
    // The one that is being edited, or nullptr.
    static InputField* Focused();
    void Focus();
    void Unfocus();
    // What is typed next takes the place of the text.
    void SelectAll();

    std::string Text() const;
    // Cuts the text to `maxLength`. Tells `changed` if the field's text changes.
    void SetText(std::string_view utf8);
    Event<const std::string&> changed;

    // Letters; 0 for any number.
    int maxLength = 0;
    // Digits, and a minus before them.
    bool numbersOnly = false;

    void SetStyle(const TextStyle& style);
    // Shown while there is no text.
    void SetHint(std::string_view utf8) { hint.SetText(utf8); }

    bool OnPress(int button) override;
    void OnClick(int) override;
    bool OnDragBegin() override { return true; }
    void OnDrag(Vec2) override;
    void OnDoubleClick() override;
    void Draw(Painter& painter, const Affine& place) override;

private:
    void OnFrame() override;
    void OnHidden() override { Unfocus(); }

    void TellPlace() const;
    bool HoldsNumber() const;
    void ReadKeys();
    void ReadCommands();
    void Type(std::string_view utf8);
    void Replace(std::u32string_view typed);
    void Erase(int step);
    void MoveCaret(int to, bool select);
    std::u32string Accepted(std::u32string_view typed) const;
    Rect Room() const;
    int LetterUnderPointer() const;
    void LayOut();

    std::u32string letters;
    // The selection lies between both.
    int caret = 0, mark = 0;
    TextBlock block, hint;
    // How far the text has moved out of the box to the left.
    float gone = 0;
    double moved = 0; // when the caret last moved
};

} // namespace stage
