#pragma once

#include <optional>
#include <span>
#include <string_view>

// Names of enumeration members are data: tables, save files, achievements and task clients
// find their members by them. Each enumeration has one list, names/<Enumeration>.inc, with a
// line for each member in the order of the values: X(2012, 龙纹剑). A name that can't stand in
// code keeps its text behind a plain one: X(-1, Null, "NULL").

// "" for a value that is no member.
template <class Enum>
std::string_view NameOf(Enum value);

template <class Enum>
std::optional<Enum> Parse(std::string_view name);

// All members, in the order of their values.
template <class Enum>
std::span<const Enum> Members();
