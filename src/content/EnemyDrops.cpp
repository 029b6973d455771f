#include "content/EnemyDrops.h"

#include "config/Table.h"
#include "content/EnemyTier.h"

namespace
{

struct DropRow
{
    std::vector<EnemyIndex> enemies;
    std::vector<EnemyDropItem> equipment, special, materials, pills;
};

} // namespace

EnemyDrops::EnemyDrops()
{
    for (const DropRow& row : ReadTable<DropRow>("enemy_drops", {{Key("enemies"), &DropRow::enemies},
                                                                 {"equipment", &DropRow::equipment},
                                                                 {"special", &DropRow::special},
                                                                 {"materials", &DropRow::materials},
                                                                 {"pills", &DropRow::pills}}))
        for (const EnemyIndex enemy : row.enemies)
            for (const auto* part : {&row.equipment, &row.special, &row.materials, &row.pills})
                drops[enemy].insert(drops[enemy].end(), part->begin(), part->end());
}

static const ReadAtStart atStart([] { EnemyDrops::GetInstance(); });

std::vector<EnemyDropItem> EnemyDrops::Of(EnemyIndex originIndex) const
{
    std::vector<EnemyDropItem> items = EnemyTier::Of(originIndex).drops;
    if (const auto own = drops.find(originIndex); own != drops.end())
        items.insert(items.end(), own->second.begin(), own->second.end());
    return items;
}
