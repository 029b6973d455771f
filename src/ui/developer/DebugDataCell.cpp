#include "ui/developer/DebugDataCell.h"

#include "InputField.h"
#include "Label.h"
#include "Templates.h"
#include "config/Table.h"
#include "state/GameData.h"

using namespace stage;

void DebugDataCell::OnMade()
{
    Bind<InputField>(Owner(), "值").changed.Add([this](const std::string& text) { OnValueChange(text); });
}

void DebugDataCell::UpdateValue(VariableIndex index)
{
    variableIndex = index;
    Owner().name = NameOf(index);
    Bind<Label>(Owner(), "名称").SetText(NameOf(index));
    Bind<InputField>(Owner(), "值").SetText(std::to_string(GameData::GetVariable(index)));
}

void DebugDataCell::OnValueChange(const std::string& text)
{
    if (int value = 0; ReadCell(text, value))
        GameData::SetVariable(variableIndex, value);
}
