#include "config/Names.h"
#include "config/registries/DungeonName.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

namespace fs = std::filesystem;

namespace
{

using Words = std::set<std::string>;

// What a story or a table puts in brackets, as far as it is only Chinese: "[永安城]".
void CollectMarks(const std::string& text, Words& marks)
{
    for (std::size_t open = text.find('['); open != text.npos; open = text.find('[', open + 1))
    {
        const std::string words = text.substr(open + 1, text.find_first_of("[]", open + 1) - open - 1);
        if (std::ranges::all_of(words, [](unsigned char byte) { return byte >= 0x80; }))
            marks.insert(words);
    }
}

Words AllMarks()
{
    Words marks;
    for (const char* folder : {SOURCE_FOLDER "/src", SOURCE_FOLDER "/assets/tables"})
        for (const auto& file : fs::recursive_directory_iterator(folder))
            if (file.is_regular_file())
            {
                std::ifstream stream(file.path());
                CollectMarks({std::istreambuf_iterator(stream), {}}, marks);
            }
    return marks;
}

template <class... Enum>
Words NamesOf()
{
    Words names;
    const auto add = [&](const auto& members)
    {
        for (const auto member : members)
            names.emplace(NameOf(member));
    };
    (add(Members<Enum>()), ...);
    return names;
}

// Of three letters or more, each of three bytes. Among shorter words too many are alike.
bool DifferInOneLetter(std::string_view one, std::string_view other)
{
    int different = 0;
    for (std::size_t at = 0; at < one.size() && one.size() == other.size(); at += 3)
        different += one.substr(at, 3) != other.substr(at, 3);
    return one.size() >= 9 && different == 1;
}

} // namespace

// Any words may stand in brackets, so the game can't tell [永安诚] from prose.
TEST(Marks, NoNameIsMisspelt)
{
    Words names = NamesOf<ItemIndex, CharacterIndex, CityIndex, SecretPlaceIndex, SkillIndex, StateIndex>();
    for (const SecretPlaceIndex dungeon : Members<SecretPlaceIndex>())
        names.emplace(DungeonName(dungeon));
    const Words meantSo = {"九黎剑", "骷髅兄"};
    for (const std::string& mark : AllMarks())
        for (const std::string& name : names)
            EXPECT_FALSE(DifferInOneLetter(mark, name) && !names.contains(mark) && !meantSo.contains(mark))
                << "[" << mark << "], or " << name << "?";
}
