#include "tasks/EquipmentOrder.h"

#include "config/GameConfig.h"
#include "config/names/EquipmentType.h"
#include "foundation/CommonTools.h"

#include <algorithm>

using enum EquipmentType;

static const std::vector<EquipmentType> typeSets[] = {{武器},
                                                      {副手},
                                                      {上衣},
                                                      {下装},
                                                      {鞋子},
                                                      {饰品},
                                                      {武器, 副手},
                                                      {上衣, 下装, 鞋子},
                                                      {武器, 副手, 上衣, 下装, 鞋子, 饰品}};
constexpr int armour = 7, everything = 8;

static int SetOf(int code)
{
    return std::clamp(code % 100 / 10, 0, everything);
}

EquipmentOrder::EquipmentOrder(int code)
    : level(code / 10000), grade(code % 10000 / 1000), difficulty(code % 1000 / 100),
      types(typeSets[SetOf(code)]), count(std::max(code % 10, 1))
{
}

std::string EquipmentOrder::GetEquipmentTypeString(bool colored) const
{
    const auto named = [&](std::string_view name)
    {
        return colored && grade > 0 ? CommonTools::GetColorTextString(GameConfig::GetItemColor(grade), name)
                                    : std::string(name);
    };
    if (types == typeSets[everything])
        return named("装备");
    if (types == typeSets[armour])
        return named("防具");
    std::string text;
    for (const EquipmentType type : types)
        text += (text.empty() ? "" : "或") + named(NameOf(type));
    return text;
}

std::string EquipmentOrder::GetEquipmentString() const
{
    std::string text = (count == 2 ? "两" : CommonTools::NumConvertToChinese(count)) + "件";
    if (level > 0)
        text += CommonTools::NumConvertToChinese(std::min(level, 10)) + "阶";
    if (grade > 1)
        text += GameConfig::GetItemColorString(grade) + "及以上品质的";
    return text + GetEquipmentTypeString();
}
