#include "state/screens/RunScene.h"

#include "Canvas.h"
#include "Scenes.h"
#include "foundation/telling/Script.h"
#include "foundation/telling/TempSceneCanvas.h"
#include "foundation/views/View.h"
#include "state/PartyPlace.h"
#include "state/StoreAccountManager.h"
#include "state/saves/SaveManager.h"
#include "tasks/screens/TaskTipsView.h"
#include "ui/menus/MenuView.h"

void RunScene::OnMade()
{
    Owner().Add<MenuView>();
    Owner().Add<TaskTipsView>(PlaceOfTips());
    buttonCover = &Owner().AddChild("戏中");
    auto& sheet = buttonCover->Add<stage::Canvas>();
    sheet.order = 90;
    sheet.modal = true;
    buttonCover->SetActive(false);
    input = MakeInputHandler([this] { return HearKeys(); });
    ShortcutKeyManager::AddShortcutFunc(input);
}

void RunScene::OnFrame()
{
    if (!IsBusy())
        Run(std::exchange(untold, nullptr));
    buttonCover->SetActive(IsBusy());
    if (!IsBusy())
        SaveManager::ForgetStory();
    const bool waits = IsBusy() || View::AnyHalts(Halts::Party) || TempSceneCanvas::isActive();
    if (!waits && !GameParty::InSecretPlace())
        StoreAccountManager::ForcedBackToTitle();
}

// A story that a step or a key has just begun must not leave the buttons open to the next frame's click.
void RunScene::OnLateFrame()
{
    if (IsBusy())
        buttonCover->SetActive(true);
}

void RunScene::OnDestroyed()
{
    ShortcutKeyManager::RemoveShortcutFunc(input);
}

bool RunScene::IsBusy() const
{
    return Script::Running() || !stage::Scenes::Settled();
}

// A key that has just ended a story does nothing else: the buttons are still covered then.
bool RunScene::HearKeys()
{
    if (buttonCover->Active() || IsBusy() || Owner().Get<MenuView>().HearKeys())
        return false;
    OnFreeInput();
    return false;
}
