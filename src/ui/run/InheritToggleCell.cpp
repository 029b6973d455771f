#include "ui/run/InheritToggleCell.h"

#include "Button.h"
#include "Label.h"
#include "Templates.h"
#include "foundation/views/HoverCard.h"

void InheritToggleCell::OnMade()
{
    Owner().Add<HoverCard>();
    Owner().Get<stage::Button>().clicked.Add([this] { Toggle(); });
}

void InheritToggleCell::ShowCount(unsigned count)
{
    stage::BindObject(Owner(), "取").SetActive(count != 0);
    stage::Bind<stage::Label>(Owner(), "点数")
        .SetText(std::to_string(inheritData().inheritObject.cost) + "继承点");
}
