#include "state/PlainScene.h"

#include "Button.h"
#include "Label.h"
#include "Scenes.h"
#include "Templates.h"
#include "foundation/EventCallback.h"
#include "foundation/LoadingCanvas.h"
#include "state/GameParty.h"
#include "state/SaveManager.h"
#include "state/StoreAccountManager.h"
#include "ui/SystemCanvas.h"

using namespace stage;

static const char* Text(SceneIndex scene)
{
    switch (scene)
    {
    case SceneIndex::WorldMapScene:
        return "这一页舆图还是白纸，山川未落笔。";
    case SceneIndex::CityScene:
        return "城门未开，画师还在描这里的屋檐。";
    case SceneIndex::SecretPlaceScene:
        return "洞口封着石头，里头的路还没有凿通。";
    default:
        return "戏台搭好了，武戏还没有排。";
    }
}

void PlainScene::OnMade()
{
    const auto scene = static_cast<SceneIndex>(Scenes::Current());
    Object& canvas = Templates::Make("Prefab/UI/白纸", Owner());
    Bind<Label>(canvas, "说明").SetText(Text(scene));
    Bind<Button>(canvas, "系统").clicked.Add([] { SystemCanvas::ShowSystemView(); });
    Button& back = Bind<Button>(canvas, "返回");
    back.Owner().SetActive(scene != SceneIndex::CityScene);
    back.clicked.Add(
        []
        {
            GameParty::SetSecretPlaceData(nullptr);
            GameParty::CityIndex() = CityIndex::灵汐派;
            GameParty::GotoCurrentScence();
        });
    input = MakeInputHandler(
        []
        {
            if (ShortcutKeyManager::CheckKeysDown(ShortcutType::System))
                SystemCanvas::ShowSystemView();
            if (ShortcutKeyManager::CheckKeysDown(ShortcutType::QuickSave) && !GameParty::InSecretPlace())
                SaveManager::QuicklySeve();
            SaveManager::CheckAutoSave();
            return false;
        });
    ShortcutKeyManager::AddShortcutFunc(input);
}

void PlainScene::OnStart()
{
    if (GameParty::isInWorldScene())
        EventCallback::RunSlot(EventCallback::worldSenceCallback);
    else if (!GameParty::InSecretPlace())
        EventCallback::RunSlot(EventCallback::citySenceCallback);
    LoadingCanvas::LoadingEnd();
}

void PlainScene::OnFrame()
{
    StoreAccountManager::ForcedBackToTitle();
}

void PlainScene::OnDestroyed()
{
    ShortcutKeyManager::RemoveShortcutFunc(input);
}
