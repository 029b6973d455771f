#pragma once

#include "Log.h"
#include "Random.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <optional>
#include <utility>
#include <vector>

// The value at this position; beyond the end, the last one. The list mustn't be empty.
template <class T>
const T& AtOrLast(const std::vector<T>& list, std::size_t position)
{
    return list[std::min(position, list.size() - 1)];
}

// A candidate of a draw. One without weight is never drawn.
template <class T>
struct RandomSelectItem
{
    RandomSelectItem(T item_, int weight_) : item(std::move(item_)), weight(std::max(0, weight_)) {}

    T item;
    int weight;
};

// Draws by weight: the chance of each candidate is its share of the total weight.
class RandomSelectManager
{
public:
    // Draws from a list of anything with a `weight`, and gives the position; nothing if all weights are 0.
    template <class Entry>
    static std::optional<std::size_t> GetRandomIndex(const std::vector<Entry>& entries)
    {
        std::int64_t total = 0;
        for (const Entry& entry : entries)
            total += entry.weight;
        int rest = stage::Random::Int(
            static_cast<int>(std::min<std::int64_t>(total, std::numeric_limits<int>::max())));
        for (std::size_t i = 0; i < entries.size(); i++)
        {
            if (rest < entries[i].weight)
                return i;
            rest -= entries[i].weight;
        }
        return std::nullopt;
    }

    // T's default value if no candidate has any weight.
    template <class T>
    static T GetRandomItem(const std::vector<RandomSelectItem<T>>& selectItems)
    {
        if (const auto drawn = GetRandomIndex(selectItems))
            return selectItems[*drawn].item;
        stage::Log::Warning("异常 GetRandomItem 返回默认值");
        return T{};
    }

    // The last weight holds for all items behind it.
    template <class T>
    static T GetRandomItem(const std::vector<T>& itemList, const std::vector<int>& weightList)
    {
        std::vector<RandomSelectItem<T>> selectItems;
        selectItems.reserve(itemList.size());
        for (std::size_t i = 0; i < itemList.size() && !weightList.empty(); i++)
            selectItems.emplace_back(itemList[i], AtOrLast(weightList, i));
        return GetRandomItem(selectItems);
    }

    // Without repetition there may be fewer than asked for.
    template <class T>
    static std::vector<T> GetRandomItems(std::vector<RandomSelectItem<T>> selectItems, int count,
                                         bool canRepeat = true)
    {
        std::vector<T> items;
        for (int i = 0; i < count; i++)
        {
            const auto drawn = GetRandomIndex(selectItems);
            if (!drawn)
                break;
            items.push_back(selectItems[*drawn].item);
            if (!canRepeat)
                selectItems[*drawn].weight = 0;
        }
        if (items.empty())
            stage::Log::Warning("异常 GetRandomItems items.Count == 0");
        return items;
    }
};
