#include "Cutout.h"

#include "Costume.h"
#include "Find.h"
#include "Leather.h"
#include "Log.h"
#include "PictureCache.h"
#include "Resources.h"
#include "Rig.h"
#include "Rows.h"
#include "Svg.h"
#include "Time.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cmath>
#include <set>
#include <sstream>
#include <utility>

namespace stage
{

namespace
{

enum class Kind
{
    Leather,
    Soft, // flashes or drifts: without an outline, and its dye shines into the air around it
    Thin, // burns or splashes: without any edge
    Light
};

struct Shape
{
    std::string drawing;
    Rect box; // y down
    Kind kind;
};

void Expect(const auto& known, const std::string& word, const std::string& where)
{
    if (!known.contains(word))
        Log::Error(where, ": unknown here: ", word);
}

std::map<std::string, Shape> ReadShapes(const std::string& file)
{
    pugi::xml_document document;
    constexpr unsigned keepDyes = pugi::parse_default & ~pugi::parse_escapes;
    if (const auto result = document.load_string(Resources::Text(file).c_str(), keepDyes); !result)
        Log::Error(file, " is broken at byte ", result.offset, ": ", result.description());
    static const std::map<std::string, Kind> kinds{
        {"", Kind::Leather}, {"soft", Kind::Soft}, {"thin", Kind::Thin}, {"light", Kind::Light}};
    static const std::set<std::string> attributes{"id", "class", "data-box", "transform"},
        dyes{"glow", "core", "ink"};
    std::map<std::string, Shape> shapes;
    for (const pugi::xml_node& group : document.child("svg").children("g"))
    {
        const std::string name = group.attribute("id").value(), where = file + ": " + name,
                          cut = group.attribute("class").value();
        for (const pugi::xml_attribute& attribute : group.attributes())
            Expect(attributes, attribute.name(), where);
        Expect(kinds, cut, where);
        Shape& shape = shapes[name];
        Rect& box = shape.box;
        std::istringstream numbers(group.attribute("data-box").value());
        for (float* number : {&box.x, &box.y, &box.width, &box.height})
        {
            std::string text;
            numbers >> text;
            *number = NumberIn(text, where);
        }
        if (box.Empty())
            Log::Error(where, ": its data-box is empty");
        const Kind* kind = Find(kinds, cut);
        shape.kind = kind ? *kind : Kind::Leather;
        if (shape.kind == Kind::Soft)
            box = {box.x - haloReach, box.y - haloReach, box.width + 2 * haloReach,
                   box.height + 2 * haloReach};
        std::ostringstream text;
        for (const pugi::xml_node& child : group.children())
            child.print(text, "", pugi::format_raw | pugi::format_no_escapes);
        Dyed(text.str(),
             [&](const std::string& dye)
             {
                 Expect(dyes, dye.substr(0, dye.find('-')), where);
                 return dye;
             });
        shape.drawing = std::string(R"(<g stroke=")") + (shape.kind == Kind::Leather ? "&ink;" : "none") +
                        R"(" stroke-width="1.3" stroke-linejoin="round" stroke-linecap="round">)" +
                        text.str() + "</g>";
    }
    return shapes;
}

Cutout Cut(const Shape& shape, const std::string& glow, const std::string& core, float scale)
{
    static const Costume palette("人", {}); // for the puppets' ink
    const auto colorOf = [&](std::string dye)
    {
        if (dye.starts_with("glow") || dye.starts_with("core"))
            dye.replace(0, 4, dye[0] == 'g' ? glow : core);
        return palette.Dye(dye);
    };
    Pixels pixels = RenderSvg(Dyed(shape.drawing, colorOf), shape.box, scale);
    if (shape.kind == Kind::Leather)
        ShineThrough(pixels, scale / 2.7f);
    else if (shape.kind == Kind::Soft)
        ShineAround(pixels, *ReadColor(colorOf("glow").substr(1)), scale);
    else if (shape.kind == Kind::Thin)
        Thin(pixels, scale);
    const float width = static_cast<float>(pixels.width) / scale,
                height = static_cast<float>(pixels.height) / scale;
    return {Pictures::Make(std::move(pixels)), {shape.box.x, -shape.box.y - height, width, height}};
}

} // namespace

Cutout Cutout::Of(const std::string& name, const std::string& glow, const std::string& core,
                  float pixelsPerUnit)
{
    static const auto shapes = ReadShapes("figures/shows/cutouts.svg");
    static std::map<std::tuple<std::string, std::string, std::string, int>, Cutout> kept;
    static std::size_t bytes = 0, bytesInFrame = 0;
    static auto frame = Time::Frames();

    const Shape* shape = Find(shapes, name);
    if (!shape)
    {
        Log::Error("figures/shows/cutouts.svg lacks the shape ", name);
        return {};
    }
    // A cutout has at most so many pixels, so that making it is hardly felt. Shown larger it is stretched,
    // but most are soon gone.
    const float mostPixels = shape->kind == Kind::Light ? 80 * 80 : 230 * 230;
    const float finest = std::sqrt(mostPixels / (shape->box.width * shape->box.height));
    const int step = static_cast<int>(std::min(std::round(std::log2(std::max(pixelsPerUnit, 0.1f)) * 2),
                                               std::floor(std::log2(finest) * 2)));
    if (const Cutout* cut = Find(kept, std::tuple(name, glow, core, step)))
        return *cut;

    constexpr std::size_t mostInAFrame = 64 << 10;
    if (std::exchange(frame, Time::Frames()) != Time::Frames())
        bytesInFrame = 0;
    if (bytesInFrame > mostInAFrame)
        return {};
    if (constexpr std::size_t most = 3 << 20; bytes > most * idleRoomFactor)
    {
        kept.clear();
        bytes = 0;
    }
    const Cutout cut = Cut(*shape, glow, core, std::exp2(static_cast<float>(step) / 2));
    const std::size_t made = static_cast<std::size_t>(cut.picture->Width()) * cut.picture->Height() * 4;
    bytes += made;
    bytesInFrame += made;
    return kept[{name, glow, core, step}] = cut;
}

} // namespace stage
