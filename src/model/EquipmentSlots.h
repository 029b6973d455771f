#pragma once

#include "model/GameItem.h"
#include "model/SuitManager.h"

#include <array>
#include <optional>

// What a companion wears: at most one piece of each kind, and the sets that these make up.
class EquipmentSlots
{
public:
    const GameItemPtr& GetEquipment(EquipmentType type) const
    {
        return slotList[static_cast<std::size_t>(type)];
    }
    GameItemList GetEquipmmentList() const;
    bool Wears(const GameItem& item) const;
    // By slot, without the empty ones.
    template <class Visit>
    void Each(Visit visit) const
    {
        for (const GameItemPtr& item : slotList)
            if (item)
                visit(*item);
    }

    void addEquipment(const GameItemPtr& item);
    void addEquipmentList(const GameItemList& items);
    void removeEquipment(EquipmentType type);
    const std::vector<SuitAttr>& GetSuitAttrList() const;
    static std::vector<SuitAttr> GetSuitAttrList(const EquipmentSlots& slots);

private:
    std::array<GameItemPtr, 6> slotList; // by EquipmentType
    mutable std::optional<std::vector<SuitAttr>> suitAttrList;
};
