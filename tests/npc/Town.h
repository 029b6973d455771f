#pragma once

#include "Errors.h"
#include "Files.h"
#include "Portrait.h"
#include "Random.h"
#include "Scenes.h"
#include "Settings.h"
#include "config/registries/CharacterConfig.h"
#include "npc/CharacterBehavior.h"
#include "npc/StoryPlayer.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/saves/SaveManager.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/pictures/Seals.h"

#include <gtest/gtest.h>

#include <cstdlib>

// A run on its first morning, with everybody in the land, and a stage for their words.
class Town : public testing::Test
{
protected:
    Town()
    {
        stage::Files::SetDataFolder(testing::TempDir() + "town");
        stage::Settings::Reload();
        [[maybe_unused]] static const bool once = (MakePictures(), true);
        const auto bare = [](stage::Object&) {
        };
        for (const SceneIndex scene : Members<SceneIndex>())
            stage::Scenes::Describe(static_cast<int>(scene), {std::string(NameOf(scene)), bare});
        Morning();
    }
    ~Town() override { EXPECT_EQ(errors.said, std::vector<std::string>{}); }
    // Portraits take their time, so they are only made to be looked at.
    static void MakePictures()
    {
        ItemPlates::Register();
        Seals::Register();
        const auto blank = [](const std::string&)
        {
            return stage::Pixels(64, 80);
        };
        stage::Pictures::MakeWith("UIResource/立绘/", std::getenv("TOWN_PICTURES") ? stage::Portrait : blank);
    }
    // The same one each time.
    static void Morning()
    {
        stage::Random::Seed(7);
        GameParty::partyData = std::make_shared<GamePartyData>();
        GameData::SetInstance(nullptr);
        CharacterConfig::InitCharacters();
        ActorConfig::InitActors();
        GameParty::RecruitCharacter(CharacterIndex::zud, false);
    }
    static GameCharacter& Person(CharacterIndex index) { return *CharacterConfig::GetGameCharacter(index); }
    // All that a save would keep.
    static std::string State()
    {
        SaveData save = SaveManager::CreateSaveData();
        save.saveTime = 0;
        return SerializeObject(save);
    }

    // Lets a story be told to its end.
    void Tell(Script story, std::vector<std::string> answers = {})
    {
        player.answers = std::move(answers);
        std::move(story).Start();
        EXPECT_TRUE(player.Finish(driver));
    }
    // TOWN_PICTURES names a folder for those who want to look.
    void Look(const std::string& name)
    {
        driver.Frames(3);
        if (const char* pictures = std::getenv("TOWN_PICTURES"))
            driver.TakePicture(std::string(pictures) + "/" + name + ".png");
    }

    Errors errors;
    stage::Driver driver{{1920, 1080}};
    StoryPlayer player;
};
