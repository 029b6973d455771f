#include "state/screens/TitleSceneManager.h"

#include "Application.h"
#include "Button.h"
#include "Random.h"
#include "Stage.h"
#include "Templates.h"
#include "config/SystemConfig.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/EnemyConfig.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PoolManager.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/LoadingCanvas.h"
#include "state/StoreAccountManager.h"
#include "state/screens/AcknowledgementCanvans.h"
#include "state/screens/LoadGameCanvas.h"
#include "state/screens/TitlePicture.h"
#include "ui/menus/SystemSettingCanvas.h"
#include "ui/run/DifficultySelectCanvas.h"

using namespace stage;

void TitleSceneManager::OnMade()
{
    Object& canvas = Templates::Make("Prefab/UI/标题/标题", Owner());
    canvas.Add<TitlePicture>();
    mainButtons = &BindObject(canvas, "菜单");
    storeLoginButton = &BindObject(canvas, "登录");
    mobileStoreButton = &BindObject(canvas, "手机版");

    stage::OnClick(canvas, "开始", [this] { OnClickStartGame(); });
    stage::OnClick(canvas, "读取", OnClickLoadGame);
    stage::OnClick(canvas, "设置", OnClickSetting);
    stage::OnClick(canvas, "退出", Stage::Quit);
    stage::OnClick(canvas, "致谢", AcknowledgementCanvans::ShowView);
    stage::OnClick(canvas, "登录", [this] { StoreAccountManager::LoginAsync(true, Reload()); });
    const std::pair<const char*, std::string> pages[] = {
        {"手机版", MOBILE_STORE_PAGE}, {"电脑版", DESKTOP_STORE_PAGE}, {"作者", AUTHOR_PAGE}};
    for (const auto& [button, address] : pages)
    {
        BindObject(canvas, button).SetActive(!address.empty());
        stage::OnClick(canvas, button, [address] { Application::OpenPage(address); });
    }
    input = MakeInputHandler([&canvas] { return KeyWalk::Step(canvas); });
    ShortcutKeyManager::AddShortcutFunc(input);
}

void TitleSceneManager::OnDestroyed()
{
    ShortcutKeyManager::RemoveShortcutFunc(input);
}

void TitleSceneManager::OnStart()
{
    // LoadGameCanvas outlives its scene, and may still be open if the limit on playing time has sent the
    // player here.
    if (LoadGameCanvas::LoadGameCanvasShow())
        LoadGameCanvas::GetInstance().Hide();
    LoadingCanvas::LoadingEnd(); // a save may just have been chosen in LoadGameCanvas
    SystemConfig::SetWindowType(SystemConfig::WindowType());
    AudioPlayer::PlayBGM(Random::Int(2) == 0 ? "标题音乐/古风-抒情" : "标题音乐/古风-月夜");
    Owner().Run(CacheObjects());
    StoreAccountManager::StoreInitAndLogin(Reload());
}

Routine TitleSceneManager::CacheObjects()
{
    constexpr float firstLook = 3; // seconds in which nothing may hold up the picture
    constexpr const char* eventSprite = "Prefab/Event/随机事件";
    constexpr int eventSprites = 100;

    co_await Seconds(firstLook);
    co_await LoadGameCanvas::PreloadView();
    const Action<> steps[] = {
        [] { CharacterConfig::GetInstance(); },
        [] { ActorConfig::GetInstance(); },
        [] { EnemyConfig::GetInstance(); },
    };
    for (const Action<>& step : steps)
    {
        if (cacheFlag)
            co_return;
        step();
        co_await NextFixedStep();
    }
    for (int i = 0; i < eventSprites && !cacheFlag; i++)
    {
        PoolManager::GetInstance().AddObjectToPool(eventSprite);
        co_await NextFixedStep();
    }
    cacheFlag = true;
}

Action<> TitleSceneManager::Reload()
{
    return [title = Handle(this)]
    {
        if (title)
            title->ReloadView();
    };
}

void TitleSceneManager::ReloadView()
{
    const bool signedIn = !StoreAccountManager::StoreUserId().empty();
    mainButtons->SetActive(signedIn);
    storeLoginButton->SetActive(!signedIn);
    mobileStoreButton->SetActive(signedIn && *MOBILE_STORE_PAGE);
}

void TitleSceneManager::OnClickStartGame()
{
    cacheFlag = true;
    if (StoreAccountManager::StoreUserId().empty())
        StoreAccountManager::StoreInitAndLogin(Reload());
    else
        DifficultySelectCanvas::ShowCanvas();
}

void TitleSceneManager::OnClickLoadGame()
{
    cacheFlag = true;
    if (StoreAccountManager::StoreUserId().empty())
        StoreAccountManager::StoreInitAndLogin();
    else
        LoadGameCanvas::ShowView();
}

void TitleSceneManager::OnClickSetting()
{
    cacheFlag = true;
    SystemSettingCanvas::ShowSettingView();
}
