#include "model/GameBattler.h"

#include "Log.h"
#include "config/names/StateIndex.h"
#include "config/registries/StateConfig.h"

#include <algorithm>

// The states on a unit, and the auras around it.

template <class State>
static State* Find(const std::vector<std::shared_ptr<State>>& states, StateIndex index)
{
    const auto found = std::ranges::find(states, index, [](const auto& state) { return state->index; });
    return found == states.end() ? nullptr : found->get();
}

static bool Has(const std::vector<StateIndex>& list, StateIndex index)
{
    return std::ranges::find(list, index) != list.end();
}

GameState* GameBattler::GetState(StateIndex index) const
{
    return Find(stateList, index);
}

int GameBattler::GetStateCount(StateIndex index) const
{
    const GameState* state = GetState(index);
    return state ? state->Count() : 0;
}

void GameBattler::AddState(StateIndex index, int count, GameBattler* caster,
                           std::vector<AttributeEntry> attributeEntries, std::vector<float> valueList)
{
    const StateObject* kind = StateConfig::getStateData(index);
    if (!kind)
    {
        stage::Log::Error("no such state: ", static_cast<int>(index));
        return;
    }

    // An empty stack would keep the state beyond its time.
    if (count <= 0 && kind->overlayType == 1)
        return;

    GameState* state = kind->overlayType == 2 ? nullptr : GetState(index);
    if (!state)
    {
        if (count <= 0 || checkStateImmune(index))
            return;
        removeStates(kind->immuneList);
        state = stateList.emplace_back(std::make_shared<GameState>(index)).get();
    }
    state->AddCount(count, caster, std::move(attributeEntries), std::move(valueList));
    if (state->Count() <= 0)
    {
        Lose([&](const GameState& lost) { return &lost == state; });
        return;
    }
    const bool needStart = kind->removeTiming == StateRemoveTiming::RoundBeginNeedStart ||
                           kind->removeTiming == StateRemoveTiming::RoundEndNeedStart;
    if (needStart && !acted)
        state->stateDatas.back().stateStart = true;
    if (animator)
        animator->AddOverlay(*state);
    AttributeChangeNotify();
}

bool GameBattler::checkStateImmune(StateIndex index) const
{
    bool immune = std::ranges::any_of(stateList, [&](const auto& state)
                                      { return Has(state->stateObject->immuneList, index); });
    EachSkill([&](const GameSkillPtr& skill) { immune |= Has(skill->skillData->immuneList, index); });
    return immune;
}

void GameBattler::Lose(FunctionRef<bool(const GameState&)> lost)
{
    const bool couldAct = CanAct();
    bool any = false;
    const auto states = stateList;
    for (const auto& state : states)
        if (lost(*state) && std::erase(stateList, state))
        {
            state->RemoveCallback(*this);
            any = true;
        }
    if (CanAct() != couldAct && animator)
        animator->UpdateIdle();
    if (any)
        AttributeChangeNotify();
}

void GameBattler::removeState(StateIndex index)
{
    Lose([&](const GameState& state) { return state.index == index; });
}

void GameBattler::removeStates(const std::vector<StateIndex>& indexes)
{
    if (!indexes.empty())
        Lose([&](const GameState& state) { return Has(indexes, state.index); });
}

void GameBattler::ReduceStateCount(StateIndex index, int count)
{
    GameState* state = GetState(index);
    if (!state)
        return;
    state->RemoveCount(count);
    if (state->stateDatas.empty())
        Lose([&](const GameState& lost) { return &lost == state; });
    else
        AttributeChangeNotify();
}

void GameBattler::SetStateDuration(StateIndex index, int duration)
{
    GameState* state = GetState(index);
    if (!state || state->stateDatas.empty())
        return;
    state->stateDatas.back().duration = duration;
    AttributeChangeNotify();
}

void GameBattler::UpdateStateRoundBeginOrEnd(bool begin)
{
    const auto states = stateList;
    for (const auto& state : states)
    {
        using enum StateRemoveTiming;
        const StateRemoveTiming timing = state->stateObject->removeTiming;
        const bool ticksAtBegin = timing == RoundBegin || timing == RoundBeginNeedStart;
        if (state->stateObject->duration <= 0 || ticksAtBegin != begin)
            continue;
        const bool needStart = timing == RoundBeginNeedStart || timing == RoundEndNeedStart;
        for (StateData& stack : state->stateDatas)
            if (needStart && !stack.stateStart)
                stack.stateStart = true;
            else if (stack.duration != StateData::forGood)
                stack.duration--;
        std::erase_if(state->stateDatas, [](const StateData& stack) { return stack.duration < 1; });
        if (state->stateDatas.empty())
            Lose([&](const GameState& lost) { return &lost == state.get(); });
        else
            AttributeChangeNotify();
    }
}

void GameBattler::RemoveStatesWithBattleEnd()
{
    haloList.clear();
    haloStateList.clear();
    Lose([](const GameState& state) { return state.stateObject->battleEndRemove; });
    RecoverAll(false);
}

void GameBattler::AddFavorabilityState(int level)
{
    constexpr float bonus[] = {0.03f, 0.05f, 0.08f, 0.12f};
    if (level < 1)
        return;
    const float value = bonus[std::min(level, 4) - 1];
    AddState(StateIndex::同心, {{AttributeType::AtkAddition, value}, {AttributeType::DefAddition, value}});
}

GameHalo& GameBattler::AddHalo(StateIndex index, int scope, TargetType targetType,
                               std::vector<AttributeEntry> attributeEntries)
{
    GameHalo& halo = *haloList.emplace_back(std::make_unique<GameHalo>(index, scope, targetType));
    halo.attributeEntries = std::move(attributeEntries);
    return halo;
}

void GameBattler::AddHaloState(GameHalo& halo)
{
    GameHaloState* state = Find(haloStateList, halo.stateIndex);
    if (state)
        state->AddCount(halo);
    else
        state = haloStateList.emplace_back(std::make_shared<GameHaloState>(halo)).get();
    if (animator)
        animator->AddOverlay(*state);
    AttributeChangeNotify();
}

void GameBattler::RemoveHaloState(const GameHalo& halo)
{
    const auto state =
        std::ranges::find(haloStateList, halo.stateIndex, [](const auto& s) { return s->index; });
    if (state != haloStateList.end() && !(*state)->Remove(halo))
    {
        const auto lost = *state;
        haloStateList.erase(state);
        lost->RemoveCallback(*this);
    }
    AttributeChangeNotify();
}
