#include "config/GameConfig.h"

#include "foundation/CommonTools.h"

#include <algorithm>
#include <iterator>

using stage::Color;

namespace
{

struct Grade
{
    Color color;
    float background, title; // alphas
    const char* word;
};

constexpr Grade grades[] = {
    {Color::Hex(0x7CD749), 100 / 255.f, 150 / 255.f, "绿色"},
    {Color::Hex(0x7CD749), 100 / 255.f, 100 / 255.f, "绿色"},
    {Color::Hex(0x20A0D6), 100 / 255.f, 150 / 255.f, "蓝色"},
    {Color::Hex(0xC080FF), 100 / 255.f, 150 / 255.f, "紫色"},
    {Color::Hex(0xFFA625), 120 / 255.f, 180 / 255.f, "橙色"},
    {Color::Hex(0xD9140E), 150 / 255.f, 200 / 255.f, "红色"},
};
constexpr Grade beyond{Color::Hex(0xFFFFFF), 100 / 255.f, 150 / 255.f, ""};

const Grade& GradeOf(int garde)
{
    return garde < static_cast<int>(std::size(grades)) ? grades[std::max(garde, 0)] : beyond;
}

} // namespace

std::string GameConfig::GetConspicuousText(std::string_view text)
{
    return CommonTools::GetColorTextString(ConspicuousColor, text);
}

Color GameConfig::GetItemColor(int garde)
{
    return GradeOf(garde).color;
}

Color GameConfig::GetItemBackgroundColor(int garde)
{
    Color color = GradeOf(garde).color;
    color.a = GradeOf(garde).background;
    return color;
}

Color GameConfig::GetItemTitleColor(int garde)
{
    Color color = GradeOf(garde).color;
    color.a = GradeOf(garde).title;
    return color;
}

std::string GameConfig::GetItemColorString(int garde)
{
    return GradeOf(garde).word;
}
