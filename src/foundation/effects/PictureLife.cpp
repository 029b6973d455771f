#include "foundation/effects/PictureLife.h"

#include "Mote.h"
#include "Object.h"
#include "Picture.h"
#include "Templates.h"
#include "config/Table.h"

using namespace stage;

namespace
{

const std::string layouts = "Prefab/生息/";

struct PictureLife
{
    std::string picture; // "场景/厅堂/" means all of that folder
    std::vector<MovingThing> life;

    bool IsOf(std::string_view shown) const
    {
        return picture.ends_with('/') ? shown.starts_with(picture) : shown == picture;
    }
};

// Whether the table may name this picture. An epilogue, the night on the road and a battle in a dungeon show
// some pictures in a way of their own: the table names those by one of the prefixes in `others`.
bool IsPicture(const std::string& name)
{
    if (name.ends_with('/'))
        return !Pictures::In("UIResource/" + name).empty();
    constexpr std::pair<std::string_view, std::string_view> others[] = {
        {"谢幕/", ""}, {"夜/", ""}, {"战场/远景/", "副本背景/"}};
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

const std::vector<PictureLife>& Lives()
{
    static const auto lives = ReadTable<PictureLife>(
        "picture_life", {{Key("picture"), &PictureLife::picture}, {"life", &PictureLife::life}},
        [](const PictureLife& row)
        { return IsPicture(row.picture) ? "" : "there is no picture \"" + row.picture + "\""; });
    return lives;
}

const ReadAtStart atStart([] { Lives(); });

// So that a picture's lamps don't all flicker alike.
void Shift(Object& life, float phase)
{
    life.ForEach(
        [phase](Object& part)
        {
            if (Mote* mote = part.Find<Mote>())
                mote->phase += phase;
        });
}

void Add(Object& object, const std::vector<MovingThing>& life, Vec2 corner, float pixel, const Rect& part)
{
    for (const MovingThing& one : life)
        for (const Vec2 point : one.at)
        {
            if (!part.Contains(point))
                continue;
            Object& made = Templates::Make(layouts + one.what, object);
            made.position = corner + Vec2{point.x, -point.y} * pixel;
            made.scale = {one.size * pixel, one.size * pixel};
            Shift(made, std::abs(corner.x) + 0.0137f * point.x + 0.0091f * std::abs(point.y));
        }
}

bool ReadPoint(std::string_view word, Vec2& point)
{
    const std::size_t comma = word.find(',');
    return ReadCell(word.substr(0, comma), point.x) && ReadCell(word.substr(comma + 1), point.y);
}

bool ReadName(std::string_view word, MovingThing& one)
{
    const std::size_t times = word.find('*');
    one.what = word.substr(0, times);
    return Templates::Exists(layouts + one.what) &&
           (times == word.npos || ReadCell(word.substr(times + 1), one.size));
}

} // namespace

bool ReadCell(std::string_view cell, std::vector<MovingThing>& life)
{
    life.clear();
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        const bool isPoint = word.find(',') != word.npos;
        if (isPoint ? life.empty() || !ReadPoint(word, life.back().at.emplace_back())
                    : !ReadName(word, life.emplace_back()))
            return false;
    }
    return std::ranges::none_of(life, [](const MovingThing& one) { return one.at.empty(); });
}

void BringToLife(Object& object, std::string_view picture, Vec2 corner, float pixel, const Rect& part)
{
    for (const PictureLife& row : Lives())
        if (row.IsOf(picture))
            Add(object, row.life, corner, pixel, part);
    for (const std::vector<MovingThing>* life : LifeByStory(picture))
        Add(object, *life, corner, pixel, part);
}
