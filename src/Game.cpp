#include "Game.h"

#include "Account.h"
#include "Control.h"
#include "Portrait.h"
#include "Scenes.h"
#include "Stage.h"
#include "Window.h"
#include "battle/screens/BattleScene.h"
#include "config/Names.h"
#include "config/Table.h"
#include "config/names/SceneIndex.h"
#include "dungeon/screens/SecretPlaceManager.h"
#include "dungeon/screens/shooting/ShootGameManager.h"
#include "foundation/effects/AudioPlayer.h"
#include "state/saves/GlobalDataManager.h"
#include "state/saves/SaveManager.h"
#include "state/screens/AchievementNotice.h"
#include "state/screens/TitleSceneManager.h"
#include "story/screens/CitySceneManager.h"
#include "ui/developer/DebugStartCanvas.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/pictures/Medallions.h"
#include "ui/pictures/Seals.h"
#include "world/screens/WorldMap.h"

using stage::Object;
using stage::Scenes;
using stage::Stage;

namespace
{

template <class Controller>
void Describe(SceneIndex scene)
{
    Scenes::Describe(static_cast<int>(scene), {std::string(NameOf(scene)), [](Object& top)
                                               {
                                                   top.Add<Controller>();
                                               }});
}

void DescribeScenes()
{
    Describe<TitleSceneManager>(SceneIndex::TitleScene);
    Describe<CitySceneManager>(SceneIndex::CityScene);
    Describe<BattleScene>(SceneIndex::BattleScene);
    Describe<WorldMap>(SceneIndex::WorldMapScene);
    Describe<SecretPlaceManager>(SceneIndex::SecretPlaceScene);
    Describe<ShootGameManager>(SceneIndex::ShootGameScene);
}

void MakePictures()
{
    ItemPlates::Register();
    Seals::Register();
    stage::Pictures::AddMaker("UIResource/立绘/", stage::Portrait);
    stage::Pictures::AddMaker("UIResource/出鞘立绘/", stage::ArmedPortrait);
    stage::Pictures::AddMaker("UIResource/小立绘/", stage::SmallPortrait);
    stage::Pictures::AddMaker("UIResource/头像/", stage::HeadPicture);
    stage::Pictures::AddMaker("UIResource/圆像/", Medallion);
}

// Runs when the player quits from the menu or closes the window, or the system shuts down. Asks only if
// saving fails.
void SaveAndQuit()
{
    SaveManager::SaveAndLeave("自动存档失败，确定要退出游戏？", Stage::Quit);
}

} // namespace

void Game::Start()
{
    [[maybe_unused]] static const bool once = (MakePictures(), true);
    stage::Window::SetIcon(stage::Pictures::Load("UIResource/图标"));
    stage::Window::SetCursor(stage::Pictures::Load("UIResource/框架/光标"), {4, 4});
    stage::Control::clickSound = [](const stage::Control&)
    {
        AudioPlayer::PlayBGS("UI音效/按钮音效");
    };
    stage::Account::findOwner = GlobalDataManager::FindOwner;
    stage::Account::ListenToAchievements([](const std::string& id) { AchievementNotice::Tell(id); });
    Stage::whenClosed = SaveAndQuit;
    ReadAtStart::All();
    DescribeScenes();
    DebugStartCanvas::Install();
    Scenes::Load(static_cast<int>(SceneIndex::TitleScene));
    AchievementNotice::TellTheRest();
}
