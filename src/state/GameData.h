#pragma once

#include "config/Names.h"
#include "foundation/InstanceBase.h"
#include "foundation/Saved.h"

#include <map>

// How far each story of this run has come: its variables, 0 until something sets them.
class GameData : public InstanceBase<GameData>
{
public:
    static int GetVariable(VariableIndex index) { return GetInstance().GetVariableValue(index); }
    // Like GetVariable, but without entering the variable, so that merely displaying something doesn't
    // change the save.
    static int PeekVariable(VariableIndex index)
    {
        const auto& variables = GetInstance().variableList;
        const auto found = variables.find(index);
        return found == variables.end() ? 0 : found->second;
    }
    static void SetVariable(VariableIndex index, int value) { GetInstance().SetVariableValue(index, value); }

    // Enters the variable with 0 if nothing has set it, so saves also hold variables that were only read.
    int GetVariableValue(VariableIndex index) { return variableList[index]; }
    void SetVariableValue(VariableIndex index, int value) { variableList[index] = value; }

    static constexpr auto SavedFields()
    {
        return Fields(SavedByNumber{"variableList", &GameData::variableList});
    }

private:
    std::map<VariableIndex, int> variableList;
};
