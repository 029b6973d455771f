#include "skills/LevelList.h"

#include "config/Table.h"

#include <algorithm>

float LevelList::At(int level) const
{
    if (values.empty())
        return 0;
    const int last = static_cast<int>(values.size()) - 1;
    return values[static_cast<std::size_t>(std::clamp(level - 1, 0, last))];
}

// "+5/2" or "+12%".
static bool Grow(std::string_view growth, LevelList& value)
{
    const float first = value.values.front();
    const std::size_t slash = std::min(growth.find('/'), growth.size());
    const bool share = growth.ends_with('%');
    float step = 0;
    int every = 1;
    if (!ReadCell(growth.substr(1, share ? growth.size() - 2 : slash - 1), step) ||
        (slash < growth.size() && (!ReadCell(growth.substr(slash + 1), every) || every < 1)))
        return false;
    for (int level = 1; level < LevelList::highest; level++)
    {
        const auto steps = static_cast<float>(level / every);
        value.values.push_back(share ? (steps * (step / 100) + 1) * first : steps * step + first);
    }
    return true;
}

bool ReadCell(std::string_view cell, LevelList& value)
{
    value.values.clear();
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        if (word.starts_with('+'))
            return value.values.size() == 1 && Grow(word, value) && NextWord(cell).empty();
        float number = 0;
        if (!ReadCell(word, number))
            return false;
        value.values.push_back(number);
    }
    return true;
}
