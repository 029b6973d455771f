#pragma once

#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"
#include "model/GameActor.h"

// Dresses the actor in random pieces that teach skills and, half of the time, in a random set on top. Each is
// bound to the actor, whether they may wear it or not.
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
