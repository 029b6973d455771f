#include "Application.h"
#include "Input.h"
#include "Keys.h"
#include "Stage.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/PartyBuffIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/ThreadManager.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/StoreAccountManager.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/GlobalDataManager.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "state/screens/LoadGameCanvas.h"
#include "state/screens/SaveGameCanvas.h"

#include <openssl/evp.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sys/wait.h>
#include <unistd.h>

using namespace stage;

namespace
{

using SavesTest = Playing;

constexpr const char* slot = "UserData/Save/archive_4.sav";

TEST_F(SavesTest, WrittenReadAndWrittenAgainIsTheSameText)
{
    Begin();
    GameParty::RecruitCharacter(CharacterIndex::萧凌云);
    GameParty::TimeElapse(7000);
    GameParty::GetSecretPlaceInfo(SecretPlaceIndex::关外_树林1).lotDatas[{3, -2}].gameItems = {
        MakeItem(ItemIndex::止血草, 3)};
    GameParty::EnemyAtlasDic()[EnemyIndex::野猪] = 2;
    GameParty::StatisticsData().statisticsDataDic[CharacterIndex::zud].damage = 5'000'000'000;
    GameParty::partyData->worldMapBuff.partyBuffs.push_back({PartyBuffIndex::金钱增加2, 37, 150});
    MaskTilemap::exploredDic[12][-5] = true;
    ASSERT_TRUE(SaveManager::SaveGame(4));
    const auto text = EncryptTool::DecryptString(Files::Read(slot).value());
    const auto read = DeserializeObject<SaveData>(text.value());
    ASSERT_TRUE(read);
    EXPECT_EQ(SerializeObject(*read), *text);

    GameParty::LoadSaveData(*read);
    SaveData again = SaveManager::CreateSaveData();
    again.saveTime = DeserializeObject<SaveData>(*text)->saveTime;
    EXPECT_EQ(SerializeObject(again), *text) << "after its parts went to their owners";
}

// The file beside this one is a save of the first edition, cut down to two people. It is never written anew.
TEST_F(SavesTest, ASaveOfTheFirstEditionLoads)
{
    std::string text;
    std::getline(std::ifstream(SOURCE_FOLDER "/tests/state/FirstEdition.json"), text);
    Files::Write(slot, EncryptTool::EncrytString(text).value());
    ASSERT_TRUE(SaveManager::GetAllSaveDataPreviews()[4]);
    GameParty::StartGame(SaveManager::GetSaveData(4));
    Arrive();

    const GamePartyData& party = *GameParty::partyData;
    EXPECT_EQ(party.gold, 1334);
    EXPECT_EQ(party.cityIndex, CityIndex::灵汐派);
    ASSERT_EQ(party.gameCharacters.size(), 2u);
    EXPECT_EQ(party.gameCharacters[1]->favorability, 42);
    EXPECT_EQ(party.gameCharacters[1]->actor()->level, 30);
    ASSERT_EQ(party.itemList.size(), 2u);
    EXPECT_EQ(party.itemList[0]->itemIndex, ItemIndex::龙纹剑);
    EXPECT_EQ(party.itemList[0]->strengthenLevel, 3);
    EXPECT_EQ(party.itemList[0]->randomDatas.at(1), (RandomAttrData{1, 771}));
    EXPECT_EQ(party.itemList[1]->count, 7);
    EXPECT_EQ(party.acceptTasks.size(), 1u);
    EXPECT_EQ(party.worldMapBuff.partyBuffs.at(0).duration, 37);
    EXPECT_TRUE(party.secretPlaceInfoDic.at(SecretPlaceIndex::关外_树林1).lotDatas.contains({3, -2}));
    EXPECT_TRUE(MaskTilemap::exploredDic[12][-5]);
}

TEST_F(SavesTest, AVictoryThatAnEarlierSaveKeptStillCounts)
{
    const auto party = DeserializeObject<GamePartyData>(
        R"({"storyGains":[],"wonBattles":[{"enemies":1001,"rewards":{"gold":7}}]})");
    ASSERT_EQ(party->storyGains.size(), 1u);
    EXPECT_EQ(party->storyGains.front().rewards.gold, 7);
}

TEST_F(SavesTest, PeopleAreWhoTheirKeysSay)
{
    const auto save = DeserializeObject<SaveData>(
        R"({"characterDic":{"1":{"index":77777,"favorability":9}},"actorDic":{"1":{"index":3}},)"
        R"("partyData":{"characterIndexList":[0,1]}})");
    ASSERT_TRUE(save);
    GameParty::LoadSaveData(*save);
    const GameCharacter& friendly = *GameParty::partyData->gameCharacters.at(1);
    ASSERT_EQ(friendly.index, CharacterIndex::萧凌云);
    EXPECT_EQ(friendly.favorability, 9);
    EXPECT_EQ(friendly.actor()->actorData().index, CharacterIndex::萧凌云);
}

// Somebody misspelt a companion's name in the tables, and an item's.
TEST_F(SavesTest, WhatTheTablesDontKnowWaitsInTheSave)
{
    Begin();
    auto save = DeserializeObject<SaveData>(
        R"({"actorDic":{"3020":{"index":3020,"level":44,"breachCount":5}},)"
        R"("partyData":{"prestigeLevel":2147483647,"characterIndexList":[0,3020,1],)"
        R"("itemList":[{"itemIndex":99999,"count":3},)"
        R"({"itemIndex":2012,"isUnique":true,"mutantAtrribute":{"index":99}}]}})");
    ASSERT_TRUE(save);
    GameParty::StartGame(std::move(save));
    Arrive();
    EXPECT_EQ(GameParty::PrestigeLevel(), GameParty::MaxPrestigeLevel);
    EXPECT_EQ(GameParty::GameCharacters().size(), 2u);
    driver.Press('i');
    driver.Frames(3);
    EXPECT_TRUE(driver.Shows("属性栏"));
    KeepPicture("unknown");

    const auto again = DeserializeObject<SaveData>(SerializeObject(SaveManager::CreateSaveData()));
    ASSERT_TRUE(again);
    EXPECT_EQ(again->partyData->characterIndexList,
              (std::vector{CharacterIndex::zud, CharacterIndex::萧凌云, CharacterIndex::岳千山}));
    EXPECT_EQ(again->actorDic->at(CharacterIndex::岳千山)->level, 44);
    const GameItemList& items = again->partyData->itemList;
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(static_cast<int>(items[0]->itemIndex), 99999);
    EXPECT_EQ(items[1]->mutantAtrribute->index, 99);
    errors.said.clear();
}

TEST_F(SavesTest, WhoIsNewSinceASaveIsAsInANewGame)
{
    Begin();
    auto save = DeserializeObject<SaveData>(SerializeObject(SaveManager::CreateSaveData()));
    save->characterDic->erase(CharacterIndex::萧凌云);
    save->actorDic->at(CharacterIndex::萧凌云) = nullptr;
    // The game that is left for this save has changed him, which mustn't show after the load.
    GameCharacter& person = *CharacterConfig::GetGameCharacter(CharacterIndex::萧凌云);
    GameActor& fighter = *person.actor();
    person.ChangeFavorability(500);
    fighter.level = 9;
    fighter.equipmentSlots = {};
    GameParty::StartGame(std::move(save));
    Arrive();
    EXPECT_EQ(person.favorability, 100);
    EXPECT_EQ(fighter.level, 1);
    EXPECT_EQ(fighter.equipmentSlots.GetEquipmmentList().size(), 1u);
}

TEST_F(SavesTest, AnEndedRunLeavesNothingAndIsNotSaved)
{
    const auto text = []
    {
        SaveData save = SaveManager::CreateSaveData();
        save.characterDic = nullptr;
        save.actorDic = nullptr;
        save.saveTime = 0;
        return SerializeObject(save);
    };
    Begin();
    MaskTilemap::exploredDic[12][-5] = true;
    GameData::SetVariable(VariableIndex::最终决战, 3);
    GameParty::EndGame();
    SaveData empty;
    empty.gameData = std::make_shared<GameData>();
    empty.saveTime = 0;
    empty.version = GameConfig::version;
    EXPECT_EQ(text(), SerializeObject(empty));
    EXPECT_NE(text().find(R"("uuid":null,"userId":null)"), std::string::npos);
    EXPECT_FALSE(SaveManager::SaveGame(4));
    EXPECT_FALSE(SaveManager::AutoSaveData());
}

TEST_F(SavesTest, WithoutASavePlayGoesOnWithTheRunThatIsThere)
{
    Begin();
    GameParty::GainGold(5);
    GameParty::gameStart = false;
    GameParty::StartGame(nullptr);
    Arrive();
    EXPECT_TRUE(GameParty::gameStart);
    EXPECT_EQ(GameParty::Gold(), 105);
}

TEST_F(SavesTest, PlayTimeCountsASlowFrameWhole)
{
    Begin();
    const int before = GameParty::partyData->gameDuration;
    Stage::Frame(7);
    EXPECT_EQ(GameParty::partyData->gameDuration, before + 7);
}

TEST_F(SavesTest, ANumberBeyondAllMeasureIsNobodysKey)
{
    const auto read = DeserializeObject<GameData>(R"({"variableList":{"99999999999":5,"3":4}})");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->GetVariableValue(VariableIndex{0}), 0);
    EXPECT_EQ(read->GetVariableValue(VariableIndex{3}), 4);
    errors.said.clear();
}

