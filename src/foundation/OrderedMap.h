#pragma once

#include <algorithm>
#include <utility>
#include <vector>

// A small map that keeps its entries in the order in which they were added, also in a save. Looking one up
// goes through them one by one, and adding one may move the others.
template <class Key, class Value>
class OrderedMap
{
public:
    using key_type = Key;
    using mapped_type = Value;

    // Adds an empty value behind the others if the key is new.
    Value& operator[](const Key& key)
    {
        const auto found = find(key);
        return (found != end() ? *found : entries.emplace_back(key, Value{})).second;
    }
    auto find(const Key& key) { return std::ranges::find(entries, key, &Entry::first); }
    bool contains(const Key& key) const { return std::ranges::find(entries, key, &Entry::first) != end(); }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    bool empty() const { return entries.empty(); }
    void clear() { entries.clear(); }

private:
    using Entry = std::pair<Key, Value>;
    std::vector<Entry> entries;
};
