#include "config/Names.h"

#include "config/Table.h"

#include <algorithm>
#include <list>
#include <vector>

namespace
{

struct Member
{
    int value;
    std::string_view name;
};

constexpr std::string_view Text(std::string_view enumerator)
{
    return enumerator;
}

constexpr std::string_view Text(std::string_view, std::string_view text)
{
    return text;
}

// A table whose rows may bring new names, each with its number.
struct Bringer
{
    std::string_view table;
    std::string_view twin; // ending of another name that takes the next number
};

template <class Enum>
constexpr std::array<Bringer, 0> bringers{};
template <>
constexpr std::array bringers<ItemIndex>{Bringer{"items", ""}, Bringer{"equipment", ""}};
template <>
constexpr std::array bringers<EnemyIndex>{Bringer{"enemies", possessedEnding}};
template <>
constexpr std::array bringers<GameTaskIndex>{Bringer{"errands", ""}};

class Lookup
{
public:
    Lookup(std::span<const Member> members, std::span<const Bringer> tables)
        : byValue(members.begin(), members.end())
    {
        for (const Bringer& bringer : tables)
            AddFrom(bringer);
        byName = byValue;
        std::ranges::sort(byName, {}, &Member::name);
    }

    const std::vector<Member>& Members() const { return byValue; }

    std::string_view Name(int value) const
    {
        const auto found = std::ranges::lower_bound(byValue, value, {}, &Member::value);
        return found != byValue.end() && found->value == value ? found->name : std::string_view();
    }

    const Member* Find(std::string_view name) const
    {
        const auto found = std::ranges::lower_bound(byName, name, {}, &Member::name);
        return found != byName.end() && found->name == name ? &*found : nullptr;
    }

private:
    void AddFrom(const Bringer& bringer)
    {
        Table table(bringer.table);
        const std::size_t name = table.Place("name"), number = table.Place("number");
        while (number < table.Columns().size() && table.NextRow())
        {
            const std::string_view cell = table.Cell(number);
            int value = 0;
            if (cell.empty())
                continue;
            if (!ReadCell(cell, value))
                table.Refuse("number", "can't read \"" + std::string(cell) + "\"");
            else if (!Add(value, table.Cell(name)) ||
                     (!bringer.twin.empty() &&
                      !Add(value + 1, std::string(table.Cell(name)) += bringer.twin)))
                table.Refuse("number", "this number or name is taken");
        }
    }

    bool Add(int value, std::string_view name)
    {
        const auto place = std::ranges::lower_bound(byValue, value, {}, &Member::value);
        if ((place != byValue.end() && place->value == value) ||
            std::ranges::count(byValue, name, &Member::name))
            return false;
        byValue.insert(place, {value, brought.emplace_back(name)});
        return true;
    }

    std::vector<Member> byValue, byName;
    std::list<std::string> brought;
};

} // namespace

template <class Enum>
static std::span<const Member> List();

template <class Enum>
static const Lookup& LookupOf()
{
    static const Lookup lookup(List<Enum>(), bringers<Enum>);
    return lookup;
}

template <class Enum>
std::string_view NameOf(Enum value)
{
    return LookupOf<Enum>().Name(static_cast<int>(value));
}

template <class Enum>
std::optional<Enum> Parse(std::string_view name)
{
    const Member* member = LookupOf<Enum>().Find(name);
    return member ? std::optional(static_cast<Enum>(member->value)) : std::nullopt;
}

template <class Enum>
std::span<const Enum> Members()
{
    static const std::vector<Enum> members = []
    {
        std::vector<Enum> values;
        for (const Member& member : LookupOf<Enum>().Members())
            values.push_back(static_cast<Enum>(member.value));
        return values;
    }();
    return members;
}

// clang-format off
#define X(value, name, ...) {value, Text(#name __VA_OPT__(, ) __VA_ARGS__)},
#define LIST(Enum) template <> std::span<const Member> List<Enum>() { static constexpr Member members[] = {
#define END(Enum) }; \
    static_assert(std::ranges::is_sorted(members, std::ranges::less_equal(), &Member::value), \
                  "The members of " #Enum " must stand in the order of their values, each with its own"); \
    return members; } \
    template std::string_view NameOf(Enum); \
    template std::optional<Enum> Parse(std::string_view); \
    template std::span<const Enum> Members();