// What can go wrong with a file, and what a player then finds.
TEST_F(SavesTest, RefusesBrokenFilesAndChangesNothing)
{
    Begin();
    ASSERT_TRUE(SaveManager::SaveGame(4));
    const std::string good = Files::Read(slot).value();
    const auto broken = [&](const std::string& content)
    {
        Files::Write(slot, content);
        return SaveManager::GetSaveData(4) == nullptr;
    };
    EXPECT_TRUE(broken(""));
    EXPECT_TRUE(broken("a letter from home"));
    EXPECT_TRUE(broken(EncryptTool::EncrytString(R"({"partyData":null})").value()));
    EXPECT_TRUE(broken(EncryptTool::EncrytString(R"({"partyData":{"characterIndexList":[77777]}})").value()));
    EXPECT_TRUE(broken(Files::Read("UserData/Save/archive_4.pre").value()));
    for (std::size_t i = 1; i < 12; i++)
        EXPECT_TRUE(broken(good.substr(0, good.size() * i / 12))) << i;
    for (std::size_t i = 0; i < 60; i++)
    {
        std::string flipped = good;
        char& letter = flipped[good.size() * i / 60];
        letter = letter == 'A' ? 'B' : 'A';
        EXPECT_TRUE(flipped == good || broken(flipped)) << i;
    }
    errors.said.clear();

    // The preview still stands in the list; choosing it is refused and the run goes on.
    GameParty::GainGold(777);
    LoadGameCanvas::ShowView();
    driver.ClickText("存档5");
    driver.Wait(0.2f);
    EXPECT_EQ(Toast(), "存档数据异常！");
    EXPECT_TRUE(driver.Shows("读取存档Canvas"));
    driver.Press(27);
    EXPECT_EQ(GameParty::Gold(), 877);
    EXPECT_TRUE(GameParty::gameStart);
    errors.said.clear();
}

