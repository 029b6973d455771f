#include "state/screens/RunScene.h"

#include "Canvas.h"
#include "Scenes.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/effects/PuppetStage.h"
#include "foundation/telling/Script.h"
#include "foundation/telling/TempSceneCanvas.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/StoreAccountManager.h"
#include "state/saves/SaveManager.h"
#include "tasks/screens/TaskTipsView.h"
#include "ui/menus/MenuView.h"
#include "world/screens/ActorController.h"

void RunScene::OnMade()
{
    Owner().Add<MenuView>();
    Owner().Add<TaskTipsView>(PlaceOfTips());
    hush = &Owner().AddChild("戏中");
    auto& sheet = hush->Add<stage::Canvas>();
    sheet.order = 90;
    sheet.modal = true;
    hush->SetActive(false);
    input = MakeInputHandler([this] { return HearKeys(); });
    ShortcutKeyManager::AddShortcutFunc(input);
}

void RunScene::OnFrame()
{
    hush->SetActive(IsBusy());
    if (!IsBusy())
        SaveManager::StoryIsOver();
    const bool waits = IsBusy() || ActorController::CheckUpdatePause() || TempSceneCanvas::isActive();
    if (!waits && !GameParty::InSecretPlace())
        StoreAccountManager::ForcedBackToTitle();
}

// A story that a step or a key has just begun must not leave the buttons open to the next frame's click.
void RunScene::OnLateFrame()
{
    if (IsBusy())
        hush->SetActive(true);
}

void RunScene::OnDestroyed()
{
    ShortcutKeyManager::RemoveShortcutFunc(input);
}

bool RunScene::IsBusy() const
{
    return Script::Running() || !stage::Scenes::Settled();
}

void RunScene::Enter(stage::Object& puppets, stage::Vec2 from, stage::Vec2 to, float height)
{
    if (GameParty::GameCharacters().empty())
        return;
    const std::string leader(NameOf(GameParty::GameCharacters().front()->index));
    auto& stage = puppets.Get<PuppetStage>();
    stage.Enter(leader, from, height);
    stage.Go(leader, to, 1.5f);
}

bool RunScene::HearKeys()
{
    if (IsBusy() || Owner().Get<MenuView>().HearKeys())
        return false;
    OnFreeInput();
    return false;
}
