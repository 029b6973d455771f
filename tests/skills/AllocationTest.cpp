// Sanitizers bring allocators of their own.
#if !__has_feature(address_sanitizer)

#include "Bout.h"
#include "Equipment.h"
#include "config/names/StateIndex.h"
#include "config/names/SuitType.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "model/GameActor.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

static int allocations = 0;

void* operator new(std::size_t size)
{
    allocations++;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}

// A single hit looks at thirty attributes, and the computer player weighs hundreds of hits.
TEST(Attributes, AreReadWithoutAllocating)
{
    for (const auto& [index, data] : ActorConfig::GetInstance().actorDataDic)
    {
        GameActor actor(data);
        for (const ActorFetter& fetter : data.fetterList)
            actor.fetterSkills.push_back(std::make_shared<GameSkill>(fetter.skillIndex));
        for (const ItemIndex piece : ItemConfig::GetSuitParts(SuitType::紫韵套))
            actor.equipmentSlots.addEquipment(MakeItem(piece));
        actor.AddState(StateIndex::剑意, 5);

        const auto types = Members<AttributeType>();
        actor.GetExtraAttr(types.front()); // skills and sets are made when they are first asked for
        const int before = allocations;
        for (const AttributeType type : types)
            actor.GetExtraAttr(type);
        EXPECT_EQ(allocations, before) << NameOf(index);
    }
}

TEST(Attributes, AreReadWithoutAllocatingWhateverIsWorn)
{
    GameActor actor;
    Bout bout;
    bout.Place(actor, {0, 0}, Direction::Right);
    bout.Foe({1, 0}).AddState(StateIndex::中毒);
    EquipByChance(actor);
    const auto types = Members<AttributeType>();
    for (const SkillIndex index : Members<SkillIndex>())
    {
        actor.fetterSkills = {std::make_shared<GameSkill>(index)};
        const int before = allocations;
        for (const AttributeType type : types)
            actor.GetExtraAttr(type);
        EXPECT_EQ(allocations, before) << NameOf(index);
    }
}

#endif