TEST_F(SavesTest, WhoPressesTheKeyAgainAndAgainLoadsOnce)
{
    Begin();
    GameParty::CityIndex() = CityIndex::Null;
    ASSERT_TRUE(SaveManager::SaveGame(0));
    LoadGameCanvas::ShowView();
    driver.Press(keyDown);
    for (int frame = 0; frame < 20; frame++)
    {
        Input::FeedKey(keyReturn, true);
        Input::FeedKey(keyReturn, false);
        driver.Frames(1);
    }
    Arrive();
    EXPECT_TRUE(GameParty::isInWorldScene());
    EXPECT_FALSE(driver.Shows("读取存档Canvas"));
}

TEST_F(SavesTest, AFullDiskLosesNothing)
{
    Begin();
    ASSERT_TRUE(SaveManager::SaveGame(4));
    GameParty::GainGold(1);
    // A folder where the file is to be written fails like a full disk, also for root.
    std::filesystem::create_directories(folder + "/UserData/Save/archive_4.sav.new");
    std::filesystem::create_directories(folder + "/UserData/Save/archive_5.sav.new");
    EXPECT_FALSE(SaveManager::SaveGame(4));
    EXPECT_FALSE(SaveManager::SaveGame(5));
    EXPECT_EQ(GameParty::partyData->saveIndex, 4);
    EXPECT_EQ(SaveManager::GetSaveData(4)->partyData->gold, 100);
    EXPECT_EQ(SaveManager::GetAllSaveDataPreviews()[4]->gold, 100);
    EXPECT_FALSE(SaveManager::GetAllSaveDataPreviews()[5]);
    errors.said.clear();
}

TEST_F(SavesTest, AFailingCipherLosesNothing)
{
    Begin();
    ASSERT_TRUE(SaveManager::SaveGame(4));
    GameParty::GainGold(1);
    EVP_set_default_properties(nullptr, "provider=nobody");
    EXPECT_FALSE(SaveManager::SaveGame(4));
    EXPECT_FALSE(SaveManager::AutoSaveData());
    EXPECT_FALSE(GlobalDataManager::Save({}));
    EVP_set_default_properties(nullptr, "");
    EXPECT_FALSE(Files::Exists("UserData/global.sav"));
    const auto kept = SaveManager::GetSaveData(4);
    ASSERT_TRUE(kept);
    EXPECT_EQ(kept->partyData->gold, 100);
    errors.said.clear();
}

void Rewrite(const std::string& preview, const std::string& what, const std::string& with)
{
    const std::string text = EncryptTool::DecryptString(Files::Read(preview).value()).value();
    const std::string rewritten = std::regex_replace(text, std::regex(what), with);
    ASSERT_NE(rewritten, text);
    Files::Write(preview, EncryptTool::EncrytString(rewritten).value());
}

// As an earlier edition wrote them, without these fields.
void MakeAutosavesEarlier(const std::string& fields)
{
    for (const std::string& preview : Files::List("UserData/AutoSave", "", ".pre"))
        Rewrite("UserData/AutoSave/" + preview, fields, "");
}

