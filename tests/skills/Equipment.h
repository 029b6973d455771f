#pragma once

#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"
#include "model/GameActor.h"

// Pieces that teach something, drawn by chance, and half of the time a set over them. All are bound to their
// wearer, whether they suit them or not.
inline void EquipByChance(GameActor& actor)
{
    std::vector<ItemIndex> teaching;
    for (const ItemIndex index : Members<ItemIndex>())
        if (const ItemData* data = ItemConfig::GetItemData(index); data && data->type == ItemType::装备)
            if (!data->skillIndexes.empty() || !data->mythData.skillList.empty())
                teaching.push_back(index);

    const auto wear = [&](ItemIndex index)
    {
        const GameItemPtr piece = MakeItem(index);
        piece->claspMasterIndex = actor.index;
        actor.equipmentSlots.addEquipment(piece);
    };
    for (int i = 0; i < 40; i++)
        wear(ExpandMethod::RandomValue(teaching));
    if (stage::Random::Int(2) == 0)
        for (const ItemIndex part : ItemConfig::GetSuitParts(ExpandMethod::RandomValue(Members<SuitType>())))
            wear(part);
    actor.RecoverAll();
}
