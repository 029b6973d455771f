#include "model/MutantAtrribute.h"

#include "config/Table.h"
#include "foundation/ExpandMethod.h"
#include "model/TierValue.h"

struct Mutation
{
    AttributeType attribute{};
    TierValue value;
};

static const std::vector<Mutation>& Mutations()
{
    static const auto mutations =
        ReadTable<Mutation>("mutants", {{"attribute", &Mutation::attribute}, {"value", &Mutation::value}});
    return mutations;
}

static const ReadAtStart atStart([] { Mutations(); });

MutantAtrribute MutantAtrribute::GetRandomMutantAttribute()
{
    return {static_cast<int>(ExpandMethod::RandomIndex(Mutations()))};
}

std::optional<AttributeEntry> MutantAtrribute::GetAttributeEntry(int level) const
{
    if (index < 0 || index >= static_cast<int>(Mutations().size()))
        return std::nullopt;
    const Mutation& mutation = Mutations()[static_cast<std::size_t>(index)];
    return AttributeEntry{mutation.attribute, mutation.value.At(level)};
}