LIST(ItemIndex)
#include "config/names/ItemIndex.inc"
END(ItemIndex)
LIST(SkillIndex)
#include "config/names/SkillIndex.inc"
END(SkillIndex)
LIST(EnemyIndex)
#include "config/names/EnemyIndex.inc"
END(EnemyIndex)
LIST(StateIndex)
#include "config/names/StateIndex.inc"
END(StateIndex)
LIST(CharacterIndex)
#include "config/names/CharacterIndex.inc"
END(CharacterIndex)
LIST(GameEventType)
#include "config/names/GameEventType.inc"
END(GameEventType)
LIST(MapFixedEventType)
#include "config/names/MapFixedEventType.inc"
END(MapFixedEventType)
LIST(GameTaskIndex)
#include "config/names/GameTaskIndex.inc"
END(GameTaskIndex)
LIST(VariableIndex)
#include "config/names/VariableIndex.inc"
END(VariableIndex)
LIST(AchievementID)
#include "config/names/AchievementID.inc"
END(AchievementID)
LIST(CityIndex)
#include "config/names/CityIndex.inc"
END(CityIndex)
LIST(SecretPlaceIndex)
#include "config/names/SecretPlaceIndex.inc"
END(SecretPlaceIndex)
LIST(SpecialEventIndex)
#include "config/names/SpecialEventIndex.inc"
END(SpecialEventIndex)
LIST(RandomAttrType)
#include "config/names/RandomAttrType.inc"
END(RandomAttrType)
LIST(SuitType)
#include "config/names/SuitType.inc"
END(SuitType)
LIST(FetterIndex)
#include "config/names/FetterIndex.inc"
END(FetterIndex)
LIST(StarDiskIndex)
#include "config/names/StarDiskIndex.inc"
END(StarDiskIndex)
LIST(PartyBuffIndex)
#include "config/names/PartyBuffIndex.inc"
END(PartyBuffIndex)
LIST(SecretPlaceBuffIndex)
#include "config/names/SecretPlaceBuffIndex.inc"
END(SecretPlaceBuffIndex)
LIST(AttributeType)
#include "config/names/AttributeType.inc"
END(AttributeType)
LIST(CarryItemType)
#include "config/names/CarryItemType.inc"
END(CarryItemType)
LIST(UnknowLotType)
#include "config/names/UnknowLotType.inc"
END(UnknowLotType)
LIST(SecretPlaceLotType)
#include "config/names/SecretPlaceLotType.inc"
END(SecretPlaceLotType)
LIST(SecretPlaceRewardType)
#include "config/names/SecretPlaceRewardType.inc"
END(SecretPlaceRewardType)
LIST(ItemType)
#include "config/names/ItemType.inc"
END(ItemType)
LIST(EquipmentType)
#include "config/names/EquipmentType.inc"
END(EquipmentType)
LIST(WeaponType)
#include "config/names/WeaponType.inc"
END(WeaponType)
LIST(SoulStoneType)
#include "config/names/SoulStoneType.inc"
END(SoulStoneType)
LIST(BattlerRole)
#include "config/names/BattlerRole.inc"
END(BattlerRole)
LIST(EnemyGrade)
#include "config/names/EnemyGrade.inc"
END(EnemyGrade)
LIST(Sex)
#include "config/names/Sex.inc"
END(Sex)
LIST(ShopType)
#include "config/names/ShopType.inc"
END(ShopType)
LIST(GameTaskType)
#include "config/names/GameTaskType.inc"
END(GameTaskType)
LIST(ErrandKind)
#include "config/names/ErrandKind.inc"
END(ErrandKind)
LIST(EventTriggerResult)
#include "config/names/EventTriggerResult.inc"
END(EventTriggerResult)
LIST(Direction)
#include "config/names/Direction.inc"
END(Direction)
LIST(SceneIndex)
#include "config/names/SceneIndex.inc"
END(SceneIndex)
LIST(ShortcutType)
#include "config/names/ShortcutType.inc"
END(ShortcutType)
LIST(StateRemoveTiming)
#include "config/names/StateRemoveTiming.inc"
END(StateRemoveTiming)
LIST(ShieldType)
#include "config/names/ShieldType.inc"
END(ShieldType)
LIST(SkillType)
#include "config/names/SkillType.inc"
END(SkillType)
LIST(CastingScopeType)
#include "config/names/CastingScopeType.inc"
END(CastingScopeType)
LIST(TargetScopeType)
#include "config/names/TargetScopeType.inc"
END(TargetScopeType)
LIST(TargetSquareType)
#include "config/names/TargetSquareType.inc"
END(TargetSquareType)
LIST(TargetType)
#include "config/names/TargetType.inc"
END(TargetType)
LIST(SkillEffectType)
#include "config/names/SkillEffectType.inc"
END(SkillEffectType)
LIST(DamageType)
#include "config/names/DamageType.inc"
END(DamageType)
LIST(BattleGridIndex)
#include "config/names/BattleGridIndex.inc"
END(BattleGridIndex)
LIST(RandomEventMgrType)
#include "config/names/RandomEventMgrType.inc"
END(RandomEventMgrType)
LIST(ItemPool)
#include "config/names/ItemPool.inc"
END(ItemPool)
