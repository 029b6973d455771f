#pragma once

#include "Errors.h"
#include "Files.h"
#include "Game.h"
#include "Picture.h"
#include "Random.h"
#include "Scenes.h"
#include "Settings.h"
#include "config/names/CharacterIndex.h"
#include "config/registries/CharacterConfig.h"
#include "npc/CharacterBehavior.h"
#include "npc/StoryPlayer.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/saves/SaveManager.h"

#include <gtest/gtest.h>

#include <cstdlib>

// A run on its first morning, with everybody in the land, and a bare stage for their words. A story that
// leaves it, for a fight or a journey, comes to the real scene of the place where the party is.
class Town : public testing::Test
{
protected:
    Town()
    {
        stage::Files::SetDataFolder(testing::TempDir() + "town");
        stage::Settings::Reload();
        [[maybe_unused]] static const bool once = (BlankPortraits(), true);
        Game::Start();
        stage::Scenes::Describe(bareStage, {"BareStage", [](stage::Object&) {}});
        Morning();
    }
    ~Town() override
    {
        EXPECT_EQ(errors.said, std::vector<std::string>{});
        GameParty::gameStart = false;
    }
    // Portraits take their time, so they are only made to be looked at.
    static void BlankPortraits()
    {
        const auto blank = [](const std::string&)
        {
            return stage::Pixels(64, 80);
        };
        if (!std::getenv("TOWN_PICTURES"))
            for (const char* folder : {"UIResource/立绘/", "UIResource/头像/"})
                stage::Pictures::MakeWith(folder, blank);
    }
    // The same one each time.
    void Morning()
    {
        if (stage::Scenes::Current() != bareStage)
            stage::Scenes::Load(bareStage);
        driver.WaitFor(stage::Scenes::Settled);
        EventCallback::ClearCallback();
        GameParty::gameStart = false;
        stage::Random::Seed(7);
        GameParty::partyData = std::make_shared<GamePartyData>();
        GameData::SetInstance(nullptr);
        CharacterConfig::InitCharacters();
        ActorConfig::InitActors();
        GameParty::RecruitCharacter(CharacterIndex::zud, false);
    }
    static GameCharacter& Person(CharacterIndex index) { return *CharacterConfig::GetGameCharacter(index); }
    // All that a save would keep, whichever variables were asked for meanwhile.
    static std::string State()
    {
        for (const VariableIndex variable : Members<VariableIndex>())
            GameData::GetVariable(variable);
        SaveData save = SaveManager::CreateSaveData();
        save.saveTime = 0;
        return SerializeObject(save);
    }

    // Lets a story be told to its end. Only a lost fight may cut it short.
    void Tell(Script story, std::vector<std::string> answers = {})
    {
        player.answers = std::move(answers);
        const auto ended = std::make_shared<bool>();
        TellAndNote(std::move(story), ended).Start();
        EXPECT_TRUE(player.Finish(driver));
        EXPECT_TRUE(*ended || !player.wins) << "the story was dropped on its way";
    }
    static Script TellAndNote(Script story, std::shared_ptr<bool> ended)
    {
        co_await story;
        *ended = true;
    }
    // TOWN_PICTURES names a folder for those who want to look.
    void Look(const std::string& name)
    {
        driver.Frames(3);
        if (const char* pictures = std::getenv("TOWN_PICTURES"))
            driver.TakePicture(std::string(pictures) + "/" + name + ".png");
    }

    static constexpr int bareStage = static_cast<int>(SceneIndex::TitleScene);
    Errors errors;
    stage::Driver driver{{1920, 1080}};
    StoryPlayer player;
};
