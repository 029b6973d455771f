#include "config/ActorConfig.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

// Counts what the whole program asks for.
static std::size_t allocations = 0;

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

// Every blow asks dozens of them, and the computer player weighs hundreds of blows.
TEST(Attributes, ReadingThemAllocatesNothing)
{
    GameActor hero(CharacterIndex::zud);
    hero.Init();
    for (const ItemIndex piece :
         {ItemIndex::碧海神剑, ItemIndex::苍澜手套, ItemIndex::苍澜战袍, ItemIndex::苍澜耳坠})
        hero.equipmentSlots.addEquipment(MakeItem(piece));
    hero.SoulStoneSlotList()[0].soulStone = MakeItem(ItemIndex::迅风魂石_5_1);
    hero.pelletList.push_back(MakeItem(ItemIndex::气血丹, 5));
    hero.AddState(StateIndex::同心, {{AttributeType::AtkAddition, 0.1f}});

    const auto readAll = [&]
    {
        return hero.GetMaxHp() + hero.GetAtk() + hero.GetDef() + hero.GetMaxStrengthenIndex() +
               static_cast<int>(hero.GetCri() + hero.GetDmgReduce());
    };
    const int first = readAll(); // makes the skills
    const std::size_t before = allocations;
    EXPECT_EQ(readAll(), first);
    EXPECT_EQ(allocations, before);
}
