#include "model/IGetAttribute.h"

#include "config/GameConfig.h"
#include "foundation/Numbers.h"
#include "model/AttributeEntry.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace
{

using enum AttributeType;
using Record = BattlerAttribute;

// The field at the end of a path of members.
template <auto... path>
double Field(const Record& record)
{
    return (record.*....*path);
}

struct Source
{
    AttributeType type;
    double (*read)(const Record&);
};

// The attributes that have a base value. All others consist of bonuses alone.
constexpr Source sources[] = {
    {HpBase, Field<&Record::hpBase>},
    {HpAddition, Field<&Record::hpAddition>},
    {HpRecoverBase, Field<&Record::hpRecoverBase>},
    {MpBase, Field<&Record::mpBase>},
    {MpAddition, Field<&Record::mpAddition>},
    {MpRecoverBase, Field<&Record::mpRecoverBase>},
    {RpExtra, Field<&Record::rpExtra>},
    {RpInitial,
     [](const Record&)
     {
         return 20.;
     }},
    {RpRecover, Field<&Record::rpRecover>},
    {AtkBase, Field<&Record::atkBase>},
    {AtkAddition, Field<&Record::atkAddition>},
    {DefBase, Field<&Record::defBase>},
    {DefAddition, Field<&Record::defAddition>},
    {CriBase, Field<&Record::criBase>},
    {CriDmgBase, Field<&Record::criDmgBase>},
    {AtkSpd, Field<&Record::atkSpd>},
    {MovePointBase, Field<&Record::movePonit>},
    {IgnoreDefBase, Field<&Record::ignoreDefBase>},
    {IgnoreDefPercent, Field<&Record::ignoreDefPercent>},
    {DamageBlock, Field<&Record::damageBlock>},
    {RecoverAddition, Field<&Record::recoverAddition>},
    {DmgAddition, Field<&Record::dmgAddition>},
    {DmgReduce, Field<&Record::dmgReduce>},
    {PhyDmgAddition, Field<&Record::phyDmgAddition>},
    {PhyDmgReduce, Field<&Record::phyDmgReduce>},
    {MagDmgAddition, Field<&Record::magDmgAddition>},
    {MagDmgReduce, Field<&Record::magDmgReduce>},
    {PoisonDmgAddition, Field<&Record::poisonDmgAddition>},
    {PoisonDmgReduce, Field<&Record::poisonDmgReduce>},
    {BurnDamageReduce, Field<&Record::burnDamageReduce>},
    {FullStrengthen, Field<&Record::strengthPoint, &StrengthPoint::fullStrengthenPoint>},
    {WindStrengthen, Field<&Record::strengthPoint, &StrengthPoint::windStrengthenPoint>},
    {FireStrengthen, Field<&Record::strengthPoint, &StrengthPoint::fireStrengthenPoint>},
    {ThunderStrengthen, Field<&Record::strengthPoint, &StrengthPoint::thunderStrengthenPoint>},
    {IceStrengthen, Field<&Record::strengthPoint, &StrengthPoint::iceStrengthenPoint>},
    {WaterStrengthen, Field<&Record::strengthPoint, &StrengthPoint::waterStrengthenPoint>},
    {FullResist, Field<&Record::resistPoint, &ResistPoint::fullResistPoint>},
    {WindResist, Field<&Record::resistPoint, &ResistPoint::windResistPoint>},
    {FireResist, Field<&Record::resistPoint, &ResistPoint::fireResistPoint>},
    {ThunderResist, Field<&Record::resistPoint, &ResistPoint::thunderResistPoint>},
    {IceResist, Field<&Record::resistPoint, &ResistPoint::iceResistPoint>},
    {WaterResist, Field<&Record::resistPoint, &ResistPoint::waterResistPoint>},
};

double BaseOf(AttributeType type, const Record& record)
{
    static constexpr auto byValue = []
    {
        std::array<double (*)(const Record&), static_cast<std::size_t>(AttributeType::End)> found{};
        for (const Source& source : sources)
            found[static_cast<std::size_t>(source.type)] = source.read;
        return found;
    }();
    const auto read = byValue[static_cast<std::size_t>(type)];
    return read ? read(record) : 0;
}

int Within(std::int64_t value, std::int64_t low, std::int64_t high)
{
    return static_cast<int>(std::clamp(value, low, high));
}

int Raised(int base, float addition, int extra = 0)
{
    return Truncate((addition + 1) * static_cast<float>(base) + static_cast<float>(extra));
}

} // namespace

int IGetAttribute::Whole(AttributeType type) const
{
    std::int64_t total = static_cast<std::int64_t>(BaseOf(type, GetBattlerAttribute()));
    total += Truncate(GetExtraAttr(type));
    total += Truncate(GetGrowth(type));
    // Full points count towards every element.
    if (type > FullStrengthen && type <= WaterStrengthen)
        total += GetFullStrengthen();
    if (type > FullResist && type <= WaterResist)
        total += GetFullResist();
    return Within(total, std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

float IGetAttribute::Share(AttributeType type) const
{
    const float base = static_cast<float>(BaseOf(type, GetBattlerAttribute()));
    return std::min(AttributeEntry::Addition(base, GetExtraAttr(type), type) + GetGrowth(type), GetCap(type));
}

int IGetAttribute::GetMaxHp() const
{
    return Within(Raised(GetHpBase(), GetHpAddition(), GetHpExtra()), 1, GameConfig::IntMax);
}

int IGetAttribute::GetMaxMp() const
{
    return Within(Raised(GetMpBase(), GetMpAddition(), GetMpExtra()), 1, GameConfig::IntMax);
}

int IGetAttribute::GetMaxRp() const
{
    return Within(std::int64_t{GetBattlerAttribute().rpBase} + GetRpExtra(), 1, GameConfig::IntMax);
}

int IGetAttribute::GetAtk() const
{
    return Raised(GetAtkBase(), GetAtkAddition(), GetAtkExtra());
}

int IGetAttribute::GetDef() const
{
    return Raised(GetDefBase(), GetDefAddition(), GetDefExtra());
}

int IGetAttribute::GetMovePoint() const
{
    return Raised(GetMovePointBase(), GetMovePointAddition());
}

float IGetAttribute::GetCri() const
{
    return GetCriBase() * (GetCriAddition() + 1);
}

float IGetAttribute::GetCriDmg() const
{
    return GetCriDmgBase() * (GetCriDmgAddition() + 1) + 1;
}

int IGetAttribute::GetHpRecover() const
{
    return Within(Raised(GetHpRecoverBase(), GetHpRecoverAddition()), -GameConfig::IntMax,
                  GameConfig::IntMax);
}

int IGetAttribute::GetMpRecover() const
{
    return Within(Raised(GetMpRecoverBase(), GetMpRecoverAddition()), -GameConfig::IntMax,
                  GameConfig::IntMax);
}

int IGetAttribute::GetMaxStrengthenIndex() const
{
    const int points[] = {GetWindStrengthen(), GetFireStrengthen(), GetThunderStrengthen(),
                          GetIceStrengthen(), GetWaterStrengthen()};
    return static_cast<int>(std::ranges::max_element(points) - std::begin(points));
}
