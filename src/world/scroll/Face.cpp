#include "world/scroll/Face.h"

#include "Pixels.h"
#include "config/Table.h"

#include <array>

namespace
{

using Faces = std::array<Face, static_cast<std::size_t>(Land::Ground::北原) + 1>;

Faces ReadFaces()
{
    Faces faces;
    for (Face& face : ReadTable<Face>("land_faces", {{Key("ground"), &Face::ground},
                                                     {"paper", &Face::paper},
                                                     {"wash", &Face::wash},
                                                     {"water", &Face::water},
                                                     {"mountains", &Face::mountains},
                                                     {"trees", &Face::trees},
                                                     {"shore", &Face::shore},
                                                     {"yard", &Face::yard},
                                                     {"house", &Face::house},
                                                     {"strewn", &Face::strewn},
                                                     {"afloat", &Face::afloat},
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
