#pragma once

#include "Component.h"
#include "config/Names.h"

#include <functional>
#include <memory>
#include <string>

// Reads the player's input for one screen, overlay or scene; true means that it took
// this frame's input and nobody beneath hears of it. A screen makes its own once and
// keeps it.
using InputHandler = std::shared_ptr<std::function<bool()>>;

inline InputHandler MakeInputHandler(std::function<bool()> handler)
{
    return std::make_shared<std::function<bool()>>(std::move(handler));
}

// The one keyboard layer: the stack of modal input handlers, asked once a frame from the
// newest down until one takes the input, and the keys bound to the game's actions.
class ShortcutKeyManager : public stage::Component
{
public:
    // One that is on the stack already keeps its place.
    static void AddShortcutFunc(const InputHandler& handler);
    static void RemoveShortcutFunc(const InputHandler& handler);

    static bool CheckKeysDown(ShortcutType type);
    // Held, or tapped so quickly that it was over before this frame began.
    static bool CheckKeysPress(ShortcutType type);
    // Let go in this frame. Nobody calls it yet.
    static bool CheckKeysUp(ShortcutType type);

    // A key as stage::Input numbers them; 0 for none.
    static int GetShortcutKeys(ShortcutType type);
    static std::string GetShortcutStr(ShortcutType type);
    static std::string GetKeyCodeStr(int keyCode);
    static std::string GetShortcutTypeStr(ShortcutType type);
    // Other actions lose this key. False, with a toast, when it would clash with leaving.
    static bool SetShortcutKeys(ShortcutType type, int keyCode);
    static void ResetShortcutKeys();

private:
    void OnFrame() override;
};
