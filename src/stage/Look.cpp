#include "Look.h"

#include "Leather.h"
#include "Log.h"
#include "Painter.h"
#include "Rows.h"
#include "Svg.h"

#include <algorithm>
#include <cstdio>
#include <tuple>

namespace stage
{

namespace
{

// So many units of the drawings are one of the scene: a grown man is about that tall.
constexpr float unitsPerScene = 270;

using Dress = std::map<std::string, std::string>;

// The tables of the wardrobe, read once.
struct Dresses
{
    std::map<std::string, Dress> byName;
    std::map<std::string, std::string> pigments;
    std::vector<std::vector<std::string>> casts;
    std::vector<std::string> columns, names;

    Dresses()
    {
        const auto rows = Rows("figures/dresses.tsv");
        if (!rows.empty())
            columns = rows[0];
        for (std::size_t i = 1; i < rows.size(); ++i)
        {
            const std::string& name = rows[i][0];
            if (name.find_first_of("*/") == std::string::npos)
                names.push_back(name);
            Dress& dress = byName[name];
            for (std::size_t column = 1; column < columns.size(); ++column)
                if (!rows[i][column].empty())
                    dress[columns[column]] = rows[i][column];
        }
        for (const auto& row : Rows("figures/pigments.tsv"))
            pigments[row[0]] = row.back();
        casts = Rows("figures/casts.tsv");
    }
};

const Dresses& TheDresses()
{
    static const Dresses dresses;
    return dresses;
}

// The same on every machine.
std::uint32_t Hash(std::string_view text)
{
    std::uint32_t hash = 2166136261u;
    for (const char letter : text)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return hash ^ hash >> 15;
}

// One of "发髻|马尾|披发", always the same for the same name.
std::string Choice(const std::string& cell, const std::string& name, const std::string& column)
{
    const std::vector<std::string> options = Split(cell, '|');
    return options[Hash(name + column) % options.size()];
}

// The row for a name: its own, that of the longest beginning it shares with one, or of
// the first pattern ("*婆婆") whose letters it holds.
std::string RowFor(const std::string& name)
{
    const auto& byName = TheDresses().byName;
    for (std::size_t length = name.size(); length > 0; --length)
        if (const std::string beginning = name.substr(0, length); byName.contains(beginning))
            return beginning;
    std::string longest;
    for (const auto& [row, dress] : byName)
        if (row[0] == '*' && row.size() > longest.size() && name.find(row.substr(1)) != std::string::npos)
            longest = row;
    return longest;
}

// What a row says, over what the row it is like says.
void Collect(const std::string& row, const std::string& name, Dress& dress, std::vector<std::string>& roles)
{
    const auto found = TheDresses().byName.find(row);
    if (found == TheDresses().byName.end() || roles.size() > 8)
    {
        Log::Error("figures/dresses.tsv has no row \"", row, "\" for ", name);
        return;
    }
    roles.push_back(row);
    if (const auto like = found->second.find("like"); like != found->second.end())
        Collect(Choice(like->second, name, "like"), name, dress, roles);
    for (const auto& [column, cell] : found->second)
        dress[column] = Choice(cell, name, column);
}

std::uint32_t Hex(const std::string& text)
{
    return static_cast<std::uint32_t>(std::strtoul(text.c_str() + 1, nullptr, 16));
}

std::string HexText(Color color)
{
    const auto byte = [](float value)
    {
        return static_cast<unsigned>(std::lround(std::clamp(value, 0.f, 1.f) * 255));
    };
    char text[8];
    std::snprintf(text, sizeof text, "#%02x%02x%02x", byte(color.r), byte(color.g), byte(color.b));
    return text;
}

Color Mix(Color a, Color b, float share)
{
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share};
}

std::string Number(float value)
{
    char text[24];
    std::snprintf(text, sizeof text, "%.3f", static_cast<double>(value));
    return text;
}

// A piece of a drawing, in its own units, so many pixels wide.
Pixels Render(const std::string& shapes, const Rect& view, int width)
{
    const std::string wide = Number(view.width), high = Number(view.height);
    return RenderSvg("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + wide + "\" height=\"" + high +
                         "\" viewBox=\"" + Number(view.x) + " " + Number(view.y) + " " + wide + " " + high +
                         "\">" + shapes + "</svg>",
                     width);
}

// The pixels that aren't empty, as columns and rows.
Rect Inked(const Pixels& pixels)
{
    int left = pixels.width, top = pixels.height, right = 0, bottom = 0;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
            if (pixels.At(x, y) >> 24)
            {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = std::max(bottom, y + 1);
            }
    if (right <= left)
        return {};
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
            static_cast<float>(bottom - top)};
}

