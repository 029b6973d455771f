#include "state/RunScene.h"

#include "Canvas.h"
#include "config/CharacterConfig.h"
#include "foundation/PuppetStage.h"
#include "foundation/Script.h"
#include "state/GameParty.h"
#include "state/SaveManager.h"
#include "state/StoreAccountManager.h"
#include "ui/MenuView.h"

void RunScene::OnMade()
{
    Owner().Add<MenuView>();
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
    hush->SetActive(Script::Running());
    StoreAccountManager::ForcedBackToTitle();
}

void RunScene::OnDestroyed()
{
    ShortcutKeyManager::RemoveShortcutFunc(input);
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
    if (Script::Running())
        return false;
    Owner().Get<MenuView>().HearKeys();
    SaveManager::CheckAutoSave();
    OnFreeInput();
    return false;
}
