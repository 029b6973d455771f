#pragma once

#include "config/names/EquipmentType.h"
#include "model/GameItem.h"
#include "model/SuitManager.h"

#include <array>
#include <optional>

struct EquipmentSlot
{
    EquipmentType slot = EquipmentType::Null;
    GameItemPtr equipment;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"slot", &EquipmentSlot::slot}, Saved{"equipment", &EquipmentSlot::equipment});
    }
};

// What a companion wears: at most one piece of each kind, and the sets that these make up.
class EquipmentSlots
{
public:
    const GameItemPtr& GetEquipment(EquipmentType type) const
    {
        return slotList[static_cast<std::size_t>(type)].equipment;
    }
    // By slot, without the empty ones.
    GameItemList GetEquipmmentList() const;
    bool Wears(const GameItem& item) const;
    template <class Visit>
    void Each(Visit visit) const
    {
        for (const EquipmentSlot& slot : slotList)
            if (slot.equipment)
                visit(*slot.equipment);
    }

    // In place of what was there. What isn't equipment is left out. The bag doesn't change, unlike in
    // GameActor::EquipmentAdd.
    void addEquipment(const GameItemPtr& item) { addEquipmentList({item}); }
    void addEquipmentList(const GameItemList& items);
    void removeEquipment(EquipmentType type);

    // What the sets give: each tier that enough pieces are worn for.
    const std::vector<SuitAttr>& GetSuitAttrList() const;
    static std::vector<SuitAttr> GetSuitAttrList(const EquipmentSlots& slots);

    static constexpr auto SavedFields() { return Fields(Saved{"slotList", &EquipmentSlots::slotList}); }
    void Loaded() { suitAttrList.reset(); }

private:
    using enum EquipmentType;
    std::array<EquipmentSlot, 6> slotList{
        {{武器, {}}, {副手, {}}, {上衣, {}}, {下装, {}}, {鞋子, {}}, {饰品, {}}}};
    mutable std::optional<std::vector<SuitAttr>> suitAttrList;
};
