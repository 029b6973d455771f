#include "world/events/MapGate.h"

#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/Direction.h"
#include "story/Wording.h"
#include "world/events/MapVerbs.h"

namespace
{

std::string Problem(const MapGate& gate)
{
    if (!Parse<CityIndex>(gate.entrance) && !Parse<SecretPlaceIndex>(gate.entrance))
        return gate.entrance + " is neither a city nor a dungeon";
    return MarkProblem(gate.says);
}

const std::vector<MapGate>& Gates()
{
    static const auto gates = ReadTable<MapGate>("map_gates",
                                                 {{Key("entrance"), &MapGate::entrance},
                                                  {Key("when"), &MapGate::when},
                                                  {"says", &MapGate::says},
                                                  {"speaker", &MapGate::speaker},
                                                  {"stepBack", &MapGate::stepBack},
                                                  {"script", &MapGate::script}},
                                                 Problem);
    return gates;
}

const ReadAtStart atStart([] { Gates(); });

} // namespace

const MapGate* MapGate::Before(std::string_view entrance)
{
    for (const MapGate& gate : Gates())
        if (gate.entrance == entrance && gate.when.Holds())
            return &gate;
    return nullptr;
}

Script MapGate::Meet() const
{
    if (script)
        co_await script.tell();
    if (!says.empty())
        co_await Story::Say(speaker == CharacterIndex::Null ? Story::Leader() : speaker, says);
    if (stepBack)
        co_await Story::Walk(Direction::Down);
}
