#include "model/GameHaloState.h"

#include <algorithm>

GameHaloState::GameHaloState(GameHalo& halo) : GameState(halo.stateIndex)
{
    AddCount(halo);
}

int GameHaloState::Count() const
{
    const auto auras = static_cast<int>(stateDatas.size());
    return stateObject->maxCount < 1 ? auras : std::min(auras, stateObject->maxCount);
}

float GameHaloState::GetExtraAttr(AttributeType type) const
{
    if (stateDatas.empty())
        return 0;
    const auto count = static_cast<float>(Count());
    float value = 0;
    for (const auto* entries : {&stateDatas.front().attributeEntries, &stateObject->attributeEntries})
        for (const AttributeEntry& entry : *entries)
            if (entry.type == type)
                value = AttributeEntry::Addition(value, entry.value * count, type);
    return value;
}

static auto StackOf(const GameHalo& halo)
{
    return [&halo](const StateData& stack)
    {
        return stack.halo.Get() == &halo;
    };
}

bool GameHaloState::Holds(const GameHalo& halo) const
{
    return std::ranges::any_of(stateDatas, StackOf(halo));
}

void GameHaloState::AddCount(GameHalo& halo)
{
    if (!Holds(halo))
        stateDatas.push_back({.count = 1, .attributeEntries = halo.attributeEntries, .halo = halo});
}

bool GameHaloState::Remove(const GameHalo& halo)
{
    std::erase_if(stateDatas, StackOf(halo));
    return !stateDatas.empty();
}
