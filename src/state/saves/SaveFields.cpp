#include "state/saves/SaveFields.h"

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

void SaveReader::ReadPos(GridPos& pos)
{
    for (json.Open('{'); json.More('}');)
    {
        const std::string_view name = json.Name();
        if (name == "x")
            Read(pos.x);
        else if (name == "y")
            Read(pos.y);
        else
            json.Skip();
    }
}
