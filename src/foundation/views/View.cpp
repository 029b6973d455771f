#include "foundation/views/View.h"

#include "foundation/views/KeyWalk.h"

View::View() : shortcutFunc(MakeInputHandler([this] { return OnInput(); })) {}

void View::OnShown()
{
    ShortcutKeyManager::AddShortcutFunc(shortcutFunc);
    OnOpened();
}

void View::OnHidden()
{
    ShortcutKeyManager::RemoveShortcutFunc(shortcutFunc);
    OnClosed();
}

bool View::WalkOrLeave(bool leaves)
{
    if (!KeyWalk::Step(Owner()) && leaves)
        Hide();
    return true;
}
