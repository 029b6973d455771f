#include "foundation/View.h"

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