TEST_F(SavesTest, PreviewsFollowTheirSaves)
{
    Begin();
    GameParty::GainGold(50);
    ASSERT_TRUE(SaveManager::SaveGame(4));
    Files::Delete("UserData/Save/archive_4.pre");
    Files::Write("UserData/Save/archive_7.pre", Files::Read(slot).value());
    const auto previews = SaveManager::GetAllSaveDataPreviews();
    ASSERT_EQ(previews.size(), 30u);
    EXPECT_EQ(previews[4]->gold, 150);
    EXPECT_EQ(previews[4]->vesion, 1);
    EXPECT_EQ(previews[4]->actorPreviewList.size(), 1u);
    EXPECT_FALSE(previews[7]);
    EXPECT_TRUE(Files::Exists("UserData/Save/archive_4.pre"));

    Rewrite("UserData/Save/archive_4.pre", R"("gold":\d+)", R"("gold":7)");
    EXPECT_EQ(SaveManager::GetAllSaveDataPreviews()[4]->gold, 7) << "the save was read for it";
    Rewrite("UserData/Save/archive_4.pre", R"("stamina":\d+,)", "");
    EXPECT_EQ(SaveManager::GetAllSaveDataPreviews()[4]->gold, 150) << "an earlier edition wrote the preview";

    Rewrite("UserData/Save/archive_4.pre", R"("vesion":\d+)", R"("vesion":0)");
    LoadGameCanvas::ShowView();
    driver.ClickText("存档5");
    EXPECT_EQ(Toast(), "该存档版本过于老旧，无法正常游戏！");

    Files::Write(slot, "as long as a novel");
    EXPECT_FALSE(SaveManager::GetAllSaveDataPreviews()[4]) << "its preview has outlived it";
    EXPECT_FALSE(std::exchange(errors.said, {}).empty());
}

TEST_F(SavesTest, OnlyWhatCanBeReadCountsAsASave)
{
    Begin();
    Files::Write("UserData/Save/archive_2.sav", "broken");
    EXPECT_FALSE(SaveManager::CheckSaveFileExsit());
    ASSERT_TRUE(SaveManager::SaveGame(29));
    EXPECT_TRUE(SaveManager::CheckSaveFileExsit());
    const auto saves = SaveManager::GetAllSaveDatas();
    EXPECT_TRUE(!saves.at(2) && saves.at(29));

    Files::Delete("UserData/Save/archive_29.sav");
    ASSERT_TRUE(SaveManager::AutoSaveData());
    EXPECT_TRUE(SaveManager::CheckSaveFileExsit());
    EXPECT_FALSE(std::exchange(errors.said, {}).empty());
}

TEST_F(SavesTest, NoSaveIsWrittenOverUnasked)
{
    Begin();
    const auto saveAndAnswer = [&](const char* answer)
    {
        GameParty::GainGold(1);
        SaveGameCanvas::ShowView();
        driver.ClickText("存档1");
        EXPECT_EQ(driver.Text("说明"), answer ? "确定覆盖当前存档？" : "");
        if (answer)
            driver.ClickText(answer);
        return SaveManager::GetSaveData(0)->partyData->gold;
    };
    EXPECT_EQ(saveAndAnswer(nullptr), 101);
    EXPECT_EQ(saveAndAnswer("取消"), 101);
    EXPECT_EQ(saveAndAnswer("确定"), 103);
    const std::string file = folder + "/UserData/Save/archive_0.sav";
    std::filesystem::remove(folder + "/UserData/Save/archive_0.pre");
    std::filesystem::rename(file, file + ".apart");
    std::filesystem::create_directory(file);
    SaveGameCanvas::ShowView();
    driver.ClickText("存档1");
    EXPECT_EQ(driver.Text("说明"), "确定覆盖当前存档？") << "one that can't be read just now";
    driver.ClickText("取消");
    EXPECT_TRUE(driver.Shows("残损"));
    KeepPicture("damaged");
    LoadGameCanvas::ShowView();
    EXPECT_TRUE(driver.Shows("残损"));
    driver.ClickText("存档1");
    EXPECT_EQ(Toast(), "存档数据异常！");
    driver.ClickText("存档2");
    errors.said.clear();
}

// The clock goes on by a second whenever it is read, so that each save of a game has a time of its own.
class Autosaves : public Playing
{
protected:
    void Begin()
    {
        Playing::Begin();
        Application::SetClock([this] { return now += Application::ticksPerSecond; });
    }
    // Each with a coin more than the one before.
    void Save(const char* run, int times)
    {
        GameParty::partyData->uuid = run;
        for (int i = 0; i < times; i++)
        {
            GameParty::GainGold(1);
            ASSERT_TRUE(SaveManager::AutoSaveData());
        }
    }

    std::int64_t now = Application::Ticks();
};

TEST_F(Autosaves, TheSlotsTellOfALaterAutosave)
{
    Begin();
    const auto told = [this]
    {
        LoadGameCanvas::ShowView();
        const std::pair marks{driver.Shows("近况"), driver.Shows("落后")};
        KeepPicture("later autosaves");
        driver.Press(27);
        return marks;
    };
    constexpr std::pair nothing{false, false}, noSlot{true, false}, slotIsBehind{false, true};
    // Whoever saves and leaves at once has lost nothing, and sees no mark. The last one has gone back to the
    // slot, and left at once.
    for (const auto& [automatic, played, expected] : {std::tuple{true, 0, noSlot},
                                                      {false, 0, nothing},
                                                      {true, 5, nothing},
                                                      {true, 60, slotIsBehind},
                                                      {true, -60, slotIsBehind}})
    {
        GameParty::partyData->gameDuration += played;
        ASSERT_TRUE(automatic ? SaveManager::AutoSaveData() : SaveManager::SaveGame(4));
        EXPECT_EQ(told(), expected);
    }
    LoadGameCanvas::ShowView();
    EXPECT_FALSE(driver.Shows("最新")) << "of a slot that an autosave has outrun";
    driver.Press(27);

    // The slot keeps its mark while another run is played.
    GameParty::partyData->uuid = "another run";
    Save("another run", 1);
    ASSERT_TRUE(SaveManager::SaveGame(5));
    EXPECT_EQ(told(), slotIsBehind);
    GameParty::partyData->gameDuration = 3600;
    Save("a run that nobody saved", 1);
    GameParty::partyData->gameDuration = 60;
    Save("a first try", 1);
    Save("another run", 1);
    ASSERT_TRUE(SaveManager::SaveGame(5));
    EXPECT_EQ(told(), std::pair(true, true));
    std::filesystem::remove_all(folder + "/UserData/Save");
    EXPECT_EQ(told(), noSlot);
}

