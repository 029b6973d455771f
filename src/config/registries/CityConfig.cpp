#include "config/registries/CityConfig.h"

#include "Find.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/CityIndex.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"

#include <map>

namespace
{

// "24,-21,45,24": the corner with the smallest coordinates, width and height.
struct Area : stage::Rect
{
};

bool ReadCell(std::string_view cell, Area& area)
{
    for (float* part : {&area.x, &area.y, &area.width, &area.height})
    {
        const std::size_t comma = std::min(cell.find(','), cell.size());
        if (!::ReadCell(cell.substr(0, comma), *part))
            return false;
        cell.remove_prefix(std::min(comma + 1, cell.size()));
    }
    return cell.empty();
}

struct City
{
    CityIndex index{};
    GridPos pos;
    std::vector<Area> areas;
};

const City* Find(CityIndex index)
{
    static const auto cities = []
    {
        std::map<CityIndex, City> found;
        for (City& city : ReadTable<City>("cities", {{Key("name"), &City::index},
                                                     {"x", &City::pos, &GridPos::x},
                                                     {"y", &City::pos, &GridPos::y},
                                                     {"areas", &City::areas}}))
            found.try_emplace(city.index, std::move(city));
        return found;
    }();
    return stage::Find(cities, index);
}

const ReadAtStart atStart([] { Find(CityIndex::Null); });

} // namespace

std::optional<GridPos> CityConfig::GetCityPos(CityIndex cityIndex)
{
    const City* city = Find(cityIndex);
    return city ? std::optional(city->pos) : std::nullopt;
}

stage::Rect CityConfig::GetCityRegion(CityIndex cityIndex)
{
    const City* city = Find(cityIndex);
    if (!city || city->areas.empty())
        return {};
    std::vector<RandomSelectItem<stage::Rect>> areas;
    for (const Area& area : city->areas)
        areas.emplace_back(area, Round(area.width) * Round(area.height));
    return RandomSelectManager::GetRandomItem(areas);
}

int CityConfig::GetCityLevel(CityIndex cityIndex)
{
    const int number = static_cast<int>(cityIndex);
    const int first = number < 199 ? 0 : number < 399 ? 200 : 400;
    return (number - first) / 10 + 1;
}

std::string CityConfig::GetCityName(CityIndex cityIndex)
{
    const std::string_view name = NameOf(cityIndex);
    return name.empty() ? NumberText(static_cast<int>(cityIndex)) : std::string(name);
}

std::string CityConfig::GetConspicuousName(CityIndex cityIndex)
{
    return GameConfig::GetConspicuousText(GetCityName(cityIndex));
}
