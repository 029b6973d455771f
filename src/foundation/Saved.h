#pragma once

#include <string_view>

// A saved record names its members once, in the order of the file:
//
//     static constexpr auto SavedFields()
//     {
//         return Fields(Saved{"index", &GameState::index}, Saved{"Count", &GameState::Count});
//     }
//
// The list writes the record, reads it back and copies it onto another (state/saves/SaveFields.h).
// A field may also name a member function, whose result is written, or nullptr, which is written as null;
// neither is read back. A record that keeps more than it saves rebuilds the rest in `void Loaded()`, which
// is called after each reading and copying.
template <class Member>
struct Saved
{
    std::string_view name;
    Member member;
};

// A map by an enumeration whose keys are written as numbers, not as names.
template <class Member>
struct SavedByNumber
{
    using ByNumber = void;

    std::string_view name;
    Member member;
};

// A text or a list that is written as null while it is empty.
template <class Member>
struct SavedOrNull
{
    using OrNull = void;

    std::string_view name;
    Member member;
};

// The name that a member had in earlier saves. It is read, and no longer written.
template <class Member>
struct SavedBefore
{
    using Before = void;

    std::string_view name;
    Member member;
};

// A list of pointers whose positions mean something: its nulls are read back. Other lists drop theirs, so
// that no code has to expect them.
template <class Member>
struct SavedWithGaps
{
    using WithGaps = void;

    std::string_view name;
    Member member;
};

// Hands each field to a visitor, in order. A tuple would do the same, and take far longer to compile.
template <class... Field>
constexpr auto Fields(Field... field)
{
    return [=](auto& visit)
    {
        (visit(field), ...);
    };
}