// Both choose the same name for an autosave if the clock is behind the newest one.
TEST_F(Autosaves, TwoGamesOfOneFolderNeverWriteOverEachOther)
{
    Begin();
    Save("run", 1);
    now -= 3600 * Application::ticksPerSecond;
    constexpr int each = 100;
    const pid_t other = fork();
    ASSERT_GE(other, 0);
    Save(other == 0 ? "one" : "two", each);
    if (other == 0)
        _exit(HasFailure());
    int failed = 0;
    waitpid(other, &failed, 0);
    EXPECT_EQ(failed, 0);
    EXPECT_EQ(Files::List("UserData/AutoSave", "", ".sav").size(), 2u * each + 1);
}

TEST_F(Autosaves, KeepsTheNewestThirtyAutosaves)
{
    Begin();
    GameParty::partyData->saveIndex = 5;
    for (int i = 0; i < 32; i++)
        ASSERT_TRUE(SaveManager::AutoSaveData());
    EXPECT_EQ(GameParty::partyData->saveIndex, 5);
    const auto previews = SaveManager::GetAutoSaveDataPreivews();
    ASSERT_EQ(previews.size(), 30u);
    EXPECT_GT(previews.front().saveTime, previews.back().saveTime);
    EXPECT_EQ(Files::List("UserData/AutoSave").size(), 60u);
    EXPECT_EQ(SaveManager::GetAutoSaveData(previews.back())->partyData->saveIndex, -1);
    EXPECT_TRUE(std::ranges::none_of(previews, &SaveDataPreview::isWayBack)) << "nobody is in a rift";

    MakeAutosavesEarlier(R"("uuid":"\d+",|,"inRift":\w+|,"bytes":\d+)");
    GameParty::partyData->uuid = "another run";
    for (int i = 0; i < 31; i++)
        ASSERT_TRUE(SaveManager::AutoSaveData());
    const auto ofBoth = SaveManager::GetAutoSaveDataPreivews();
    ASSERT_EQ(ofBoth.size(), 31u);
    EXPECT_EQ(ofBoth.back().uuid, previews.front().uuid) << "the first run is lost";

    now -= 3600 * Application::ticksPerSecond;
    GameParty::GainGold(9);
    ASSERT_TRUE(SaveManager::AutoSaveData());
    const auto later = SaveManager::GetAutoSaveDataPreivews();
    EXPECT_EQ(later[0].gold, 109) << "the clock was set back";
    EXPECT_GT(later[0].saveTime, later[1].saveTime) << "the list would mark another one as the newest";
}

TEST_F(Autosaves, WhoGoesBackToAnEarlierSaveKeepsWhatWasFurther)
{
    Begin();
    int& played = GameParty::partyData->gameDuration;
    for (const auto& [reached, inRift] :
         {std::pair{7000, false}, {9000, false}, {9500, true}, {8000, false}, {5000, false}})
    {
        played = reached;
        GameParty::SetSecretPlaceData(
            inRift ? std::make_unique<SecretPlaceData>(SecretPlaceIndex::魔界裂缝1_1) : nullptr);
        Save("run", 1);
    }
    Save("run", 30);
    std::vector<int> further;
    for (const SaveDataPreview& save : SaveManager::GetAutoSaveDataPreivews())
        if (save.gameDuration > played)
            further.push_back(save.gameDuration);
    EXPECT_EQ(further, (std::vector{8000, 9500, 9000})) << "the last one leads out of the rift";

    played = 9500;
    Save("run", 1);
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().size(), 30u);
}

TEST_F(Autosaves, ACopyThatSomebodyHasMadeStaysAndIsNoNewestOne)
{
    Begin();
    Save("own", 1);
    const std::string file = "UserData/AutoSave/" + Files::List("UserData/AutoSave", "", ".sav").front();
    for (const char* copy :
         {"archive_auto_backup.sav", "archive_auto_999999999999999999 (1).sav",
          "archive_auto_999999999999999999.old.sav", "archive_auto_99999999999999999999.sav",
          "archive_auto_9223372036854775806.sav", "archive_auto_3.sav"})
        Files::Write(std::string("UserData/AutoSave/") + copy, Files::Read(file).value());
    Save("own", 1);
    Save("another", 31);
    std::vector<int> gold;
    for (const SaveDataPreview& save : SaveManager::GetAutoSaveDataPreivews())
        if (save.uuid == "own")
            gold.push_back(save.gold);
    EXPECT_EQ(gold, (std::vector{102, 101, 101, 101, 101, 101, 101}));
}

