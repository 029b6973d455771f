#include "config/DisplayName.h"

#include "config/Table.h"

#include <map>

std::string_view DisplayName(CharacterIndex character)
{
    return character == CharacterIndex::zud ? "弈长风" : NameOf(character);
}

std::string_view DisplayName(SecretPlaceIndex dungeon)
{
    struct Dungeon
    {
        SecretPlaceIndex index{};
        std::string title;
    };
    static const auto titles = []
    {
        std::map<SecretPlaceIndex, std::string> found;
        for (Dungeon& row :
             ReadTable<Dungeon>("dungeons", {{"name", &Dungeon::index}, {"title", &Dungeon::title}}))
            found[row.index] = std::move(row.title);
        return found;
    }();
    const auto title = titles.find(dungeon);
    return title == titles.end() ? std::string_view() : title->second;
}
