#include "model/MutantAtrribute.h"

#include "Find.h"
#include "Random.h"
#include "config/Table.h"
#include "model/TierValue.h"

#include <map>

struct Mutation
{
    int place = 0;
    AttributeType attribute{};
    TierValue value;
};

// By `place`, the number that saves store.
static const std::map<int, Mutation>& Mutations()
{
    static const auto mutations = []
    {
        std::map<int, Mutation> found;
        for (const Mutation& row : ReadTable<Mutation>("mutants", {{Key("place"), &Mutation::place},
                                                                   {"attribute", &Mutation::attribute},
                                                                   {"value", &Mutation::value}}))
            found.emplace(row.place, row);
        return found;
    }();
    return mutations;
}

static const ReadAtStart atStart([] { Mutations(); });

MutantAtrribute MutantAtrribute::GetRandomMutantAttribute()
{
    const int drawn = stage::Random::Int(static_cast<int>(Mutations().size()));
    return {Mutations().empty() ? 0 : std::next(Mutations().begin(), drawn)->first};
}

std::optional<AttributeEntry> MutantAtrribute::GetAttributeEntry(int level) const
{
    const Mutation* mutation = stage::Find(Mutations(), index);
    return mutation ? std::optional(AttributeEntry{mutation->attribute, mutation->value.At(level)})
                    : std::nullopt;
}
