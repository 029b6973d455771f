#include "world/events/EventLook.h"

#include "Costume.h"
#include "Picture.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"

std::string EventLook::PictureOf(std::string_view name)
{
    return name.empty() ? "" : "UIResource/地图事件/" + std::string(name);
}

std::string EventLook::Missing(const std::string& picture, const std::string& figure)
{
    if (!picture.empty() && !stage::Pictures::Exists(picture))
        return "picture: there is no " + picture;
    const bool isThere = figure.empty() || stage::Costume::Exists(figure);
    return isThere ? "" : "figure: dresses.tsv has no \"" + figure + "\"";
}

EventLook EventLook::Of(const EnemyGroup& group)
{
    const EnemyData* leader = group.LeaderEnemy();
    if (!leader)
        return {};
    return {.figure = leader->look,
            .title = group.GetEnemyGroupGradeName(titleSize),
            .mutant = leader->mutantFlag};
}

bool EventLook::Shines() const
{
    using enum Manner;
    return manner == Floats || manner == Gleams || manner == Throbs;
}

bool ReadCell(std::string_view cell, EventLook::Manner& manner)
{
    constexpr std::string_view names[] = {"still",  "glints", "floats", "gleams",
                                          "whirls", "throbs", "drifts", "swoons"};
    const auto name = std::ranges::find(names, cell);
    manner = static_cast<EventLook::Manner>(name - names);
    return name != std::end(names);
}
