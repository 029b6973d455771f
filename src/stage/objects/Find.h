#pragma once

#include <type_traits>

namespace stage
{

// What a map holds under a key, or null. Where the map holds pointers, what they point to.
template <class Map, class Key>
auto Find(Map& map, const Key& key)
{
    const auto found = map.find(key);
    if constexpr (requires { found->second.get(); })
        return found == map.end() ? nullptr : found->second.get();
    else if constexpr (std::is_pointer_v<typename Map::mapped_type>)
        return found == map.end() ? nullptr : found->second;
    else
        return found == map.end() ? nullptr : &found->second;
}

} // namespace stage