Pixels Cropped(const Pixels& pixels, const Rect& to)
{
    Pixels part(static_cast<int>(to.width), static_cast<int>(to.height));
    for (int y = 0; y < part.height; ++y)
        std::copy_n(&pixels.data[static_cast<std::size_t>(y + static_cast<int>(to.y)) * pixels.width +
                                 static_cast<std::size_t>(to.x)],
                    part.width, &part.At(0, y));
    return part;
}

void Include(Rect& bounds, Vec2 point)
{
    if (bounds.Empty() && bounds == Rect{})
        bounds = {point.x, point.y, 1e-6f, 1e-6f};
    const float right = std::max(bounds.x + bounds.width, point.x),
                top = std::max(bounds.y + bounds.height, point.y);
    bounds.x = std::min(bounds.x, point.x);
    bounds.y = std::min(bounds.y, point.y);
    bounds.width = right - bounds.x;
    bounds.height = top - bounds.y;
}

} // namespace

std::shared_ptr<const Look> Look::Of(const std::string& name, const std::vector<std::string>& skins,
                                     const HueShift& shift)
{
    // Those of whom no figure is left make room once there are many.
    constexpr std::size_t most = 128;
    using Key = std::tuple<std::string, std::vector<std::string>, float, float, float, float, bool>;
    static std::map<Key, std::shared_ptr<const Look>> looks;
    const Key key{name, skins, shift.hue, shift.saturation, shift.value, shift.grey, shift.invert};
    if (const auto found = looks.find(key); found != looks.end())
        return found->second;
    if (looks.size() >= most)
        std::erase_if(looks, [](const auto& look) { return look.second.use_count() == 1; });
    return looks[key] = std::shared_ptr<const Look>(new Look(name, skins, shift));
}

std::vector<std::string> Look::Names()
{
    return TheDresses().names;
}

bool Look::HasSkin(const std::string& name, const std::string& skin)
{
    const auto& byName = TheDresses().byName;
    return byName.contains(RowFor(name) + "/" + skin) || byName.contains("/" + skin);
}

Look::Look(const std::string& name, const std::vector<std::string>& skins, const HueShift& shift_)
    : shift(shift_)
{
    Dress dress;
    const std::string row = RowFor(name);
    Collect(row, name, dress, roles);
    const auto& byName = TheDresses().byName;
    for (const std::string& skin : skins)
    {
        const std::string own = row + "/" + skin;
        std::vector<std::string> more;
        if (byName.contains(own) || byName.contains("/" + skin))
            Collect(byName.contains(own) ? own : "/" + skin, name, dress, more);
        else
            Log::Warning("\"", name, "\" has no skin \"", skin, "\"");
        roles.insert(roles.begin(), more.begin(), more.end());
    }
    Wear(dress, name);
    AddArt();
    AddTracks();
    std::vector<bool> all(rig->Parts().size(), true);
    bounds = BoundsIf(all);
}

void Look::Wear(const Dress& dress, const std::string& name)
{
    const auto value = [&](const char* column) -> std::string
    {
        const auto found = dress.find(column);
        return found == dress.end() ? "" : found->second;
    };
    rig = &Rig::Named(value("rig"));
    size = value("size").empty() ? 1 : std::strtof(value("size").c_str(), nullptr);
    build.assign(rig->Parts().size(), {1, 1});
    if (!value("build").empty())
    {
        if (const auto* stretches = rig->Build(value("build")))
            build = *stretches;
        else
            Log::Error("\"", name, "\" has an unknown build: ", value("build"));
    }
    for (const std::string& column : TheDresses().columns)
    {
        const std::string cell = value(column.c_str());
        if (cell.empty() || cell == "-" || column == "name" || column == "like" || column == "rig" ||
            column == "build" || column == "size")
            continue;
        if (column[0] == '&')
            dyes[column.substr(1)] = cell;
        else
            for (const std::string& garment : Split(cell, '+'))
                if (rig->HasGarment(garment))
                    garments.push_back(garment);
                else
                    Log::Error("\"", name, "\" wears what isn't in the wardrobe: ", garment);
    }
}

