#include "InputField.h"

#include "Application.h"
#include "Box.h"
#include "Canvas.h"
#include "Input.h"
#include "Keys.h"
#include "Painter.h"
#include "Time.h"
#include "Utf8.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

constexpr float margin = 24;
constexpr Color chosen = Color::Hex(0xc99a3a, 0.45f);

Handle<InputField>& TheFocused()
{
    static Handle<InputField> focused;
    return focused;
}

} // namespace

InputField* InputField::Focused()
{
    return TheFocused().Get();
}

void InputField::Focus()
{
    if (!Interactable() || Focused() == this)
        return;
    if (Focused())
        Focused()->Unfocus();
    TheFocused() = this;
    TellPlace();
    MoveCaret(static_cast<int>(letters.size()), false);
    if (HoldsNumber())
        SelectAll();
}

// Tells the input method where the field is. Called in every frame, since the field may move while the
// player types, as when the window gets another size.
void InputField::TellPlace() const
{
    const Rect box = Owner().Get<Box>().Local();
    const Affine place = Owner().Place();
    const Vec2 low = Canvas::ToWindow(place({box.x, box.y}));
    const Vec2 high = Canvas::ToWindow(place({box.x + box.width, box.y + box.height}));
    Input::SetTextInput(true, {low.x, high.y, high.x - low.x, low.y - high.y});
}

bool InputField::HoldsNumber() const
{
    return !letters.empty() && letters.find_first_not_of(U"-0123456789") == letters.npos;
}

void InputField::Unfocus()
{
    if (Focused() != this)
        return;
    TheFocused() = nullptr;
    Input::SetTextInput(false);
}

std::string InputField::Text() const
{
    return Utf8Of(letters);
}

void InputField::SetText(std::string_view utf8)
{
    std::u32string to = LettersOf(utf8);
    if (maxLength > 0 && to.size() > static_cast<std::size_t>(maxLength))
        to.resize(static_cast<std::size_t>(maxLength));
    if (to == letters)
        return;
    letters = std::move(to);
    MoveCaret(static_cast<int>(letters.size()), false);
    changed.Tell(Owner().name, Text());
}

void InputField::SetStyle(const TextStyle& style)
{
    TextStyle plain = style;
    plain.tags = false;
    plain.wrap = false;
    plain.alignY = AlignY::Middle;
    block.SetStyle(plain);
    plain.color.a *= 0.45f;
    hint.SetStyle(plain);
}

// The letters of `typed` that the field takes.
std::u32string InputField::Accepted(std::u32string_view typed) const
{
    const auto start = static_cast<std::size_t>(std::min(caret, mark));
    const auto end = static_cast<std::size_t>(std::max(caret, mark));
    const bool beforeMinus = start == 0 && letters.find(U'-', end) == end;
    std::u32string accepted;
    for (char32_t letter : typed)
    {
        // An input method may type full-width digits: they become plain ones.
        if ((letter >= U'０' && letter <= U'９') || letter == U'－')
            letter -= U'０' - U'0';
        const bool minus = letter == U'-' && start == 0 && accepted.empty();
        const bool fitsNumber = !beforeMinus && (minus || (letter >= U'0' && letter <= U'9'));
        if (letter >= U' ' && (fitsNumber || !numbersOnly))
            accepted += letter;
    }
    const std::size_t kept = letters.size() - (end - start);
    if (const auto most = static_cast<std::size_t>(maxLength); maxLength > 0)
        accepted.resize(std::min(accepted.size(), most - std::min(most, kept)));
    return accepted;
}

void InputField::Type(std::string_view utf8)
{
    if (const std::u32string typed = Accepted(LettersOf(utf8)); !typed.empty())
        Replace(typed);
}

void InputField::Replace(std::u32string_view typed)
{
    const auto start = static_cast<std::size_t>(std::min(caret, mark));
    const auto length = static_cast<std::size_t>(std::abs(caret - mark));
    const std::u32string before = letters;
    letters.replace(start, length, typed);
    MoveCaret(static_cast<int>(start + typed.size()), false);
    if (letters != before)
        changed.Tell(Owner().name, Text());
}

void InputField::Erase(int step)
{
    if (caret == mark)
        MoveCaret(caret + step, true);
    Replace({});
}

void InputField::MoveCaret(int to, bool select)
{
    caret = std::clamp(to, 0, static_cast<int>(letters.size()));
    if (!select)
        mark = caret;
    moved = Time::Now();
}

void InputField::SelectAll()
{
    mark = 0;
    MoveCaret(static_cast<int>(letters.size()), true);
}

// Control with a letter: select all, copy, cut, paste.
void InputField::ReadCommands()
{
    if (Input::KeyDown('a'))
        SelectAll();
    const std::u32string selected = letters.substr(static_cast<std::size_t>(std::min(caret, mark)),
                                                   static_cast<std::size_t>(std::abs(caret - mark)));
    if (!selected.empty() && (Input::KeyDown('c') || Input::KeyDown('x')))
        Application::SetClipboard(Utf8Of(selected));
    if (!selected.empty() && Input::KeyDown('x'))
        Replace({});
    if (Input::KeyDownOrRepeated('v'))
        Type(Application::Clipboard());
}