// Empties an autosave, as a power cut may while the file is copied.
void Damage(const SaveDataPreview& save)
{
    Files::Write("UserData/AutoSave/" + save.saveFileName, "");
}
// Fills an autosave with zeros, so that its length doesn't tell of the damage.
void Spoil(const SaveDataPreview& save)
{
    const std::string file = "UserData/AutoSave/" + save.saveFileName;
    Files::Write(file, std::string(static_cast<std::size_t>(Files::Size(file)), '\0'));
}

// The previews of damaged autosaves are still there.
TEST_F(Autosaves, NoGoodAutosaveGivesWayToADamagedOne)
{
    Begin();
    Save("first", 3);
    GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(SecretPlaceIndex::魔界裂缝1_1));
    Save("first", 2);
    const auto first = SaveManager::GetAutoSaveDataPreivews();
    Damage(first[0]);
    Damage(first[2]);
    Save("second", 30);
    for (const std::size_t listed : {32u, 32u})
    {
        const auto previews = SaveManager::GetAutoSaveDataPreivews();
        ASSERT_EQ(previews.size(), listed);
        EXPECT_EQ(previews[30].gold, first[1].gold);
        EXPECT_EQ(previews[31].gold, first[3].gold);
        EXPECT_TRUE(previews[31].isWayBack);
    }
    EXPECT_FALSE(std::exchange(errors.said, {}).empty());
}

// A good one isn't deleted before thirty newer ones are as good.
TEST_F(Autosaves, OnlyAutosavesThatCanBeLoadedPushOutOthers)
{
    Begin();
    Save("first", 10);
    Save("second", 20);
    const auto second = SaveManager::GetAutoSaveDataPreivews();
    for (std::size_t i = 0; i < 8; i++)
        i % 2 ? Spoil(second[i]) : Damage(second[i]);
    Save("second", 10);
    const auto kept = SaveManager::GetAutoSaveDataPreivews();
    ASSERT_EQ(kept.size(), 30u);
    EXPECT_EQ(std::ranges::count(kept, "first", &SaveDataPreview::uuid), 8);
    EXPECT_FALSE(std::exchange(errors.said, {}).empty());
}

// On a failing disk, or among the files of another user. The test puts folders in their place, which
// not even root can read.
TEST_F(Autosaves, AnAutosaveThatCannotBeReadJustNowStays)
{
    Begin();
    for (int i = 0; i < 33; i++)
        ASSERT_TRUE(SaveManager::AutoSaveData());
    const auto files = Files::List("UserData/AutoSave", "", ".sav");
    const auto unreadable = {files[0], files[20]};
    const std::string saves = folder + "/UserData/AutoSave/", apart = folder + "/";
    for (const std::string& file : unreadable)
    {
        std::filesystem::rename(saves + file, apart + file);
        std::filesystem::create_directory(saves + file);
    }
    std::filesystem::remove(saves + files[0].substr(0, files[0].size() - 4) + ".pre");
    Damage({.saveFileName = files[1]});
    std::filesystem::remove(saves + files[1].substr(0, files[1].size() - 4) + ".pre");
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().size(), 30u);
    for (const std::string& file : unreadable)
    {
        ASSERT_TRUE(std::filesystem::remove(saves + file)) << "it was deleted";
        std::filesystem::rename(apart + file, saves + file);
    }
    const auto left = Files::List("UserData/AutoSave", "", ".sav");
    EXPECT_FALSE(std::ranges::count(left, files[1])) << "a broken one stays for ever";
    EXPECT_EQ(SaveManager::GetAutoSaveDataPreivews().size(), 30u);
    EXPECT_FALSE(std::exchange(errors.said, {}).empty());
}

// Nobody leaves a rift before its end, and not every party gets there.
TEST_F(Autosaves, TheNewestAutosaveFromOutsideARiftStaysAndCanBeLoaded)
{
    Begin();
    ASSERT_TRUE(SaveManager::AutoSaveData());
    GameParty::GainGold(1);
    ASSERT_TRUE(SaveManager::AutoSaveData());
    GameParty::SetSecretPlaceData(std::make_unique<SecretPlaceData>(SecretPlaceIndex::魔界裂缝1_1));
    EXPECT_TRUE(SaveManager::GetAutoSaveDataPreivews()[0].isWayBack) << "though nothing was saved inside yet";
    GameParty::GainGold(1);
    ASSERT_TRUE(SaveManager::AutoSaveData());
    MakeAutosavesEarlier(R"(,"inRift":\w+|,"bytes":\d+)");
    auto previews = SaveManager::GetAutoSaveDataPreivews();
    ASSERT_EQ(previews.size(), 3u);
    EXPECT_TRUE(previews[1].isWayBack);

    GameParty::partyData->uuid = "another run";
    for (int i = 0; i < 32; i++)
        ASSERT_TRUE(SaveManager::AutoSaveData());
    previews = SaveManager::GetAutoSaveDataPreivews();
    ASSERT_EQ(previews.size(), 32u);
    EXPECT_EQ(previews[30].gold, 102) << "the newest one, inside the rift, is lost";
    EXPECT_EQ(std::ranges::count_if(previews, &SaveDataPreview::isWayBack), 1);
    EXPECT_TRUE(previews.back().isWayBack);
    GameParty::partyData->uuid = previews.back().uuid;
    LoadGameCanvas::ShowView();
    driver.ClickText("自动存档");
    KeepPicture("way back");
    for (const int key : {274, 13})
        driver.Press(key);
    driver.Wait(0.2f);
    Arrive();
    EXPECT_FALSE(GameParty::InSecretPlace());
    EXPECT_EQ(GameParty::Gold(), 101);
}

