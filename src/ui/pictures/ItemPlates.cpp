#include "ui/pictures/ItemPlates.h"

#include "Painter.h"
#include "Picture.h"
#include "Raster.h"
#include "Rows.h"
#include "config/GameConfig.h"
#include "content/ItemData.h"
#include "ui/pictures/Dye.h"

#include <charconv>
#include <numeric>

using namespace stage;

namespace
{

const std::string prefix = "UIResource/物品图标/", barePrefix = "UIResource/物品形/",
                  emptyPrefix = "UIResource/物品底板/";
constexpr float size = 128, margin = 15;

struct Wanted
{
    std::string shape, name;
    int grade = 0;
};

// An empty shape if the path isn't one of ours.
Wanted Read(const std::string& path)
{
    const std::size_t grade = path.find('/'), name = path.find('/', grade + 1);
    if (grade == std::string::npos || name == std::string::npos)
        return {};
    Wanted wanted{path.substr(0, grade), path.substr(name + 1)};
    const char* end = path.data() + name;
    const auto [stop, error] = std::from_chars(path.data() + grade + 1, end, wanted.grade);
    return error == std::errc() && stop == end ? wanted : Wanted{};
}

Pixels Dyed(const std::string& shape, const Dye& dye)
{
    return dye.On(Pictures::Read(*Pictures::Load("UIResource/形状/" + shape)));
}

std::string VariantOf(const std::string& shape, const std::string& name)
{
    std::size_t count = 1;
    while (Pictures::Exists("UIResource/形状/" + shape + std::to_string(count + 1)))
        count++;
    const std::size_t variant =
        std::accumulate(name.begin(), name.end(), std::size_t{0},
                        [](std::size_t sum, unsigned char byte) { return sum + byte; }) %
        count;
    return variant ? shape + std::to_string(variant + 1) : shape;
}

Pixels ShapeOf(const Wanted& wanted)
{
    const std::vector<std::string> words = Split(wanted.shape, ' ');
    Dye dye = Dye::Of(wanted.name);
    if (words.size() == 1)
        return Dyed(VariantOf(wanted.shape, wanted.name), dye);
    dye = dye.WithMain(words[1]);
    return Dyed(words[0], words.size() > 2 ? dye.WithCompanion(words[2]) : dye);
}

Pixels MakeShape(const std::string& path)
{
    const Wanted wanted = Read(path);
    return wanted.shape.empty() ? Pixels{} : ShapeOf(wanted);
}

Pixels MakeEmptyPlate(const std::string& number)
{
    const int grade = std::atoi(number.c_str());
    const Color colour = grade > 0 ? GameConfig::GetItemColor(grade) : Color::Hex(0xc9c4b6);
    // The higher the grade, the brighter the light behind the item.
    const float glow = 1.5f * GameConfig::GetItemBackgroundColor(grade).a;
    return Dyed("底板", {colour, {colour.r * glow, colour.g * glow, colour.b * glow}});
}

Pixels MakePlate(const std::string& path)
{
    const Wanted wanted = Read(path);
    if (wanted.shape.empty())
        return {};
    const Affine upright{1, 0, 0, -1, 0, size};
    DisplayList list(static_cast<int>(size), static_cast<int>(size));
    Painter& painter = list;
    painter.Draw(Pictures::Load(emptyPrefix + std::to_string(wanted.grade)), upright, {0, 0, size, size});
    // One stud for each grade above the first, for players who can't tell the colours apart.
    for (int stud = 1; stud < wanted.grade; stud++)
        painter.Draw(Pictures::Load("UIResource/形状/铜钉"), upright,
                     {size - 22, size / 2 - 11 + 8 * static_cast<float>(2 * stud - wanted.grade), 22, 22});
    painter.Draw(Pictures::Make(ShapeOf(wanted)), upright,
                 {margin, margin, size - 2 * margin, size - 2 * margin});
    return Raster::Once(list);
}

} // namespace

void ItemPlates::Register()
{
    Pictures::AddMaker(prefix, MakePlate);
    Pictures::AddMaker(barePrefix, MakeShape);
    Pictures::AddMaker(emptyPrefix, MakeEmptyPlate);
}

std::string ItemPlates::PathOf(const ItemData& item)
{
    return prefix + item.shape + '/' + std::to_string(item.grade) + '/' + item.Name();
}

std::string ItemPlates::ShapePathOf(const ItemData& item)
{
    return barePrefix + PathOf(item).substr(prefix.size());
}
