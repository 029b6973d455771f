#pragma once

#include "Random.h"

#include <cstddef>

// Draws from a list in which every element is equally likely. From an empty list: index 0, and a default
// value.
namespace ExpandMethod
{

template <class List>
std::size_t RandomIndex(const List& list)
{
    return static_cast<std::size_t>(stage::Random::Int(static_cast<int>(list.size())));
}

template <class List>
typename List::value_type RandomValue(const List& list)
{
    return list.empty() ? typename List::value_type{} : list[RandomIndex(list)];
}

} // namespace ExpandMethod