TEST_F(SavesTest, SavesByItselfEveryFiveMinutes)
{
    Begin();
    std::int64_t now = Application::Ticks();
    Application::SetClock([&] { return now; });
    const auto saves = [&]
    {
        for (int frame = 0; frame < 3; frame++)
        {
            SaveManager::CheckAutoSave();
            ThreadManager::Wait();
            driver.Frames(1);
        }
        return Files::List("UserData/AutoSave", "", ".sav").size();
    };
    now += 290 * Application::ticksPerSecond;
    EXPECT_EQ(saves(), 0u);
    now += 20 * Application::ticksPerSecond;
    EXPECT_EQ(saves(), 1u);
    EXPECT_EQ(Toast(), "自动保存");
    ToastManager::ShowToast("银两不足！");
    now -= 3600 * Application::ticksPerSecond;
    EXPECT_EQ(saves(), 2u) << "the clock was set back";
    EXPECT_EQ(Toast(), "银两不足！") << "is still being read";
    driver.Wait(3);
    EXPECT_EQ(Toast(), "自动保存");
    std::filesystem::remove_all(folder + "/UserData/AutoSave");
    Files::Write("UserData/AutoSave", "in the way");
    now += 301 * Application::ticksPerSecond;
    EXPECT_EQ(saves(), 0u);
    EXPECT_EQ(Toast(), "保存失败！");
    errors.said.clear();
}

TEST_F(SavesTest, QuickSavesTakeTheRunsSlotOrTheFirstFreeOne)
{
    Begin();
    SaveManager::SaveGame(0);
    GameParty::partyData->saveIndex = -1;
    SaveManager::QuicklySeve();
    EXPECT_EQ(GameParty::partyData->saveIndex, 1);
    Files::Write("UserData/Save/archive_2.sav", Files::Read("UserData/Save/archive_1.sav").value());
    EXPECT_EQ(SaveManager::GetSaveData(2)->partyData->saveIndex, 2) << "a copy belongs to its own slot";
    for (int i = 2; i < 30; i++)
        Files::Write("UserData/Save/archive_" + std::to_string(i) + ".sav", "taken");
    GameParty::partyData->saveIndex = -1;
    SaveManager::QuicklySeve();
    EXPECT_EQ(GameParty::partyData->saveIndex, -1);
    EXPECT_EQ(Toast(), "没有空余的存档位，已保存至自动存档！");
}

SettlementData Settled(int score)
{
    SettlementData run{.userId = GameParty::CurrentUserId(), .totalScore = score};
    return run;
}

TEST_F(SavesTest, TheGlobalRecordKeepsTheBestOfARunAndItsTrialPieces)
{
    Begin();
    GlobalDataManager::GetGlobalData(true);
    EXPECT_FALSE(GlobalDataManager::DidPassGame());
    SettlementData first = Settled(30000);
    first.SetInheritItem(MakeItem(ItemIndex::龙纹剑), 2);
    GlobalDataManager::SettleSaveData(std::move(first));
    GlobalDataManager::SettleSaveData(Settled(20000));
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 30000);
    GlobalDataManager::SettleSaveData(Settled(45000));
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 45000);
    ASSERT_EQ(GlobalDataManager::GetTrialItems().size(), 1u);
    EXPECT_EQ(GlobalDataManager::GetTrialItems()[0]->itemIndex, ItemIndex::龙纹剑);

    // A record in the old format, whose score is capped.
    GameParty::partyData->uuid = "another run";
    SettlementData old = Settled(0);
    old.point = 2000;
    GlobalDataManager::SettleSaveData(std::move(old));
    GlobalDataManager::GetGlobalData(true).dataDic.begin()->second.userId = "somebody else";
    GlobalDataManager::Save(GlobalDataManager::GetGlobalData());
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 5000);
    EXPECT_TRUE(GlobalDataManager::GetTrialItems().empty());
    EXPECT_TRUE(GlobalDataManager::DidPassGame());
}

