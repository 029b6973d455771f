#include "ui/developer/DebugItemGainCell.h"

#include "Button.h"
#include "InputField.h"
#include "Label.h"
#include "Templates.h"
#include "config/Table.h"
#include "state/DebugTools.h"

using namespace stage;

void DebugItemGainCell::OnMade()
{
    OnClick(Owner(), "获取", [this] { OnClickButton(); });
}

void DebugItemGainCell::OnClickButton()
{
    Object* typed = Owner().Search("物名");
    const std::string name = typed ? typed->Get<InputField>().Text() : Owner().Get<Label>().Text();
    if (int count = 0; ReadCell(Bind<InputField>(Owner(), "个数").Text(), count))
        DebugTools::GiveItem(name, count);
}
