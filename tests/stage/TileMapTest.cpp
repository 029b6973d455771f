#include "TileMap.h"

#include "Errors.h"
#include "config/OwnTables.h"

#include <gtest/gtest.h>

using stage::TileMap;

namespace
{

// Three columns and two rows, with a rock in the last column of the first row.
std::string Map(const std::string& grid, const std::string& objects = "",
                const std::string& cells = "0,0,1,\n0,0,0")
{
    return "<map " + grid + R"( width="3" height="2" tilewidth="40" tileheight="20">
        <properties><property name="firstX" value="-5"/><property name="firstY" value="8"/></properties>
        <tileset firstgid="1" source="tiles.tsx"/>
        <layer name="blocks"><data encoding="csv">)" +
           cells + R"(</data></layer><objectgroup name="things">)" + objects + "</objectgroup></map>";
}

std::optional<TileMap> Read(const std::string& text)
{
    const OwnTables own;
    own.WriteFile("maps/tiles.tsx", R"(<tileset><tile id="0" type="rock"/></tileset>)");
    own.WriteFile("maps/small.tmx", text);
    return TileMap::Read("small", {"blocks", "things"});
}

const std::string square = R"(orientation="orthogonal")";

} // namespace

TEST(TileMap, TilesAndThingsAgreeOnTheirCells)
{
    const struct
    {
        std::string grid, middleOfRock;
        int x, y;
    } cases[] = {
        {square, R"(x="100" y="10")", -3, 8},
        {R"(orientation="isometric")", R"(x="50" y="10")", -5, 6},
        {R"(orientation="hexagonal" hexsidelength="10" staggerindex="odd")", R"(x="100" y="10")", -3, 8},
    };
    for (const auto& [grid, middleOfRock, x, y] : cases)
    {
        SCOPED_TRACE(grid);
        const auto map = Read(Map(grid, "<object name=\"mark\" " + middleOfRock + "/>"));
        ASSERT_TRUE(map);
        for (int i = map->left - 1; i <= map->left + map->width; ++i)
            for (int j = map->bottom - 1; j <= map->bottom + map->height; ++j)
                EXPECT_EQ(map->Tiles("blocks").At(i, j) != nullptr, i == x && j == y) << i << ' ' << j;
        EXPECT_EQ(map->Tiles("blocks").At(x, y)->name, "rock");
        const TileMap::Thing& mark = map->Things("things").at(0);
        EXPECT_EQ(std::pair(mark.x, mark.y), std::pair(x, y));
    }
}

TEST(TileMap, AnAreaIsMeasuredFromItsLowerLeft)
{
    const auto map = Read(Map(square, R"(<object x="40" y="0" width="80" height="40"/>)"));
    EXPECT_EQ(map->Things("things").at(0).area, (stage::Rect{-4, 7, 2, 2}));
}

TEST(TileMap, WhatIsMisspeltIsNamed)
{
    const Errors errors;
    const auto map = Read(Map(square, R"(<object x="0" y="0">
        <properties><property name="drection" value="Left"/>
        <property name="firstX" type="bool" value="ture"/>
        <property name="firstY" type="color" value="#ff12345g"/></properties></object></objectgroup>
        <objectgroup name="thigns">)"));
    EXPECT_TRUE(map->Things("things").at(0).properties.all.empty());
    EXPECT_EQ(errors.said,
              (std::vector<std::string>{"maps/small.tmx, line 6: there is no property \"drection\"",
                                        "maps/small.tmx, line 7: this is no bool: ture",
                                        "maps/small.tmx, line 8: this is no color: #ff12345g",
                                        "maps/small.tmx, line 9: there is no layer \"thigns\""}));
}

TEST(TileMap, ABrokenOneIsRefusedWithItsName)
{
    for (const std::string& broken :
         {Map(square).substr(0, 200), Map(square, "", "0,0,1"), Map(square, "", "0,0,7,0,0,0"),
          Map(square, "", "0,0,x,0,0,0"), Map(R"(orientation="hexagonal" staggerindex="even")")})
    {
        const Errors errors;
        EXPECT_FALSE(Read(broken));
        ASSERT_EQ(errors.said.size(), 1u);
        EXPECT_TRUE(errors.said[0].starts_with("maps/small.tmx, line ")) << errors.said[0];
    }
}
