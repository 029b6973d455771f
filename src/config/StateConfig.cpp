#include "config/StateConfig.h"

StateConfig::StateConfig()
{
    for (const StateIndex index : Members<StateIndex>())
        stateDic[index].index = index;
}

const StateObject* StateConfig::getStateData(StateIndex stateIndex)
{
    const auto& states = GetInstance().stateDic;
    const auto state = states.find(stateIndex);
    return state == states.end() ? nullptr : &state->second;
}