void Look::AddArt()
{
    std::vector<std::string> names;
    for (std::size_t i = 0; i < rig->Parts().size(); ++i)
    {
        const std::string& name = rig->Parts()[i].art;
        const auto known = std::find(names.begin(), names.end(), name);
        artOfPart.push_back(static_cast<int>(known - names.begin()));
        if (known != names.end())
            continue;
        names.push_back(name);
        std::string shapes;
        for (const std::string& garment : garments)
            shapes += Dyed(rig->Piece(garment, name));
        Art art;
        if (!shapes.empty())
        {
            art.drawing = "<g transform=\"scale(" + Number(build[i].x) + " " + Number(build[i].y) +
                          ")\" stroke=\"" + DyeOf("ink") +
                          "\" stroke-width=\"2.6\" stroke-linejoin=\"round\" stroke-linecap=\"round\">" +
                          shapes + "</g>";
            // A first rendering, four units a pixel, tells where there is something.
            constexpr float reach = 240, coarse = 4;
            const Rect inked = Inked(Render(art.drawing, {-reach, -reach, reach * 2, reach * 2},
                                            static_cast<int>(reach * 2 / coarse)));
            art.box = {(inked.x - 1) * coarse - reach, (inked.y - 1) * coarse - reach,
                       (inked.width + 2) * coarse, (inked.height + 2) * coarse};
        }
        arts.push_back(std::move(art));
    }
}

std::string Look::Dyed(const std::string& piece) const
{
    std::string dyed;
    std::size_t from = 0;
    for (std::size_t at; (at = piece.find('&', from)) != std::string::npos;)
    {
        const std::size_t end = piece.find(';', at);
        dyed += piece.substr(from, at - from) + DyeOf(piece.substr(at + 1, end - at - 1));
        from = end + 1;
    }
    return dyed + piece.substr(from);
}

// "robe" is what the look says of it, maybe by the name of a pigment or another dye;
// "robe-deep" and "robe-pale" are its shades.
std::string Look::DyeOf(const std::string& name) const
{
    const std::size_t dash = name.find('-');
    std::string value = name.substr(0, dash);
    for (int steps = 0; steps < 8 && value[0] != '#'; ++steps)
    {
        const auto &named = dyes.find(value), &pigment = TheDresses().pigments.find(value);
        if (named != dyes.end() && named->second != value)
            value = named->second;
        else if (pigment != TheDresses().pigments.end())
            value = pigment->second;
        else
            break;
    }
    if (value.empty() || value[0] != '#')
    {
        Log::Error("\"", roles.empty() ? "" : roles.front(), "\" is dyed with an unknown pigment: ", value);
        value = "#808080";
    }
    const Color color = Color::Hex(Hex(value));
    if (name.ends_with("-deep"))
        return HexText(color * Color{0.66f, 0.62f, 0.64f});
    if (name.ends_with("-pale"))
        return HexText(Mix(color, Color::Hex(0xfff0cf), 0.42f));
    return value;
}

void Look::AddTracks()
{
    // Its own ways go first, then those of what it wears (the weapon comes last there),
    // then its rig's.
    std::vector<std::string> ways = roles;
    ways.insert(ways.end(), garments.rbegin(), garments.rend());
    ways.push_back(rig->Name());

    stand.resize(rig->Parts().size());
    for (const std::string& way : ways)
        for (const auto& cast : TheDresses().casts)
        {
            const std::vector<std::string> whose = Split(cast[0], ' ');
            if (std::find(whose.begin(), whose.end(), way) == whose.end() || Find(cast[1]))
                continue;
            const Motion* motion = rig->Move(cast[2]);
            if (!motion)
            {
                Log::Error("figures/casts.tsv: ", way, " can't move like ", cast[2]);
                continue;
            }
            tracks.push_back({cast[1], motion, EventsOf(cast[1], *motion, cast[3])});
            if (cast[1] == "stand")
                motion->Apply(0, stand);
        }
}

// "0@0.2 1@0.45" sets them for this look; else they are the motion's own marks. Where
// neither names one that the rules wait for, it comes at a sensible time.
std::vector<Look::Event> Look::EventsOf(const std::string& track, const Motion& motion,
                                        const std::string& cell)
{
    const std::string name = track == "effect" ? track : track + "_effect";
    std::vector<Event> events;
    for (const std::string& word : Split(cell, ' '))
        if (const std::size_t at = word.find('@'); at != std::string::npos)
            events.push_back({std::strtof(word.c_str() + at + 1, nullptr), name, std::atoi(word.c_str())});
    if (events.empty())
        for (const Motion::Mark& mark : motion.marks)
            events.push_back({mark.time, name, mark.value});
    const bool awaited = track == "attack" || track == "hurt" || track == "prop" || track == "effect" ||
                         track.starts_with("skill");
    if (events.empty() && awaited)
        events.push_back({motion.seconds * 0.5f, name, 0});
    if (track == "prop" && events.size() == 1)
        events.push_back({motion.seconds * 0.9f, name, 1});
    for (Event& event : events)
        event.time = std::clamp(event.time, 0.f, motion.seconds);
    std::stable_sort(events.begin(), events.end(),
                     [](const Event& a, const Event& b) { return a.time < b.time; });
    return events;
}

const Look::Track* Look::Find(std::string_view track) const
{
    const auto found =
        std::find_if(tracks.begin(), tracks.end(), [&](const Track& t) { return t.name == track; });
    return found == tracks.end() ? nullptr : &*found;
}

