#include "Picture.h"
#include "config/Table.h"
#include "foundation/effects/PictureLife.h"
#include "story/Condition.h"

namespace
{

struct PictureChange
{
    std::string picture;
    Condition when;
    std::vector<MovingThing> life;
};

std::string Problem(const PictureChange& change)
{
    const bool exists = stage::Pictures::Exists("UIResource/" + change.picture);
    return exists ? "" : "there is no picture \"" + change.picture + "\"";
}

const std::vector<PictureChange>& Changes()
{
    static const auto changes = ReadTable<PictureChange>("picture_changes",
                                                         {{"picture", &PictureChange::picture},
                                                          {"when", &PictureChange::when},
                                                          {"life", &PictureChange::life}},
                                                         Problem);
    return changes;
}

const ReadAtStart atStart([] { Changes(); });

} // namespace

std::vector<const std::vector<MovingThing>*> LifeByStory(std::string_view picture)
{
    std::vector<const std::vector<MovingThing>*> life;
    for (const PictureChange& change : Changes())
        if (change.picture == picture && change.when.Holds())
            life.push_back(&change.life);
    return life;
}
