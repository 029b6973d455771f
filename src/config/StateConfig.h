#pragma once

#include "foundation/InstanceBase.h"
#include "model/StateObject.h"

#include <map>

// All kinds of states, read from the tables on first use.
class StateConfig : public InstanceBase<StateConfig>
{
public:
    StateConfig();

    // nullptr for a state that nobody defined.
    static const StateObject* getStateData(StateIndex stateIndex);

private:
    std::map<StateIndex, StateObject> stateDic;
};
