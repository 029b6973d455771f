#include "ui/pictures/Dye.h"

#include "Costume.h"
#include "Log.h"

#include <algorithm>

using stage::Color;

namespace
{

constexpr Color lamplight = Color::Hex(0xf9e6b8);

struct Leather
{
    std::string_view speaksOf;
    Dye dye;
};

constexpr Dye Pair(std::uint32_t main, std::uint32_t companion)
{
    return {Color::Hex(main), Color::Hex(companion)};
}

constexpr Leather leathers[] = {
    {"赤炎火血红朱烬凤", Pair(0xc8432b, 0xe8b95a)}, {"蓝海潮水澜波涛蛟", Pair(0x3d6d94, 0xe0b25a)},
    {"青碧翠玉竹龟龙鳄", Pair(0x3f8f80, 0xd98a3c)}, {"绿毒草藤叶风蛛蝎", Pair(0x668f3e, 0xd9a441)},
    {"紫魔幽冥邪妖梦夜", Pair(0x8a5aa8, 0xe8c46a)}, {"金黄铜阳佛圣雷赌", Pair(0xdca43a, 0xa83c26)},
    {"木皮布棉熊狮虎猿", Pair(0xa8693a, 0x3f7f78)}, {"黑玄墨乌暗影铁狼", Pair(0x5c5866, 0xc8432b)},
    {"雪冰寒霜银白月云", Pair(0xdce6ea, 0x5b86ad)}, {"桃花樱彩蝶胭绣香", Pair(0xd97f86, 0x668f3e)},
};

// Kinds that differ only in their number ("神力符_1") are dyed alike.
std::string_view WithoutNumber(std::string_view name)
{
    return name.substr(0, name.find_first_of("_0123456789"));
}

std::size_t NumberOf(std::string_view name)
{
    std::uint32_t number = 2166136261u;
    for (const unsigned char byte : name)
        number = (number ^ byte) * 16777619u;
    return number;
}

Color Pigment(const std::string& name, Color otherwise)
{
    const std::optional<Color> pigment = stage::Costume::Pigment(name);
    if (!pigment)
        stage::Log::Error("an item is dyed with an unknown pigment: ", name);
    return pigment.value_or(otherwise);
}

} // namespace

Dye Dye::Of(std::string_view name)
{
    name = WithoutNumber(name);
    constexpr std::size_t letter = 3; // bytes of a Chinese one
    for (std::size_t at = 0; at + letter <= name.size(); at += letter)
        for (const Leather& leather : leathers)
            if (leather.speaksOf.find(name.substr(at, letter)) != std::string_view::npos)
                return leather.dye;
    return leathers[NumberOf(name) % std::size(leathers)].dye;
}

Dye Dye::WithMain(const std::string& pigment) const
{
    return {Pigment(pigment, main), companion};
}

Dye Dye::WithCompanion(const std::string& pigment) const
{
    return {main, Pigment(pigment, companion)};
}

stage::Pixels Dye::On(stage::Pixels shape) const
{
    const auto dyed = [this](std::uint32_t pixel)
    {
        const int red = pixel >> 16 & 255, green = pixel >> 8 & 255, blue = pixel & 255;
        const int grey = std::min({red, green, blue});
        const auto mixed = [&](float dye, float other, float light)
        {
            const float sum = (red - grey) * dye + (green - grey) * other + (blue - grey) * light;
            return static_cast<std::uint32_t>(std::min(255, grey + static_cast<int>(sum + 0.5f)));
        };
        return (pixel & 0xff000000) | mixed(main.r, companion.r, lamplight.r) << 16 |
               mixed(main.g, companion.g, lamplight.g) << 8 | mixed(main.b, companion.b, lamplight.b);
    };
    // Neighbouring pixels are mostly alike, so the last result is reused.
    std::uint32_t last = 0, lastDyed = 0;
    for (std::uint32_t& pixel : shape.data)
    {
        if (pixel != last)
        {
            last = pixel;
            lastDyed = dyed(pixel);
        }
        pixel = lastDyed;
    }
    return shape;
}
