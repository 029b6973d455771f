#include "Show.h"

#include "Costume.h"
#include "Find.h"
#include "Log.h"
#include "Resources.h"
#include "Rows.h"

#include <iterator>
#include <set>
#include <sstream>

namespace stage
{

namespace
{

using Shows = std::map<std::string, Show>;
using Words = std::vector<std::string>;

// "天降 0.7 0@0.1 雷击1@0.12": its name, its seconds, its events and its sounds.
Show Begun(const Words& words, const std::string& where)
{
    Show show;
    for (std::size_t i = 1; i < words.size(); ++i)
        if (const std::size_t at = words[i].find('@'); at != std::string::npos)
        {
            const std::string what = words[i].substr(0, at);
            const float time = NumberIn(words[i].substr(at + 1), where);
            if (what.find_first_not_of("0123456789") == std::string::npos)
                show.events.push_back({time, static_cast<int>(NumberIn(what, where)), ""});
            else
                show.events.push_back({time, 0, what});
        }
        else
            show.seconds = NumberIn(words[i], where);
    return show;
}

// A swarm, or with + before its name all those of an earlier show.
void AddLine(Show& show, const Swarm& line, const Shows& earlier, const std::string& where)
{
    if (line.shape[0] != '+')
        return show.swarms.push_back(line);
    const Show* inner = Find(earlier, line.shape.substr(1));
    if (!inner || inner == &show)
        return Log::Error(where, ": no such show above: ", line.shape);
    for (const Swarm& swarm : inner->swarms)
        show.swarms.push_back(swarm.Within(line, inner->seconds));
}

Shows ReadShows(const std::string& file)
{
    Shows shows;
    Show* show = nullptr;
    int number = 0;
    for (const std::string& line : Split(Resources::Text(file), '\n'))
    {
        const std::string where = file + ":" + std::to_string(++number);
        std::istringstream text(line);
        const Words words(std::istream_iterator<std::string>(text), {});
        if (words.empty() || words[0][0] == '#')
            continue;
        if (line[0] != ' ')
            show = &(shows[words[0]] = Begun(words, where));
        else if (show)
            AddLine(*show, Swarm(words, where), shows, where);
    }
    return shows;
}

// The columns name, show, glow, core, size, delay.
Show Staged(Show show, const Words& row)
{
    const std::string where = "figures/shows/effects.tsv: " + row[0];
    const float delay = NumberIn(row[5], where), size = row[4].empty() ? 1 : NumberIn(row[4], where);
    for (const std::string& dye : {row[2], row[3]})
        if (!dye.empty() && !Costume::Pigment(dye))
            Log::Error(where, " is dyed with an unknown pigment: ", dye);
    show.seconds += delay;
    for (Show::Event& event : show.events)
        event.time += delay;
    for (Swarm& swarm : show.swarms)
    {
        swarm = swarm.Changed(delay, size);
        if (!swarm.glow.empty())
            continue;
        swarm.glow = row[2];
        swarm.core = row[3];
    }
    return show;
}

Shows ReadEffects()
{
    const Shows shows = ReadShows("figures/shows/shows.txt");
    const auto rows = Rows("figures/shows/effects.tsv", 6);
    Shows effects;
    for (std::size_t i = 1; i < rows.size(); ++i)
        if (const Show* show = Find(shows, rows[i][1]))
            effects[rows[i][0]] = Staged(*show, rows[i]);
        else
            Log::Error("figures/shows/effects.tsv: ", rows[i][0], " has no such show: ", rows[i][1]);
    return effects;
}

} // namespace

Show Show::Varied(unsigned lot) const
{
    Show varied = *this;
    for (Swarm& swarm : varied.swarms)
        swarm.Vary(lot);
    return varied;
}

const Shows& Show::All()
{
    static const Shows all = ReadEffects();
    return all;
}

const Show& Show::Named(const std::string& name)
{
    static std::set<std::string> missed;
    static const Show nothing{.seconds = 0.3f};
    if (const Show* show = Find(All(), name))
        return *show;
    if (missed.insert(name).second)
        Log::Error("figures/shows/effects.tsv lacks the effect \"", name, "\"");
    return nothing;
}

} // namespace stage
