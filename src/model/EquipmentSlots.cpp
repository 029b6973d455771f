#include "model/EquipmentSlots.h"

#include <algorithm>

GameItemList EquipmentSlots::GetEquipmmentList() const
{
    GameItemList worn;
    std::ranges::copy_if(slotList, std::back_inserter(worn),
                         [](const GameItemPtr& item) { return item != nullptr; });
    return worn;
}

bool EquipmentSlots::Wears(const GameItem& item) const
{
    return std::ranges::any_of(slotList, [&](const GameItemPtr& worn) { return worn.get() == &item; });
}

void EquipmentSlots::addEquipment(const GameItemPtr& item)
{
    addEquipmentList({item});
}

void EquipmentSlots::addEquipmentList(const GameItemList& items)
{
    for (const GameItemPtr& item : items)
        if (item->itemType() == ItemType::装备 && item->itemData->equipmentType != EquipmentType::Null)
            slotList[static_cast<std::size_t>(item->itemData->equipmentType)] = item;
    suitAttrList.reset();
}

void EquipmentSlots::removeEquipment(EquipmentType type)
{
    slotList[static_cast<std::size_t>(type)] = nullptr;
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
    std::vector<std::pair<SuitType, int>> pieces; // by the first piece worn
    slots.Each(
        [&](const GameItem& item)
        {
            const SuitType suit = item.itemData->suitType;
            if (suit == SuitType::Null)
                return;
            const auto counted = std::ranges::find(pieces, suit, &std::pair<SuitType, int>::first);
            if (counted == pieces.end())
                pieces.emplace_back(suit, 1);
            else
                counted->second++;
        });
    std::vector<SuitAttr> active;
    for (const auto& [suit, count] : pieces)
        for (const SuitAttr& tier : SuitManager::GetSuitData(suit).suitAttrList)
            if (tier.triggerCount <= count)
                active.push_back(tier.CreateAttr());
    return active;
}
