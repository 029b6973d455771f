#include "Look.h"

#include "Costume.h"
#include "Leather.h"
#include "Log.h"
#include "Painter.h"
#include "PictureCache.h"
#include "Rows.h"
#include "Svg.h"
#include "Workers.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <mutex>
#include <tuple>

namespace stage
{

namespace
{

// Units of the drawings in one unit of the scene, which is about the height of a grown man.
constexpr float unitsPerScene = 270;

// Guards the looks and their pictures, since scenes are also prepared in the background.
std::recursive_mutex workshop;

struct Cast
{
    std::string track, motion, events;
};

// What figures/casts.tsv says of somebody, of a weapon or of a rig.
const std::vector<Cast>& CastsOf(const std::string& whose)
{
    static const auto casts = []
    {
        std::map<std::string, std::vector<Cast>> read;
        for (const auto& row : Rows("figures/casts.tsv", 4))
            for (const std::string& name : Split(row[0], ' '))
                read[name].push_back({row[1], row[2], row[3]});
        return read;
    }();
    static const std::vector<Cast> none;
    const auto found = casts.find(whose);
    return found == casts.end() ? none : found->second;
}

std::string Number(float value)
{
    char text[24];
    std::snprintf(text, sizeof text, "%.3f", static_cast<double>(value));
    return text;
}

// Multiplies the width of the outlines: small figures need thick ones, close-ups thin ones. An element with
// a stroke colour of its own is a cut or a cord, and keeps its width.
std::string WithPen(const std::string& drawing, float width)
{
    constexpr std::string_view attribute = " stroke-width=\"";
    std::string drawn;
    std::size_t from = 0;
    for (std::size_t at; (at = drawing.find(attribute, from)) != std::string::npos;)
    {
        const std::size_t begin = drawing.rfind('<', at), end = drawing.find('>', at);
        at += attribute.size();
        drawn += drawing.substr(from, at - from);
        from = drawing.find('"', at);
        const std::size_t own = drawing.find(" stroke=\"", begin);
        drawn += own < end ? drawing.substr(at, from - at)
                           : Number(std::strtof(drawing.c_str() + at, nullptr) * width);
    }
    return drawn + drawing.substr(from);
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

// By names and skins.
using Looks = std::map<std::pair<std::string, std::vector<std::string>>, std::shared_ptr<const Look>>;

Looks& TheLooks()
{
    static Looks looks;
    return looks;
}

} // namespace

bool Look::IsKnown(const std::string& name)
{
    const std::lock_guard lock(workshop);
    return TheLooks().contains({name, {}});
}

std::shared_ptr<const Look> Look::Of(const std::string& name, const std::vector<std::string>& skins)
{
    const std::lock_guard lock(workshop);
    Looks& looks = TheLooks();
    const Looks::key_type key{name, skins};
    if (const auto found = looks.find(key); found != looks.end())
        return found->second;

    // When all looks take too much memory, those that no figure wears are dropped.
    constexpr std::size_t most = 4 << 20;
    std::size_t bytes = 0;
    for (const auto& [other, look] : looks)
        bytes += look->Bytes();
    if (bytes > most * idleRoomFactor)
        std::erase_if(looks, [](const auto& look) { return look.second.use_count() == 1; });
    return looks[key] = std::shared_ptr<const Look>(new Look(name, Costume(name, skins)));
}

std::shared_ptr<const Look> Look::Alone(const std::string& name, const std::vector<std::string>& skins)
{
    const std::lock_guard lock(workshop);
    return std::shared_ptr<const Look>(new Look(name, Costume(name, skins)));
}

std::size_t Look::Bytes() const
{
    std::size_t bytes = 0;
    for (const Art& art : arts)
        bytes += art.drawing.size();
    for (const CutSet& drawn : sizes)
        for (const Cut& cut : drawn.cuts)
            if (cut.picture)
                bytes += static_cast<std::size_t>(cut.picture->Width()) * cut.picture->Height() * 4;
    return bytes;
}

Look::Look(const std::string& name, const Costume& costume) : rig(&Rig::Named(costume.Cell("rig")))
{
    if (const std::string cell = costume.Cell("size"); !cell.empty())
        size = NumberIn(cell, "figures/dresses.tsv: " + name);
    build.assign(rig->Parts().size(), {1, 1});
    if (const std::string cell = costume.Cell("build"); !cell.empty())
    {
        if (const auto* stretches = rig->FindBuild(cell))
            build = *stretches;
        else
            Log::Error("\"", name, "\" has an unknown build: ", cell);
    }
    for (const std::string& garment : costume.Garments())
        if (!rig->HasGarment(garment))
            Log::Error("\"", name, "\" wears what isn't in the wardrobe: ", garment);
    AddArt(costume);
    AddTracks(costume);
    AddBody();
}

void Look::AddArt(const Costume& costume)
{
    const std::vector<std::string> garments = costume.Garments();
    std::vector<std::string> names;
    for (std::size_t i = 0; i < rig->Parts().size(); ++i)
    {
        const std::string& name = rig->Parts()[i].art;
        const auto known = std::find(names.begin(), names.end(), name);
        artOfPart.push_back(static_cast<int>(known - names.begin()));
        if (known != names.end())
            continue;
        names.push_back(name);
        Art art;
        const Vec2 stretch = build[i];
        for (const std::string& garment : garments)
            if (const Rig::Piece* piece = rig->Find(garment, name))
            {
                art.drawing += Dyed(piece->shapes, [&](const std::string& dye) { return costume.Dye(dye); });
                Include(art.box, {piece->box.x * stretch.x, piece->box.y * stretch.y});
                Include(art.box, {(piece->box.x + piece->box.width) * stretch.x,
                                  (piece->box.y + piece->box.height) * stretch.y});
            }
        if (!art.drawing.empty())
            art.drawing = "<g transform=\"scale(" + Number(stretch.x) + " " + Number(stretch.y) +
                          ")\" stroke=\"" + costume.Dye("ink") +
                          "\" stroke-linejoin=\"round\" stroke-linecap=\"round\">" + art.drawing + "</g>";
        arts.push_back(std::move(art));
    }
}

void Look::AddTracks(const Costume& costume)
{
    // A track comes from the first of these that has it: the costume's rows, then its garments from the
    // last, which is the weapon, to the first, then its rig.
    std::vector<std::string> ways = costume.Rows();
    const std::vector<std::string> garments = costume.Garments();
    ways.insert(ways.end(), garments.rbegin(), garments.rend());
    ways.push_back(rig->Name());

    for (const Rig::Part& part : rig->Parts())
        stand.push_back({.alpha = part.hidden ? 0.f : 1.f});
    for (const std::string& way : ways)
        for (const Cast& cast : CastsOf(way))
        {
            if (Find(cast.track))
                continue;
            const Motion* motion = rig->FindMotion(cast.motion);
            if (!motion)
            {
                Log::Error("figures/casts.tsv: ", way, " can't move like ", cast.motion);
                continue;
            }
            tracks.push_back({cast.track, motion, EventsOf(cast.track, *motion, cast.events)});
            if (cast.track == "stand")
                motion->Apply(0, stand);
        }
    rest = stand;
    if (const Track* track = Find("rest"))
        track->motion->Apply(0, rest);
}

// The cell sets a track's events ("0@0.2 1@0.45"); if it is empty, the motion's marks do. If there are none
// either, a track whose event the rules wait for gets one halfway. "prop" needs two: if it has only one, the
// other comes near its end.
std::vector<Look::Event> Look::EventsOf(const std::string& track, const Motion& motion,
                                        const std::string& cell)
{
    const std::string where = "figures/casts.tsv: " + track;
    std::vector<Event> events;
    for (const std::string& word : Split(cell, ' '))
        if (const std::size_t at = word.find('@'); at != std::string::npos)
            events.push_back({NumberIn(word.substr(at + 1), where),
                              static_cast<int>(NumberIn(word.substr(0, at), where))});
    if (events.empty())
        for (const Motion::Mark& mark : motion.marks)
            events.push_back({mark.time, mark.value});
    const bool awaited = track == "attack" || track == "prop" || track.starts_with("skill");
    if (events.empty() && awaited)
        events.push_back({motion.seconds * 0.5f, 0});
    if (track == "prop" && events.size() == 1)
        events.push_back({motion.seconds * 0.9f, 1});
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

// Finds each part's mapping from its own units, y down, to the coordinates that `root` maps to.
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
        const Vec2 moved{joint.x * stretch.x, -joint.y * stretch.y};
        to[i] = {parent.affine * Affine::Move(hinge + moved) * Affine::Turn(-joint.turn),
                 parent.alpha * joint.alpha};
    }
}

Rect Look::BoundsIf(const std::vector<bool>& counted, const Pose& pose) const
{
    const float unit = size / unitsPerScene;
    PlaceParts(Affine::Scale(unit, -unit), pose, places);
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

Rect Look::BoundsAfter(const Track& track) const
{
    Pose pose = stand;
    track.motion->Apply(track.motion->seconds, pose);
    std::vector<bool> seen;
    for (const Joint& joint : pose)
        seen.push_back(joint.alpha > 0);
    const std::lock_guard lock(workshop);
    return BoundsIf(seen, pose);
}

void Look::AddBody()
{
    std::vector<bool> counted, framed;
    for (const Rig::Part& part : rig->Parts())
    {
        counted.push_back(!part.outsideBounds);
        framed.push_back(!part.outsideBounds || part.ornament);
    }
    boundsWithOrnaments = BoundsIf(framed, stand);
    bounds = BoundsIf(counted, stand);
    for (std::size_t i = 0; i < places.size(); ++i)
        if (const Art& art = arts[static_cast<std::size_t>(artOfPart[i])]; counted[i] && !art.drawing.empty())
            body.emplace_back(places[i].affine.Inverse(), art.box);
}

bool Look::Covers(Vec2 point) const
{
    return bounds.Contains(point) && std::any_of(body.begin(), body.end(), [&](const auto& part)
                                                 { return part.second.Contains(part.first(point)); });
}

Rect Look::BoundsOf(std::string_view part) const
{
    std::vector<bool> counted(rig->Parts().size());
    if (const int index = rig->Find(part); index >= 0)
        counted[static_cast<std::size_t>(index)] = true;
    return BoundsIf(counted, stand);
}

// Limited in size, so that most faces are about equally large. Long beards are cut off.
Rect Look::Face() const
{
    const Rect head = BoundsOf("head");
    const float side = std::min(std::max(head.width, head.height) * 1.04f, 0.47f * size);
    const float low = head.height > side ? head.y + head.height - side * 0.98f : head.Centre().y - side / 2;
    return {head.Centre().x - side / 2, low, side, side};
}

Look::Cut Look::MakeCut(const Art& art, float pixelsPerUnit) const
{
    if (art.drawing.empty())
        return {};
    const float pen = std::clamp(std::pow(pixelsPerUnit, -0.36f), 0.5f, 1.25f);
    const std::string group = "<g stroke-width=\"2.6\">" + art.drawing + "</g>";
    Pixels pixels = RenderSvg(WithPen(group, pen), art.box, pixelsPerUnit);
    Rect inked = InkedPart(pixels);
    if (inked.Empty())
        return {};
    // An empty border keeps turned edges smooth.
    inked = Rect{inked.x - 1, inked.y - 1, inked.width + 2, inked.height + 2}.Overlap(
        {0, 0, static_cast<float>(pixels.width), static_cast<float>(pixels.height)});
    pixels = Cropped(pixels, inked);
    ShineThrough(pixels, pixelsPerUnit);
    return {Pictures::Make(std::move(pixels)),
            {art.box.x + inked.x / pixelsPerUnit, art.box.y + inked.y / pixelsPerUnit,
             inked.width / pixelsPerUnit, inked.height / pixelsPerUnit}};
}

// Sizes are rounded up to steps, each √2 times the one before. So pictures are usually shown a little
// reduced, which keeps lines sharp, and a figure that comes nearer needs new ones only at each step.
const std::vector<Look::Cut>& Look::Cuts(float pixelsPerUnit) const
{
    const int step =
        static_cast<int>(std::ceil(std::log2(std::clamp(pixelsPerUnit, 0.05f, 6.f)) * 2 - 0.05f));
    const auto known =
        std::find_if(sizes.begin(), sizes.end(), [&](const CutSet& drawn) { return drawn.step == step; });
    if (known != sizes.end())
    {
        std::swap(*known, sizes.front());
        return sizes.front().cuts;
    }

    // As many sizes as may be on the stage at once: in the world, in a list, on a sheet.
    constexpr std::size_t most = 3;
    if (sizes.size() == most)
        sizes.pop_back();
    std::vector<Cut> cuts(arts.size());
    Workers::Share(static_cast<int>(arts.size()),
                   [&](int index)
                   {
                       const auto i = static_cast<std::size_t>(index);
                       cuts[i] = MakeCut(arts[i], std::exp2(static_cast<float>(step) / 2));
                   });
    sizes.insert(sizes.begin(), {step, std::move(cuts)});
    return sizes.front().cuts;
}

void Look::Paint(Painter& painter, const Affine& place, const Pose& pose, Color tint,
                 std::string_view only) const
{
    const std::lock_guard lock(workshop);
    const int top = only.empty() ? -1 : rig->Find(only);
    const auto isWanted = [&](int part)
    {
        while (part != top && part >= 0)
            part = rig->Parts()[static_cast<std::size_t>(part)].parent;
        return part == top;
    };
    const float unit = size / unitsPerScene;
    const Affine root = place * Affine::Scale(unit, -unit);
    const auto& cuts = Cuts(std::sqrt(std::abs(root.Determinant())));
    PlaceParts(root, pose, places);
    for (std::size_t i = 0; i < places.size(); ++i)
    {
        const Cut& cut = cuts[static_cast<std::size_t>(artOfPart[i])];
        const Joint& joint = pose[i];
        if (!cut.picture || places[i].alpha <= 0 || !isWanted(static_cast<int>(i)))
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