TEST_F(SavesTest, EachTrialKeepsItsOwnPiece)
{
    using enum ItemIndex;
    const auto pieces = [](const SettlementData& run)
    {
        std::vector<ItemIndex> kinds;
        for (const GameItemPtr& item : run.inheritItems)
            kinds.push_back(item->itemIndex);
        return kinds;
    };
    const auto keep = [](ItemIndex piece, std::size_t trial)
    {
        SettlementData run = Settled(100);
        run.SetInheritItem(MakeItem(piece), trial);
        GlobalDataManager::SettleSaveData(std::move(run));
        return GlobalDataManager::GetSettlementData(GameParty::partyData->uuid);
    };
    Begin();
    const auto first = keep(龙纹剑, 2), second = keep(铁剑, 0);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(pieces(*first), (std::vector{Item_null, Item_null, 龙纹剑})) << "it outlives the next reading";
    EXPECT_EQ(pieces(*second), (std::vector{铁剑, Item_null, 龙纹剑}));
    EXPECT_FALSE(GlobalDataManager::GetSettlementData("another run"));

    const auto older =
        DeserializeObject<SettlementData>(R"({"inheritItems":[null,null,{"itemIndex":2012}]})");
    ASSERT_TRUE(older);
    EXPECT_EQ(pieces(*older), pieces(*first));
}

TEST_F(SavesTest, ADamagedGlobalRecordIsMendedFromItsCopy)
{
    Begin();
    GlobalDataManager::SettleSaveData(Settled(22142));
    std::string damaged = Files::Read("UserData/global.sav").value();
    damaged[40] = damaged[40] == 'A' ? 'B' : 'A';
    Files::Write("UserData/global.sav", damaged);
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 22142);
    EXPECT_EQ(Toast(), "通关记录受损，已用备份补全。");
    errors.said.clear();
    Files::Delete("UserData/global.sav.copy");
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 22142) << "the record itself is whole again";
    EXPECT_TRUE(Files::Exists("UserData/global.sav.copy"));
    EXPECT_EQ(GlobalDataManager::FindOwner(""), GameParty::CurrentUserId());
}

// The game was started on a new computer before the files of the old one were brought there.
TEST_F(SavesTest, WhoHasNothingHereGivesWayToWhoseFilesTheseAre)
{
    const std::string former(32, '7');
    const auto signInAgain = [this]
    {
        StoreAccountManager::StoreLogout();
        StoreAccountManager::HasAccount();
        driver.Frames(3);
        return GameParty::CurrentUserId();
    };
    const auto bring = [&]
    {
        GlobalDataManager::Save({.dataDic = {{"earlier run", {.userId = former, .totalScore = 22142}}}});
    };
    const std::string present = signInAgain();
    ASSERT_NE(present, former);
    EXPECT_EQ(signInAgain(), present) << "nothing was brought yet";

    Begin();
    ASSERT_TRUE(SaveManager::SaveGame(0));
    bring();
    EXPECT_EQ(signInAgain(), present) << "the save would lose its player";
    Files::Delete("UserData/Save/archive_0.sav");
    Files::Delete("UserData/Save/archive_0.pre");
    GlobalDataManager::SettleSaveData(Settled(1));
    EXPECT_EQ(signInAgain(), present) << "the finished run would";
    bring();
    const std::string whole = Files::Read("UserData/global.sav").value();
    for (const char* file : {"UserData/global.sav", "UserData/global.sav.copy"})
        Files::Write(file, "damaged");
    EXPECT_EQ(signInAgain(), present) << "and who knows what was in this";
    errors.said.clear();

    Files::Write("UserData/global.sav", whole);
    EXPECT_EQ(signInAgain(), former);
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 22142);
    EXPECT_EQ(Files::Read("account.txt"), former);
    EXPECT_EQ(Files::Read("account.txt.former"), present);
    EXPECT_EQ(signInAgain(), former);
}

TEST_F(SavesTest, TwoGamesThatSettleAtOnceKeepBothRuns)
{
    Begin();
    constexpr int runs = 20;
    const auto settle = [](const std::string& player)
    {
        for (int i = 0; i < runs; i++)
        {
            GameParty::partyData->uuid = player + std::to_string(i);
            GlobalDataManager::SettleSaveData(Settled(i));
        }
    };
    const pid_t other = fork();
    ASSERT_GE(other, 0);
    settle(other == 0 ? "one" : "two");
    if (other == 0)
        _exit(0);
    waitpid(other, nullptr, 0);
    EXPECT_EQ(GlobalDataManager::GetGlobalData(true).dataDic.size(), 2u * runs);
}

TEST_F(SavesTest, AnUnreadableGlobalRecordIsSetAside)
{
    Begin();
    Files::Write("UserData/global.sav", "sixty hours of somebody's life");
    GlobalDataManager::SettleSaveData(Settled(1000));
    EXPECT_EQ(GlobalDataManager::GetGameScore(), 1000);
    const auto aside = Files::List("UserData", "global.sav.broken");
    ASSERT_EQ(aside.size(), 1u);
    EXPECT_EQ(Files::Read("UserData/" + aside[0]), "sixty hours of somebody's life");
    errors.said.clear();
}

} // namespace
