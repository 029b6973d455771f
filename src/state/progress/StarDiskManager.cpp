#include "state/progress/StarDiskManager.h"

#include "Find.h"
#include "config/Table.h"
#include "state/PartyRecord.h"
#include "state/progress/StarDiskItem.h"

static std::map<StarDiskIndex, StarDiskItem> ReadStars()
{
    std::map<StarDiskIndex, StarDiskItem> stars;
    for (StarDiskItem& star :
         ReadTable<StarDiskItem>("stars", {{Key("name"), &StarDiskItem::index},
                                           {"label", &StarDiskItem::abbrStr},
                                           {"cost", &StarDiskItem::starPointCost},
                                           {"levels", &StarDiskItem::maxLevel},
                                           {"bonus", &StarDiskItem::attributeEntries},
                                           {"after", &StarDiskItem::previousIndexList},
                                           {"atLevel", &StarDiskItem::unlockConditions}}))
        stars.emplace(star.index, std::move(star));
    for (const auto& [index, star] : stars)
        for (const StarDiskIndex needed : star.previousIndexList)
            if (StarDiskItem* previous = stage::Find(stars, needed))
                previous->nextIndexList.push_back(index);
    return stars;
}

const std::map<StarDiskIndex, StarDiskItem>& StarDiskManager::StarItemDic()
{
    static const auto starItemDic = ReadStars();
    return starItemDic;
}

static const ReadAtStart atStart([] { StarDiskManager::StarItemDic(); });

int StarDiskManager::LevelOf(StarDiskIndex index, const StarLevels& levels)
{
    const int* level = stage::Find(levels, index);
    return level ? *level : 0;
}

bool StarDiskManager::CheckEnable(StarDiskIndex index, const StarLevels& levels)
{
    const StarDiskItem* star = stage::Find(StarItemDic(), index);
    return star &&
           std::ranges::all_of(star->previousIndexList, [&](StarDiskIndex previous)
                               { return LevelOf(previous, levels) >= star->RequiredLevel(previous); });
}

void StarDiskManager::UpdateAttributeDic()
{
    attributeDic.fill(0);
    for (const auto& [index, level] : GameParty::StarPartyDic())
    {
        const StarDiskItem* star = stage::Find(StarItemDic(), index);
        if (!star)
            continue;
        for (const auto& [type, value] : star->attributeEntries)
        {
            float& total = attributeDic[static_cast<std::size_t>(type)];
            const float bonus = value * static_cast<float>(level);
            // The first bonus is set, not added: for reductions, Addition() with 0 would change the last
            // digits.
            total = total == 0 ? bonus : AttributeEntry::Addition(total, bonus, type);
        }
    }
}