// From each part's own units, y down, to where `root` leads.
void Look::PlaceParts(const Affine& root, const Pose& pose, Places& to) const
{
    to.resize(pose.size());
    for (const int index : rig->ParentsFirst())
    {
        const auto i = static_cast<std::size_t>(index);
        const Rig::Part& part = rig->Parts()[i];
        const Joint& joint = pose[i];
        const Vec2 stretch = build[part.parent < 0 ? i : static_cast<std::size_t>(part.parent)];
        const Vec2 hinge{part.joint.x * stretch.x, part.joint.y * stretch.y};
        const Place parent = part.parent < 0 ? Place{root} : to[static_cast<std::size_t>(part.parent)];
        to[i] = {parent.affine * Affine::Move({hinge.x + joint.x, hinge.y - joint.y}) *
                     Affine::Turn(-joint.turn),
                 parent.alpha * joint.alpha};
    }
}

Rect Look::BoundsIf(const std::vector<bool>& counted) const
{
    const float unit = size / unitsPerScene;
    PlaceParts(Affine::Scale(unit, -unit), stand, places);
    Rect covered;
    for (std::size_t i = 0; i < places.size(); ++i)
    {
        const Art& art = arts[static_cast<std::size_t>(artOfPart[i])];
        if (!counted[i] || art.drawing.empty())
            continue;
        for (const float x : {art.box.x, art.box.x + art.box.width})
            for (const float y : {art.box.y, art.box.y + art.box.height})
                Include(covered, places[i].affine({x, y}));
    }
    return covered;
}

Rect Look::BoundsOf(std::string_view part) const
{
    std::vector<bool> counted(rig->Parts().size());
    if (const int index = rig->Find(part); index >= 0)
        counted[static_cast<std::size_t>(index)] = true;
    return BoundsIf(counted);
}

Look::Cut Look::MakeCut(const Art& art, float pixelsPerUnit) const
{
    if (art.drawing.empty())
        return {};
    const int width = static_cast<int>(std::ceil(art.box.width * pixelsPerUnit));
    const float scale = static_cast<float>(width) / art.box.width;
    Pixels pixels = Render(art.drawing, art.box, width);
    Rect inked = Inked(pixels);
    if (inked.Empty())
        return {};
    // An empty border keeps turned edges smooth.
    inked = Rect{inked.x - 1, inked.y - 1, inked.width + 2, inked.height + 2}.Cut(
        {0, 0, static_cast<float>(pixels.width), static_cast<float>(pixels.height)});
    ShineThrough(pixels, scale);
    pixels = Cropped(pixels, inked);
    PicturePtr picture = Pictures::Make(std::move(pixels));
    if (shift != HueShift{})
        picture = Pictures::Shifted(picture, shift);
    return {picture,
            {art.box.x + inked.x / scale, art.box.y + inked.y / scale, inked.width / scale,
             inked.height / scale}};
}

// Pictures for half a step up in size are shown a little smaller than they are, so that
// lines stay sharp and walking nearer doesn't draw everything anew.
const std::vector<Look::Cut>& Look::Cuts(float pixelsPerUnit) const
{
    const int step =
        static_cast<int>(std::ceil(std::log2(std::clamp(pixelsPerUnit, 0.05f, 6.f)) * 2 - 0.05f));
    std::vector<Cut>& cuts = cutsBySize[step];
    if (cuts.empty())
        for (const Art& art : arts)
            cuts.push_back(MakeCut(art, std::exp2(static_cast<float>(step) / 2)));
    return cuts;
}

void Look::Paint(Painter& painter, const Affine& place, const Pose& pose, Color tint) const
{
    const float unit = size / unitsPerScene;
    const Affine root = place * Affine::Scale(unit, -unit);
    const auto& cuts = Cuts(std::sqrt(std::abs(root.Determinant())));
    PlaceParts(root, pose, places);
    for (std::size_t i = 0; i < places.size(); ++i)
    {
        const Cut& cut = cuts[static_cast<std::size_t>(artOfPart[i])];
        const Joint& joint = pose[i];
        if (!cut.picture || places[i].alpha <= 0)
            continue;
        const float shade = rig->Parts()[i].shade;
        const Affine turned = joint.wide == 1 && joint.high == 1
                                  ? places[i].affine
                                  : places[i].affine * Affine::Scale(joint.wide, joint.high);
        // Pictures stand upright in a world whose y points up.
        const Rect& box = cut.box;
        painter.Draw(cut.picture, turned * Affine::Scale(1, -1),
                     {box.x, -box.y - box.height, box.width, box.height},
                     tint * Color{shade, shade, shade, places[i].alpha});
    }
}

} // namespace stage
