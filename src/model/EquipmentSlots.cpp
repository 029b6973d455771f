#include "model/EquipmentSlots.h"

#include "config/names/SuitType.h"

#include <algorithm>

GameItemList EquipmentSlots::GetEquipmmentList() const
{
    GameItemList worn;
    for (const EquipmentSlot& slot : slotList)
        if (slot.equipment)
            worn.push_back(slot.equipment);
    return worn;
}

bool EquipmentSlots::Wears(const GameItem& item) const
{
    return std::ranges::any_of(slotList,
                               [&](const EquipmentSlot& slot) { return slot.equipment.get() == &item; });
}

void EquipmentSlots::addEquipmentList(const GameItemList& items)
{
    for (const GameItemPtr& item : items)
        if (item->IsEquipment() && item->itemData->equipmentType != EquipmentType::Null)
            slotList[static_cast<std::size_t>(item->itemData->equipmentType)].equipment = item;
    suitAttrList.reset();
}

void EquipmentSlots::removeEquipment(EquipmentType type)
{
    slotList[static_cast<std::size_t>(type)].equipment = nullptr;
    suitAttrList.reset();
}

const std::vector<SuitAttr>& EquipmentSlots::GetSuitAttrList() const
{
    if (!suitAttrList)
        suitAttrList = GetSuitAttrList(*this);
    return *suitAttrList;
}

std::vector<SuitAttr> EquipmentSlots::GetSuitAttrList(const EquipmentSlots& slots)
{
    std::vector<std::pair<SuitType, int>> sets; // in the order of their first pieces
    slots.Each(
        [&](const GameItem& item)
        {
            const SuitType suit = item.itemData->suitType;
            const auto set = std::ranges::find(sets, suit, &std::pair<SuitType, int>::first);
            if (set != sets.end())
                set->second++;
            else if (suit != SuitType::Null)
                sets.emplace_back(suit, 1);
        });
    std::vector<SuitAttr> active;
    for (const auto& [suit, pieces] : sets)
        for (const SuitAttr& tier : SuitManager::GetSuitData(suit).suitAttrList)
            if (tier.triggerCount <= pieces)
                active.push_back(tier.CreateAttr());
    return active;
}
