#include "story/CityPeople.h"

#include "config/Table.h"
#include "config/registries/CharacterConfig.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "story/Condition.h"

#include <optional>

static bool ReadCell(std::string_view cell, std::optional<Condition>& condition)
{
    return ReadCell(cell, condition.emplace());
}

namespace
{

struct Presence
{
    CityIndex place{};
    std::vector<CharacterIndex> who;
    Condition when;
    std::optional<Condition> memberToo; // when they are there although they are members of the party

    bool Holds(CharacterIndex person) const
    {
        return !GameParty::IsCharacterInTeam(person) || (memberToo && memberToo->Holds());
    }
};

const std::vector<Presence>& Presences()
{
    static const auto presences = ReadTable<Presence>("city_people", {{"place", &Presence::place},
                                                                      {"who", &Presence::who},
                                                                      {"when", &Presence::when},
                                                                      {"memberToo", &Presence::memberToo}});
    return presences;
}

const ReadAtStart atStart([] { Presences(); });

} // namespace

std::vector<GameCharacter*> PeoplePresent()
{
    std::vector<GameCharacter*> people;
    for (const Presence& presence : Presences())
    {
        if (presence.place != GameParty::CityIndex() || !presence.when.Holds())
            continue;
        for (const CharacterIndex person : presence.who)
            if (GameCharacter* character = CharacterConfig::GetGameCharacter(person);
                character && presence.Holds(person))
                people.push_back(character);
    }
    return people;
}

std::optional<CityIndex> WhereToMeet(CharacterIndex who)
{
    const std::vector<CityIndex>& known = GameParty::ExploredCity();
    const auto waits = [&](const Presence& presence)
    {
        return std::ranges::count(presence.who, who) > 0 && std::ranges::count(known, presence.place) > 0 &&
               presence.when.Holds() && !GameParty::IsCharacterInTeam(who);
    };
    const auto here = std::ranges::find_if(Presences(), waits);
    return here == Presences().end() ? std::nullopt : std::optional(here->place);
}
