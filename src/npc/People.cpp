#include "Find.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "npc/CharacterData.h"

namespace
{

// What the people of some places have in common. CharacterIndex numbers them place by place, so a row holds
// for everybody after the `last` of the row before, up to its own `last`.
struct Places
{
    CharacterIndex last{};
    int favorability = 0;
    float giftRate = 1;
    std::optional<CarryItemType> wares;
};

struct Person : CharacterData
{
    bool wares = true;
};

constexpr int waresEach = 15;

std::vector<Places> ReadPlaces()
{
    return ReadTable<Places>("people_places", {{Key("last"), &Places::last},
                                               {"favorability", &Places::favorability},
                                               {"giftRate", &Places::giftRate},
                                               {"wares", [](Places& row) -> CarryItemType&
                                                {
                                                    return row.wares.emplace();
                                                }}});
}

std::vector<Person> ReadPeople()
{
    return ReadThings<Person>("people", {{Key("name"), &Person::index},
                                         {"realName", &Person::realName},
                                         {"sex", &Person::sex},
                                         {"likes", &Person::likeItems},
                                         {"carries", &Person::carryItems},
                                         {"restocks", &Person::carryRefreshItems},
                                         {"favorability", &Person::initialFavorability},
                                         {"recruitAt", &Person::recruitFavorability},
                                         {"wares", &Person::wares},
                                         {"presents", &Person::canGivePresent},
                                         {"introduction", &Person::introduction}});
}

// True for members that are nobody: Null, and those that mark where the people of a place begin and end.
bool IsMark(CharacterIndex index)
{
    const std::string_view name = NameOf(index);
    return index == CharacterIndex::Null || name.ends_with("_起始") || name.ends_with("_结尾");
}

// Everybody in CharacterIndex: people whose row is missing or wrong get the default values.
std::vector<Person> Everybody()
{
    std::vector<Person> people = ReadPeople();
    for (const CharacterIndex index : Members<CharacterIndex>())
        if (!IsMark(index) && std::ranges::find(people, index, &Person::index) == people.end())
            people.emplace_back().index = index;
    return people;
}

} // namespace

const std::map<CharacterIndex, CharacterData>& CharacterData::All()
{
    static const auto all = []
    {
        std::map<CharacterIndex, CharacterData> people;
        const auto places = ReadPlaces();
        for (Person& person : Everybody())
        {
            const auto home = std::ranges::lower_bound(places, person.index, {}, &Places::last);
            if (home != places.end())
            {
                person.initialFavorability += home->favorability;
                person.giftRate = home->giftRate;
                if (home->wares && person.wares)
                    person.carryItemTypeList.assign(waresEach, *home->wares);
            }
            people.emplace(person.index, std::move(person));
        }
        return people;
    }();
    return all;
}

static const ReadAtStart atStart([] { CharacterData::All(); });

const CharacterData* CharacterData::Of(CharacterIndex index)
{
    return stage::Find(All(), index);
}
