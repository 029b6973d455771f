#pragma once

#include "Picture.h"
#include "config/Names.h"
#include "foundation/Action.h"

#include <concepts>
#include <string>

class GameCharacter;

// A callback for a line of dialogue. It may take a bool, which says whether the player skipped the line.
class LineAction
{
public:
    LineAction() = default;
    LineAction(std::nullptr_t) {}
    template <class Callable>
        requires(!std::same_as<std::remove_cvref_t<Callable>, LineAction> &&
                 (std::invocable<Callable&, bool> || std::invocable<Callable&>))
    LineAction(Callable callable)
    {
        if constexpr (std::is_constructible_v<bool, Callable>)
            if (!static_cast<bool>(callable))
                return;
        if constexpr (std::invocable<Callable&, bool>)
            action = std::move(callable);
        else
            action = [callable = std::move(callable)](bool) mutable
            {
                callable();
            };
    }
    operator const Action<bool>&() const { return action; }

private:
    Action<bool> action;
};

// Who says a line; nullptr stands for the narrator.
struct Speaker
{
    Speaker() = default;
    Speaker(std::nullptr_t) {}
    Speaker(const GameCharacter* character_);
    Speaker(const GameCharacter& character_) : Speaker(&character_) {}
    Speaker(CharacterIndex index);
    // With the portrait of a character, but under another name.
    Speaker(CharacterIndex face, std::string name_);
    Speaker(stage::PicturePtr portrait_, std::string name_)
        : name(std::move(name_)), portrait(std::move(portrait_))
    {
    }

    const GameCharacter* character = nullptr;
    std::string name;
    stage::PicturePtr portrait;
};

// One line of dialogue. Name and portrait are those of the moment at which it was made.
class GameDialog
{
public:
    GameDialog(Speaker speaker, std::string text_, LineAction hideAction = {});
    GameDialog(Speaker speaker, std::string text_, LineAction showAction, LineAction hideAction);
    // With a CharacterIndex, a single action that takes the bool is the showAction, not the hideAction.
    template <class Callable>
        requires std::invocable<Callable&, bool>
    GameDialog(CharacterIndex index, std::string text_, Callable showAction)
        : GameDialog(Speaker(index), std::move(text_), LineAction(std::move(showAction)), LineAction())
    {
    }

    const GameCharacter* character;
    std::string name;
    stage::PicturePtr portrait;
    // May hold tags like <color=#RRGGBB>.
    std::string text;
    // showCallback runs once, when the line has been typed out or is skipped; hideCallback when it is
    // dismissed. Both get whether the player skipped the line.
    Action<bool> showCallback, hideCallback;
    // It has been typed out, or skipped.
    bool told = false;
};
