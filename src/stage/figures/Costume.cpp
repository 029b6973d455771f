#include "Costume.h"

#include "Find.h"
#include "Log.h"
#include "Pixels.h"
#include "Rows.h"

#include <algorithm>
#include <cstdio>
#include <string_view>

namespace stage
{

namespace
{

using Cells = std::map<std::string, std::string>;

struct Tables
{
    std::vector<std::string> columns, names;
    std::map<std::string, Cells> dresses;
    std::map<std::string, std::string> pigments;

    Tables()
    {
        const auto rows = Rows("figures/dresses.tsv");
        if (!rows.empty())
            columns = rows[0];
        for (std::size_t i = 1; i < rows.size(); ++i)
        {
            const std::string& name = rows[i][0];
            if (name.find_first_of("*/") == std::string::npos)
                names.push_back(name);
            Cells& dress = dresses[name];
            for (std::size_t column = 1; column < columns.size(); ++column)
                if (!rows[i][column].empty())
                    dress[columns[column]] = rows[i][column];
        }
        const auto colours = Rows("figures/pigments.tsv", 2);
        for (std::size_t i = 1; i < colours.size(); ++i)
            if (const std::string& colour = colours[i][1];
                colour.starts_with('#') && ReadColor(std::string_view(colour).substr(1)))
                pigments[colours[i][0]] = colour;
            else
                Log::Error("figures/pigments.tsv: ", colours[i][0], " has no colour like #b5402c");
    }
};

const Tables& TheTables()
{
    static const Tables tables;
    return tables;
}

// The same on every machine.
std::uint32_t Hash(std::string_view text)
{
    std::uint32_t hash = 2166136261u;
    for (const char letter : text)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return hash ^ hash >> 15;
}

std::string Choice(const std::string& cell, const std::string& name, const std::string& column)
{
    const std::vector<std::string> options = Split(cell, '|');
    return options[Hash(name + column) % options.size()];
}

// The row found for a name, and the rest of the name behind the part that matched.
struct Found
{
    std::string row, rest;
};

Found RowFor(const std::string& name)
{
    const auto& dresses = TheTables().dresses;
    for (std::size_t length = name.size(); length > 0; --length)
        if (const std::string beginning = name.substr(0, length); dresses.contains(beginning))
            return {beginning, name.substr(length)};
    if (const std::size_t line = name.find('_'); line != std::string::npos)
        return RowFor(name.substr(line + 1));
    Found longest;
    for (const auto& [row, cells] : dresses)
    {
        const std::size_t at = row[0] == '*' ? name.find(row.substr(1)) : std::string::npos;
        if (at != std::string::npos && row.size() > longest.row.size())
            longest = {row, name.substr(at + row.size() - 1)};
    }
    return longest;
}

// "" if there is none.
std::string SkinRow(const std::string& row, const std::string& skin)
{
    for (const std::string& skinned : {row + "/" + skin, "/" + skin})
        if (TheTables().dresses.contains(skinned))
            return skinned;
    return {};
}

bool IsGarment(const std::string& column)
{
    return column[0] != '&' && column != "name" && column != "like" && column != "rig" && column != "build" &&
           column != "size";
}

std::string Shade(const std::string& dye, std::string_view shade)
{
    const Color color = ReadColor(std::string_view(dye).substr(1)).value_or(Color{});
    const Color lamp = Color::Hex(0xfff0cf);
    const auto part = [&](float value, float lit, float deep)
    {
        return std::lround((shade == "pale" ? value + (lit - value) * 0.42f : value * deep) * 255);
    };
    char text[16];
    std::snprintf(text, sizeof text, "#%02lx%02lx%02lx", part(color.r, lamp.r, 0.66f),
                  part(color.g, lamp.g, 0.62f), part(color.b, lamp.b, 0.64f));
    return text;
}

} // namespace

Costume::Costume(const std::string& name_, const std::vector<std::string>& skins) : name(name_)
{
    const auto [row, rest] = RowFor(name);
    Put(row, rows);
    std::vector<std::string> named;
    for (const auto& [skin, said] : TheTables().dresses)
        if (skin[0] == '/' && rest.find(skin.substr(1)) != std::string::npos)
            named.push_back(skin);
    // The longest comes last and wins: 九黎剑 is more specific than 剑.
    std::ranges::stable_sort(named, {}, &std::string::size);
    for (const std::string& skin : named)
        Put(skin, rows);
    for (const std::string& skin : skins)
    {
        const std::string skinned = SkinRow(row, skin);
        if (skinned.empty())
        {
            Log::Error("\"", name, "\" has no skin \"", skin, "\"");
            continue;
        }
        std::vector<std::string> over;
        Put(skinned, over);
        rows.insert(rows.begin(), over.begin(), over.end());
    }
}

bool Costume::Exists(const std::string& name)
{
    const auto [row, skin] = RowFor(name);
    return !row.empty() && row[0] != '*' && (skin.empty() || HasSkin(row, skin));
}

std::vector<std::string> Costume::Names()
{
    return TheTables().names;
}

bool Costume::HasSkin(const std::string& name, const std::string& skin)
{
    return !SkinRow(RowFor(name).row, skin).empty();
}

std::optional<Color> Costume::Pigment(const std::string& name)
{
    const std::string* colour = Find(TheTables().pigments, name);
    return colour ? ReadColor(std::string_view(*colour).substr(1)) : std::nullopt;
}

void Costume::Put(const std::string& row, std::vector<std::string>& from)
{
    constexpr std::size_t deepest = 8;
    const auto found = TheTables().dresses.find(row);
    if (found == TheTables().dresses.end() || from.size() > deepest)
    {
        Log::Error("figures/dresses.tsv: \"", name, "\" needs a row \"", row, "\"");
        return;
    }
    from.push_back(row);
    if (const auto like = found->second.find("like"); like != found->second.end())
        Put(Choice(like->second, name, "like"), from);
    for (const auto& [column, cell] : found->second)
        cells[column] = Choice(cell, name, column);
}

std::string Costume::Cell(const std::string& column) const
{
    const auto found = cells.find(column);
    return found == cells.end() || found->second == "-" ? std::string() : found->second;
}

std::vector<std::string> Costume::Garments() const
{
    std::vector<std::string> garments;
    for (const std::string& column : TheTables().columns)
        if (const std::string cell = Cell(column); IsGarment(column) && !cell.empty())
            for (std::string& garment : Split(cell, '+'))
                garments.push_back(std::move(garment));
    return garments;
}

std::string Costume::Dye(const std::string& dye) const
{
    const std::size_t dash = dye.find('-');
    std::string value = dye.substr(0, dash);
    for (int steps = 0; steps < 8 && value[0] != '#'; ++steps)
    {
        const std::string said = Cell("&" + value);
        const auto pigment = TheTables().pigments.find(value);
        if (!said.empty() && said != value)
            value = said;
        else if (pigment != TheTables().pigments.end())
            value = pigment->second;
        else
        {
            Log::Error("\"", name, "\" is dyed with an unknown pigment: ", value);
            value = "#808080";
        }
    }
    return dash == std::string::npos ? value : Shade(value, std::string_view(dye).substr(dash + 1));
}

} // namespace stage
