#include "world/scroll/Face.h"

#include "Pixels.h"
#include "config/Pictured.h"

#include <array>

namespace
{

using Faces = std::array<Face, static_cast<std::size_t>(Land::Ground::北原) + 1>;

Faces ReadFaces()
{
    Faces faces;
    for (Face& face :
         ReadTable<Face>("land_faces", {{Key("ground"), &Face::ground},
                                        {"paper", &Face::paper},
                                        {"wash", &Face::wash},
                                        {"water", &Face::water},
                                        Pictured<Face>({"mountains", &Face::mountains}, "舆图/山/"),
                                        Pictured<Face>({"trees", &Face::trees}, "舆图/草木/"),
                                        Pictured<Face>({"shore", &Face::shore}, "舆图/草木/"),
                                        Pictured<Face>({"yard", &Face::yard}, "舆图/草木/"),
                                        Pictured<Face>({"house", &Face::house}, "舆图/屋/"),
                                        Pictured<Face>({"strewn", &Face::strewn}, "舆图/点缀/"),
                                        Pictured<Face>({"afloat", &Face::afloat}, "舆图/点缀/"),
                                        {"mist", &Face::mist}}))
        faces[static_cast<std::size_t>(face.ground)] = std::move(face);
    return faces;
}

const ReadAtStart atStart([] { Face::Of({}); });

} // namespace

const Face& Face::Of(Land::Ground ground)
{
    static const Faces faces = ReadFaces();
    return faces[static_cast<std::size_t>(ground)];
}

bool ReadCell(std::string_view cell, Face::Dye& dye)
{
    const std::optional<stage::Color> color = stage::ReadColor(cell);
    if (color)
        dye = {*color};
    return color.has_value();
}
