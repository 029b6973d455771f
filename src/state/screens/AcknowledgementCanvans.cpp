#include "state/screens/AcknowledgementCanvans.h"

#include "Button.h"
#include "Input.h"

void AcknowledgementCanvans::OnMade()
{
    stage::Bind<stage::Button>(Owner(), "关闭").clicked.Add(HideView);
}

bool AcknowledgementCanvans::OnInput()
{
    if (stage::Input::ActionDown("Cancel"))
        Hide();
    return true;
}
