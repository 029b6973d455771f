#include "foundation/effects/PictureLife.h"

#include "Mote.h"
#include "Object.h"
#include "Picture.h"
#include "Templates.h"
#include "config/Table.h"

using namespace stage;

namespace
{

struct Life
{
    std::string what; // a layout
    std::vector<float> at;
    float size = 1;
    std::vector<std::string> pictures; // "场景/厅堂/" means all of that folder

    bool IsIn(std::string_view picture) const
    {
        return std::ranges::any_of(
            pictures, [picture](const std::string& name)
            { return name.ends_with('/') ? picture.starts_with(name) : picture == name; });
    }
};

// Also one that an epilogue shows, or a battle in a dungeon, in a way of its own.
bool IsPicture(const std::string& name)
{
    if (name.ends_with('/'))
        return !Pictures::In("UIResource/" + name).empty();
    constexpr std::pair<std::string_view, std::string_view> others[] = {{"谢幕/", ""},
                                                                        {"战场/远景/", "副本背景/"}};
    return Pictures::Exists("UIResource/" + name) ||
           std::ranges::any_of(others,
                               [&](const auto& other)
                               {
                                   const auto& [shown, from] = other;
                                   return name.starts_with(shown) &&
                                          Pictures::Exists("UIResource/" + std::string(from) +
                                                           name.substr(shown.size()));
                               });
}

std::string Problem(const Life& life)
{
    if (life.at.size() % 2 != 0)
        return "a point lacks its y";
    const auto missing = std::ranges::find_if_not(life.pictures, IsPicture);
    return missing == life.pictures.end() ? "" : "pictures: there is no \"" + *missing + "\"";
}

const std::vector<Life>& Lives()
{
    static const auto lives = ReadTable<Life>(
        "picture_life",
        {{"what", &Life::what}, {"at", &Life::at}, {"size", &Life::size}, {"pictures", &Life::pictures}},
        Problem);
    return lives;
}

const ReadAtStart atStart([] { Lives(); });

// No two lamps flicker alike.
void Shift(Object& life, float phase)
{
    life.ForEach(
        [phase](Object& part)
        {
            if (Mote* mote = part.Find<Mote>())
                mote->phase += phase;
        });
}

} // namespace

void BringToLife(Object& object, std::string_view picture, Vec2 corner, float pixel, const Rect& part)
{
    float phase = std::abs(corner.x);
    for (const Life& life : Lives())
        if (life.IsIn(picture))
            for (std::size_t i = 0; i < life.at.size(); i += 2)
            {
                const Vec2 point{life.at[i], life.at[i + 1]};
                phase += 0.382f;
                if (!part.Contains(point))
                    continue;
                Object& made = Templates::Make("Prefab/生息/" + life.what, object);
                made.position = corner + Vec2{point.x, -point.y} * pixel;
                made.scale = {life.size * pixel, life.size * pixel};
                Shift(made, phase);
            }
}
