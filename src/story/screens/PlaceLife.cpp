#include "story/screens/PlaceLife.h"

#include "Picture.h"
#include "config/Table.h"
#include "story/Condition.h"

namespace
{

struct PlaceChange
{
    std::string picture;
    Condition when;
    std::vector<Stirring> life;
};

std::string Problem(const PlaceChange& change)
{
    const bool exists = stage::Pictures::Exists("UIResource/" + change.picture);
    return exists ? "" : "there is no picture \"" + change.picture + "\"";
}

const std::vector<PlaceChange>& Changes()
{
    static const auto changes = ReadTable<PlaceChange>(
        "place_changes",
        {{"picture", &PlaceChange::picture}, {"when", &PlaceChange::when}, {"life", &PlaceChange::life}},
        Problem);
    return changes;
}

const ReadAtStart atStart([] { Changes(); });

} // namespace

std::vector<const std::vector<Stirring>*> LifeByStory(std::string_view picture)
{
    std::vector<const std::vector<Stirring>*> life;
    for (const PlaceChange& change : Changes())
        if (change.picture == picture && change.when.Holds())
            life.push_back(&change.life);
    return life;
}
