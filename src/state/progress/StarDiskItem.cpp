#include "state/progress/StarDiskItem.h"

#include "config/GameConfig.h"

#include <algorithm>

int StarDiskItem::RequiredLevel(StarDiskIndex previous) const
{
    const auto found = std::ranges::find(previousIndexList, previous);
    if (found == previousIndexList.end())
        return 0;
    const auto place = static_cast<std::size_t>(found - previousIndexList.begin());
    return place < unlockConditions.size() ? unlockConditions[place] : 1;
}

std::string StarDiskItem::ConditionString() const
{
    std::string text;
    for (const StarDiskIndex previous : previousIndexList)
        text += (text.empty() ? "" : "\n") + GameConfig::GetConspicuousText(NameOf(previous)) + "等级达到" +
                std::to_string(RequiredLevel(previous));
    return text.empty() ? "无" : text;
}
