#include "ui/developer/DebugStartCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Resources.h"
#include "state/GameParty.h"
#include "ui/developer/DebugCanvas.h"

void DebugStartCanvas::Install()
{
#ifdef DEVELOPER_MENU
    // An installed game has one folder. It may come from a build with tests, but it is for players.
    if (stage::Resources::Folders().size() > 1)
        GetInstance().Show();
#endif
}

void DebugStartCanvas::OnMade()
{
    stage::OnClick(Owner(), "调试", DebugCanvas::ShowDebug);
}

void DebugStartCanvas::OnFrame()
{
    constexpr int keyF12 = 293;
    stage::BindObject(Owner(), "调试").SetActive(GameParty::gameStart);
    if (GameParty::gameStart && stage::Input::KeyDown(keyF12))
        DebugCanvas::ShowDebug();
}