void InputField::ReadKeys()
{
    const bool select = Input::KeyHeld(keyLeftShift) || Input::KeyHeld(keyRightShift);
    if (Input::KeyHeld(keyLeftControl) || Input::KeyHeld(keyRightControl))
        ReadCommands();
    if (Input::KeyDownOrRepeated(keyLeft))
        MoveCaret(caret - 1, select);
    if (Input::KeyDownOrRepeated(keyRight))
        MoveCaret(caret + 1, select);
    if (Input::KeyDownOrRepeated(keyHome))
        MoveCaret(0, select);
    if (Input::KeyDownOrRepeated(keyEnd))
        MoveCaret(static_cast<int>(letters.size()), select);
    if (Input::KeyDownOrRepeated(keyBackspace))
        Erase(-1);
    if (Input::KeyDownOrRepeated(keyDelete))
        Erase(1);
}

void InputField::OnFrame()
{
    if (UnderKeys() == this && !Focused() && Input::ActionDown("RVSubmit"))
        return Focus();
    if (Focused() != this)
        return;
    const bool pressedElsewhere = Input::ButtonDown(0) && !Owner().Get<Box>().UnderPoint(Input::Pointer());
    if (pressedElsewhere || !Interactable())
        return Unfocus();
    TellPlace();
    Type(Input::Typed());
    // While something is being composed, the keys serve the input method.
    if (!Input::Composition().empty())
        return;
    ReadKeys();
    if (Input::KeyDown(keyEscape) || Input::KeyDown(keyReturn) || Input::KeyDown(keypadEnter))
        Unfocus();
}

Rect InputField::Room() const
{
    const Rect box = Owner().Get<Box>().Local();
    return {box.x + margin, box.y, std::max(0.f, box.width - 2 * margin), box.height};
}

int InputField::LetterUnderPointer() const
{
    const Rect room = Room();
    const Vec2 point = Owner().Get<Box>().ToLocal(Input::Pointer());
    return block.LetterAt({point.x - room.x + gone, room.y + room.height - point.y});
}

bool InputField::OnPress(int button)
{
    if (button != 0)
        return false;
    Focus();
    if (Focused() == this)
        MoveCaret(LetterUnderPointer(), false);
    return true;
}

void InputField::OnClick(int)
{
    if (HoldsNumber())
        SelectAll();
}

void InputField::OnDrag(Vec2)
{
    if (Focused() == this)
        MoveCaret(LetterUnderPointer(), true);
}

void InputField::OnDoubleClick()
{
    SelectAll();
}

// The text with what is being composed at the caret, moved so that the caret can be seen.
void InputField::LayOut()
{
    const Rect room = Room();
    std::u32string whole = letters;
    std::size_t at = static_cast<std::size_t>(caret);
    if (Focused() == this)
    {
        const std::u32string composed = LettersOf(Input::Composition());
        whole.insert(at, composed);
        at += composed.size();
    }
    block.SetBox({room.width, room.height});
    block.SetText(Utf8Of(whole));
    hint.SetBox({room.width, room.height});
    const float caretAt = block.Caret(static_cast<int>(at)).x;
    const float most = std::max(0.f, block.Extent().x - room.width);
    gone = std::clamp(gone, std::min(most, std::max(0.f, caretAt - room.width)), std::max(0.f, caretAt));
    gone = std::min(gone, most);
}

void InputField::Draw(Painter& painter, const Affine& place)
{
    const Rect box = Owner().Get<Box>().Local(), room = Room();
    const bool focused = Focused() == this;
    face.Draw(painter, place, box, focused ? Mood::Over : CurrentMood());
    LayOut();
    const Vec2 corner{room.x - gone, room.y + room.height};
    const float size = block.Style().size, line = size * block.Style().lineHeight;
    const auto caretLeft = [&](int index)
    {
        return corner.x + block.Caret(index).x;
    };
    const float low = corner.y - block.Caret(0).y - line;

    painter.PushClip(place, {room.x - margin / 2, room.y, room.width + margin, room.height});
    const int composed = focused ? static_cast<int>(LettersOf(Input::Composition()).size()) : 0;
    if (focused && caret != mark && composed == 0)
    {
        const float from = caretLeft(std::min(caret, mark)), to = caretLeft(std::max(caret, mark));
        painter.Fill(place, {from, low, to - from, line}, chosen);
    }
    (block.Text().empty() ? hint : block).Draw(painter, place, corner, {1, 1, 1, Interactable() ? 1 : 0.5f});
    const Color ink = block.Style().color;
    if (composed > 0)
        painter.Fill(place, {caretLeft(caret), low, caretLeft(caret + composed) - caretLeft(caret), 3}, ink);
    if (focused && std::fmod(Time::Now() - moved, 1.0) < 0.6)
        painter.Fill(place, {caretLeft(caret + composed) - 2, low, 4, line}, ink);
    painter.PopClip();
}

} // namespace stage
