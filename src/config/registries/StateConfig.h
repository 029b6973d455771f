#pragma once

#include "foundation/InstanceBase.h"
#include "model/StateObject.h"

#include <map>

// All kinds of states, read from the tables on first use.
class StateConfig : public InstanceBase<StateConfig>
{
public:
    StateConfig();

    // nullptr for a number that is no state.
    static const StateObject* getStateData(StateIndex stateIndex);

private:
    std::map<StateIndex, StateObject> stateDic;
};
