#include "state/progress/Bestiary.h"

#include "Find.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "state/PartyRecord.h"

bool Bestiary::IsMet(const EnemyData& kind)
{
    const int* met = stage::Find(GameParty::EnemyAtlasDic(), kind.index);
    return met && *met >= 1;
}

std::vector<const EnemyData*> Bestiary::ListedKinds()
{
    std::vector<const EnemyData*> kinds;
    for (const auto& [index, kind] : EnemyConfig::GetEnemyDataDic())
        if (kind.inAtlas && (!kind.secretFlag || IsMet(kind)))
            kinds.push_back(&kind);
    return kinds;
}

std::vector<SkillIndex> Bestiary::SkillsOf(const EnemyData& kind)
{
    std::vector<SkillIndex> skills = kind.skillIndexes;
    std::ranges::copy(kind.extraData.randomSkillList, std::back_inserter(skills));
    return skills;
}

std::vector<const ItemData*> Bestiary::DropsOf(const EnemyData& kind)
{
    std::vector<EnemyDropItem> drops = kind.GetDorpItems();
    std::erase_if(drops, [](const EnemyDropItem& drop) { return drop.probability <= 0; });
    std::ranges::reverse(drops);
    std::vector<const ItemData*> items;
    for (const EnemyDropItem& drop : drops)
        for (const EnemyDropEntry& entry : drop.dropEntries)
        {
            const ItemData* item = ItemConfig::GetItemData(entry.itemIndex);
            if (item && entry.weight >= 1 && std::ranges::find(items, item) == items.end())
                items.push_back(item);
        }
    return items;
}
