#include "config/registries/DungeonName.h"

#include "config/Table.h"

#include <map>

std::string_view DungeonName(SecretPlaceIndex dungeon)
{
    struct Row
    {
        SecretPlaceIndex dungeon{};
        std::string title;
    };
    static const auto titles = []
    {
        std::map<SecretPlaceIndex, std::string> found;
        for (Row& row : ReadTable<Row>("dungeons", {{Key("name"), &Row::dungeon}, {"title", &Row::title}}))
            found.emplace(row.dungeon, std::move(row.title));
        return found;
    }();
    const auto title = titles.find(dungeon);
    return title == titles.end() ? std::string_view() : title->second;
}

static const ReadAtStart atStart([] { DungeonName({}); });
