#include "state/saves/SaveFields.h"

#include <algorithm>
#include <cmath>

void SaveWriter::WritePos(GridPos pos)
{
    json.Open('{');
    json.Name("x");
    json.Whole(pos.x);
    json.Name("y");
    json.Whole(pos.y);
    json.Name("magnitude");
    json.Float(std::hypot(static_cast<float>(pos.x), static_cast<float>(pos.y)));
    json.Close('}');
}

bool SaveReader::SameLetters(std::string_view a, std::string_view b)
{
    const auto small = [](char letter)
    {
        return letter >= 'A' && letter <= 'Z' ? letter - 'A' + 'a' : letter;
    };
    return std::ranges::equal(a, b, {}, small, small);
}

void SaveReader::ReadPos(GridPos& pos)
{
    for (json.Open('{'); json.More('}');)
    {
        const std::string_view name = json.Name();
        if (SameName(name, "x"))
            Read(pos.x);
        else if (SameName(name, "y"))
            Read(pos.y);
        else
            json.Skip();
    }
}
