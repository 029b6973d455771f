#include "npc/Town.h"

#include "Files.h"
#include "Game.h"
#include "Picture.h"
#include "Random.h"
#include "Scenes.h"
#include "Settings.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/telling/EventCallback.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

#include <cstdlib>

const int Town::bareStage = static_cast<int>(SceneIndex::TitleScene);

// Portraits take long to make, so they are blank unless pictures of the test are kept.
static void BlankPortraits()
{
    const auto blank = [](const std::string&)
    {
        return stage::Pixels(64, 80);
    };
    if (!std::getenv("TOWN_PICTURES"))
        for (const char* folder : {"UIResource/立绘/", "UIResource/出鞘立绘/", "UIResource/头像/"})
            stage::Pictures::AddMaker(folder, blank);
}

Town::Town()
{
    stage::Files::SetDataFolder(testing::TempDir() + "town");
    stage::Settings::Reload();
    [[maybe_unused]] static const bool once = (BlankPortraits(), true);
    Game::Start();
    stage::Scenes::Describe(bareStage, {"BareStage", [](stage::Object&) {}});
    Morning();
}

Town::~Town()
{
    EXPECT_EQ(errors.said, std::vector<std::string>{});
    GameParty::gameStart = false;
}

void Town::Morning()
{
    if (stage::Scenes::Current() != bareStage || Script::Running())
        stage::Scenes::Load(bareStage);
    driver.WaitFor(stage::Scenes::Settled);
    EventCallback::ClearCallback();
    SaveManager::ForgetStory();
    GameParty::gameStart = false;
    stage::Random::Seed(7);
    GameParty::partyData = std::make_shared<GamePartyData>();
    GameData::SetInstance(nullptr);
    CharacterConfig::InitCharacters();
    ActorConfig::InitActors();
    GameParty::RecruitCharacter(CharacterIndex::zud, false);
}

GameCharacter& Town::Person(CharacterIndex index)
{
    return *CharacterConfig::GetGameCharacter(index);
}

std::string Town::State()
{
    for (const VariableIndex variable : Members<VariableIndex>())
        GameData::GetVariable(variable);
    SaveData save = SaveManager::CreateSaveData();
    save.saveTime = 0;
    return SerializeObject(save);
}

static Script TellAndNote(Script story, std::shared_ptr<bool> ended)
{
    co_await story;
    *ended = true;
}

void Town::Tell(Script story, std::vector<std::string> answers)
{
    player.answers = std::move(answers);
    const auto ended = std::make_shared<bool>();
    TellAndNote(std::move(story), ended).Start();
    EXPECT_TRUE(player.Finish(driver));
    EXPECT_TRUE(*ended || !player.wins) << "the story was dropped on its way";
}

void Town::KeepPicture(const std::string& name)
{
    driver.Frames(3);
    if (const char* pictures = std::getenv("TOWN_PICTURES"))
        driver.TakePicture(std::string(pictures) + "/" + name + ".png");
}
