#pragma once

#include "Geometry.h"
#include "config/ItemCount.h"
#include "config/Names.h"
#include "foundation/GridPos.h"

#include <optional>
#include <string>
#include <vector>

// The places with people in them: where they lie, their level, what their shops sell.
class CityConfig
{
public:
    // Its cell on the world map; nothing for what isn't on it.
    static std::optional<GridPos> GetCityPos(CityIndex cityIndex);
    // One of the areas around a city that its tasks lead to, the larger the likelier. Empty for
    // places that set no tasks.
    static stage::Rect GetCityRegion(CityIndex cityIndex);
    // From 1 on, growing from region to region.
    static int GetCityLevel(CityIndex cityIndex);
    static std::string GetCityName(CityIndex cityIndex);
    // In the colour that stands out.
    static std::string GetConspicuousName(CityIndex cityIndex);

    // A fresh stock.
    static std::vector<ItemCount> GetShopItems(CityIndex cityIndex, ShopType shopType);
    // The equipment of a grade that the city's merchants get hold of. One named twice comes twice as often.
    static std::vector<ItemIndex> GetEquipmentIndexList(CityIndex cityIndex, int grade);
    // One piece of it, or nothing if there is none. The weights are those of the grades from 1 on.
    static std::optional<ItemIndex> GetRandomEquipmentIndex(CityIndex cityIndex,
                                                            const std::vector<int>& weightList);
    // `count` such draws; one that finds nothing adds nothing.
    static std::vector<ItemIndex> GetRandomEquipmentIndexList(CityIndex cityIndex,
                                                              const std::vector<int>& weightList, int count);
};
