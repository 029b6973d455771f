#include "state/screens/AcknowledgementCanvans.h"

#include "Button.h"
#include "Input.h"

void AcknowledgementCanvans::OnMade()
{
    stage::OnClick(Owner(), "关闭", HideView);
}

bool AcknowledgementCanvans::OnInput()
{
    if (stage::Input::ActionDown("Cancel"))
        Hide();
    return true;
}
