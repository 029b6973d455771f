#include "world/painting/LandFace.h"

#include "Pixels.h"
#include "config/Pictured.h"

#include <array>

namespace
{

using Faces = std::array<LandFace, static_cast<std::size_t>(Land::Ground::北原) + 1>;

Faces ReadFaces()
{
    Faces faces;
    for (LandFace& face : ReadTable<LandFace>(
             "land_faces", {{Key("ground"), &LandFace::ground},
                            {"paper", &LandFace::paper},
                            {"wash", &LandFace::wash},
                            {"water", &LandFace::water},
                            Pictured<LandFace>({"mountains", &LandFace::mountains}, "舆图/山/"),
                            Pictured<LandFace>({"trees", &LandFace::trees}, "舆图/草木/"),
                            Pictured<LandFace>({"shore", &LandFace::shore}, "舆图/草木/"),
                            Pictured<LandFace>({"yard", &LandFace::yard}, "舆图/草木/"),
                            Pictured<LandFace>({"house", &LandFace::house}, "舆图/屋/"),
                            Pictured<LandFace>({"strewn", &LandFace::strewn}, "舆图/点缀/"),
                            Pictured<LandFace>({"afloat", &LandFace::afloat}, "舆图/点缀/"),
                            {"mist", &LandFace::mist}}))
        faces[static_cast<std::size_t>(face.ground)] = std::move(face);
    return faces;
}

const ReadAtStart atStart([] { LandFace::Of({}); });

} // namespace

const LandFace& LandFace::Of(Land::Ground ground)
{
    static const Faces faces = ReadFaces();
    return faces[static_cast<std::size_t>(ground)];
}

bool ReadCell(std::string_view cell, LandFace::Dye& dye)
{
    const std::optional<stage::Color> color = stage::ReadColor(cell);
    if (color)
        dye = {*color};
    return color.has_value();
}
