#include "Rig.h"

#include "Find.h"
#include "Log.h"
#include "Resources.h"
#include "Rows.h"
#include "Svg.h"

#include <pugixml.hpp>

#include <algorithm>
#include <memory>
#include <sstream>

namespace stage
{

namespace
{

float Eased(Motion::Ease ease, float share)
{
    switch (ease)
    {
    case Motion::Ease::Soft:
        return share * share * (3 - 2 * share);
    case Motion::Ease::Fast:
        return share * share * share;
    case Motion::Ease::Still:
        return share < 1 ? 0.f : 1.f;
    case Motion::Ease::Even:
        break;
    }
    return share;
}

const std::map<std::string, Motion::Ease, std::less<>> easeNames{{"soft", Motion::Ease::Soft},
                                                                 {"fast", Motion::Ease::Fast},
                                                                 {"even", Motion::Ease::Even},
                                                                 {"still", Motion::Ease::Still}};

const std::map<std::string, float Joint::*, std::less<>> channelNames{
    {"turn", &Joint::turn}, {"x", &Joint::x},       {"y", &Joint::y},
    {"wide", &Joint::wide}, {"high", &Joint::high}, {"alpha", &Joint::alpha}};

Motion::Curve& CurveOf(Motion& motion, int part, float Joint::* channel)
{
    for (Motion::Curve& curve : motion.curves)
        if (curve.part == part && curve.channel == channel)
            return curve;
    return motion.curves.emplace_back(Motion::Curve{part, channel, {}});
}

// The box that a piece covers, found by rendering it at four units to a pixel, with grey for every dye.
Rect Measured(const std::string& piece)
{
    constexpr float reach = 240, coarse = 4;
    const std::string grey = Dyed(piece, [](const std::string&) { return "#808080"; });
    const Rect inked = InkedPart(RenderSvg("<g stroke=\"#000000\" stroke-width=\"4\">" + grey + "</g>",
                                           {-reach, -reach, reach * 2, reach * 2}, 1 / coarse));
    return {(inked.x - 1) * coarse - reach, (inked.y - 1) * coarse - reach, (inked.width + 2) * coarse,
            (inked.height + 2) * coarse};
}

std::string Inside(const pugi::xml_node& node)
{
    std::ostringstream text;
    for (const pugi::xml_node& child : node.children())
        child.print(text, "", pugi::format_raw | pugi::format_no_escapes);
    return text.str();
}

} // namespace

std::string Dyed(const std::string& shapes, const std::function<std::string(const std::string&)>& colorOf)
{
    std::string dyed;
    std::size_t from = 0;
    for (std::size_t at; (at = shapes.find('&', from)) != std::string::npos;)
    {
        const std::size_t end = std::min(shapes.find(';', at), shapes.size());
        dyed += shapes.substr(from, at - from) + colorOf(shapes.substr(at + 1, end - at - 1));
        from = std::min(end + 1, shapes.size());
    }
    return dyed + shapes.substr(from);
}

void Motion::Apply(float time, Pose& pose) const
{
    for (const Curve& curve : curves)
    {
        float& value = pose[static_cast<std::size_t>(curve.part)].*curve.channel;
        const float stand = value;
        const auto at = [&](const Key& key)
        {
            return key.fromStand ? stand + key.value : key.value;
        };
        std::size_t next = 0;
        while (next < curve.keys.size() && curve.keys[next].time <= time)
            ++next;
        if (next == 0)
            value = at(curve.keys.front());
        else if (next == curve.keys.size())
            value = at(curve.keys.back());
        else
        {
            const Key &from = curve.keys[next - 1], &to = curve.keys[next];
            const float share = Eased(to.ease, (time - from.time) / (to.time - from.time));
            value = at(from) + (at(to) - at(from)) * share;
        }
    }
}

const Rig& Rig::Named(const std::string& name)
{
    static std::map<std::string, std::unique_ptr<const Rig>> rigs;
    std::unique_ptr<const Rig>& rig = rigs[name];
    if (!rig)
        rig.reset(new Rig(name));
    return *rig;
}

Rig::Rig(const std::string& name_) : name(name_)
{
    const std::string folder = "figures/" + name;
    ReadParts(folder);
    for (const std::string& file : Resources::In(folder, ".svg"))
        ReadWardrobe(file + ".svg");
    for (const Part& part : parts)
        if (!part.art.empty() &&
            std::ranges::none_of(wardrobe, [&](const auto& worn) { return worn.second.contains(part.art); }))
            Log::Error(folder, "/parts.tsv: ", part.name, " has an art that no garment shows: ", part.art);
    ReadMotions(folder);
}

// The columns part, parent, x, y, art, shade, beyond; then one for each build.
void Rig::ReadParts(const std::string& folder)
{
    constexpr std::size_t plain = 7;
    const auto rows = Rows(folder + "/parts.tsv", plain);
    for (std::size_t i = 1; i < rows.size(); ++i)
    {
        const auto& row = rows[i];
        const std::string where = folder + "/parts.tsv: " + row[0];
        parts.push_back({row[0],
                         -1,
                         {NumberIn(row[2], where), NumberIn(row[3], where)},
                         row[4],
                         row[5].empty() ? 1 : NumberIn(row[5], where),
                         !row[6].empty(),
                         row[6] == "worn",
                         row[6] == "hidden"});
        for (std::size_t column = plain; column < row.size(); ++column)
        {
            Vec2 stretch{1, 1};
            if (const auto numbers = Split(row[column], ' '); numbers.size() == 2)
                stretch = {NumberIn(numbers[0], where), NumberIn(numbers[1], where)};
            else if (!row[column].empty())
                Log::Error(where, ": a build is two numbers, not ", row[column]);
            builds[rows[0][column]].push_back(stretch);
        }
    }
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (const std::string& parent = rows[i + 1][1];
            !parent.empty() && (parts[i].parent = Find(parent)) < 0)
            Log::Error(folder, "/parts.tsv: ", parts[i].name, " hangs on an unknown part: ", parent);

    std::vector<bool> placed(parts.size());
    for (bool found = true; found;)
    {
        found = false;
        for (std::size_t i = 0; i < parts.size(); ++i)
            if (const int parent = parts[i].parent;
                !placed[i] && (parent < 0 || placed[static_cast<std::size_t>(parent)]))
            {
                placed[i] = found = true;
                parentsFirst.push_back(static_cast<int>(i));
            }
    }
}

// The file's outer groups are garments, named by `id`. A group in them is what the garment shows on parts
// whose art is its `class`, drawn around the joint at 0, 0. The transforms of both are ignored: they only
// arrange the sheet for its viewer. `data-like` names a garment above, which provides what this one lacks.
void Rig::ReadWardrobe(const std::string& file)
{
    pugi::xml_document document;
    const std::string text = Resources::Text(file);
    constexpr unsigned keepDyes = pugi::parse_default & ~pugi::parse_escapes;
    if (const auto result = document.load_string(text.c_str(), keepDyes); !result)
    {
        Log::Error(file, " is broken at byte ", result.offset, ": ", result.description());
        return;
    }
    for (const pugi::xml_node& garment : document.child("svg").children("g"))
    {
        auto& pieces = wardrobe[garment.attribute("id").value()];
        for (const pugi::xml_node& piece : garment.children("g"))
        {
            const std::string art = piece.attribute("class").value();
            pieces[art].shapes += Inside(piece);
            if (art.empty() || std::ranges::find(parts, art, &Part::art) == parts.end())
                Log::Error(file, ": ", garment.attribute("id").value(), " is worn on no part: ", art);
        }
        const std::string model = garment.attribute("data-like").value();
        if (const auto like = wardrobe.find(model); like != wardrobe.end())
            pieces.insert(like->second.begin(), like->second.end());
        else if (!model.empty())
            Log::Error(file, ": ", garment.attribute("id").value(), " is like no garment above it: ", model);
    }
}

// A line with a name and seconds begins a motion; the indented ones below are its keys:
//     劈 0.7
//         0.2   nearArm 150  torso ~-8
//         0.3!  nearArm 20 fast  root.x 12
// A key begins with its time; a ! behind that, which may have a number, sets a mark. Then come parts with
// their degrees, or with the value of another channel (root.x). ~ adds a value to how the figure stands; a
// word behind a value (fast) is the easing on the way to it.
void Rig::ReadMotions(const std::string& folder)
{
    const std::string file = folder + "/motions.txt";
    Motion* motion = nullptr;
    int number = 0;
    for (const std::string& line : Split(Resources::Text(file), '\n'))
    {
        ++number;
        if (line.find_first_not_of(" \t") == std::string::npos || line[0] == '#')
            continue;
        const std::string where = file + ":" + std::to_string(number);
        if (line[0] != ' ')
        {
            std::istringstream words(line);
            std::string title, seconds = "1";
            words >> title >> seconds;
            motion = &motions[title];
            motion->seconds = std::max(NumberIn(seconds, where), 0.05f);
        }
        else if (motion)
            ReadKeys(line, *motion, where);
    }
}

void Rig::ReadKeys(std::string_view line, Motion& motion, const std::string& where)
{
    std::istringstream words{std::string(line)};
    std::string word;
    words >> word;
    const std::size_t mark = word.find('!');
    const float time = NumberIn(word.substr(0, mark), where);
    if (mark != std::string::npos)
        motion.marks.push_back({time, static_cast<int>(NumberIn(word.substr(mark + 1), where))});

    Motion::Key* last = nullptr;
    while (words >> word)
    {
        if (const auto ease = easeNames.find(word); ease != easeNames.end() && last)
        {
            last->ease = ease->second;
            continue;
        }
        const std::size_t dot = word.find('.');
        const int part = Find(word.substr(0, dot));
        const auto channel = channelNames.find(dot == std::string::npos ? "turn" : word.substr(dot + 1));
        std::string value;
        words >> value;
        if (part < 0 || channel == channelNames.end() || value.empty())
        {
            Log::Error(where, ": no such part or channel: ", word);
            continue;
        }
        const bool fromStand = value[0] == '~';
        auto& keys = CurveOf(motion, part, channel->second).keys;
        keys.push_back({time, NumberIn(value.substr(fromStand), where), Motion::Ease::Soft, fromStand});
        last = &keys.back();
    }
}

int Rig::Find(std::string_view part) const
{
    const auto found =
        std::find_if(parts.begin(), parts.end(), [&](const Part& p) { return p.name == part; });
    return found == parts.end() ? -1 : static_cast<int>(found - parts.begin());
}

const Rig::Piece* Rig::Find(const std::string& garment, const std::string& art) const
{
    const auto worn = wardrobe.find(garment);
    if (worn == wardrobe.end())
        return nullptr;
    const auto piece = worn->second.find(art);
    if (piece == worn->second.end())
        return nullptr;
    if (piece->second.box.Empty())
        piece->second.box = Measured(piece->second.shapes);
    return &piece->second;
}

const std::vector<Vec2>* Rig::FindBuild(const std::string& build) const
{
    return stage::Find(builds, build);
}

const Motion* Rig::FindMotion(const std::string& motion) const
{
    return stage::Find(motions, motion);
}

} // namespace stage
