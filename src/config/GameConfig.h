#pragma once

#include "Geometry.h"

#include <string>
#include <string_view>

// Constants of the whole game, and the colours that texts and items share.
class GameConfig
{
public:
    static constexpr int version = 1;
    // The limit of attributes, gold, experience and other amounts.
    static constexpr int IntMax = 99'999'999;
    static constexpr const char* goldUnit = "银两";
    static constexpr const char* prestigeUnit = "声望";
    // An amount that falls short, and what stands out in a text.
    static constexpr stage::Color NotEnoughColor = stage::Color::Hex(0xFF5239);
    static constexpr stage::Color ConspicuousColor = stage::Color::Hex(0xE25959);

    static std::string GetConspicuousText(std::string_view text);
    // The small signs beside prices.
    static constexpr const char* GetGoldImage() { return "UIResource/物品形/铜钱串 藤黄/0/银两"; }
    static constexpr const char* GetPrestigeImage() { return "UIResource/物品形/旗 朱砂 金/0/声望"; }
    // By an item's grade, 0 to 5.
    static stage::Color GetItemColor(int garde);
    static stage::Color GetItemBackgroundColor(int garde);
    static stage::Color GetItemTitleColor(int garde);
    // "绿色".
    static std::string GetItemColorString(int garde);
};
