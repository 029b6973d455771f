#include "Driver.h"
#include "Files.h"
#include "Game.h"
#include "Scenes.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/saves/EncryptTool.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

#include <cstdlib>
#include <filesystem>

// A run with many things in it, but with two people only: nearly all changes would otherwise fall on the
// hundreds of others.
static std::string GoodSave()
{
    GameParty::RecruitCharacter(*CharacterConfig::GetGameCharacter(CharacterIndex::zud), false, false);
    CharacterConfig::GetGameCharacter(CharacterIndex::凛月)->Init();
    GamePartyData& party = *GameParty::partyData;
    party.cityIndex = CityIndex::灵汐派;
    party.itemList = {MakeItem(ItemIndex::龙纹剑), MakeItem(ItemIndex::止血草, 3)};
    party.acceptTasks = {std::make_shared<GameTask>(GameTaskIndex::李小虎的木剑)};
    party.secretPlaceData = std::make_unique<SecretPlaceData>();
    party.secretPlaceInfoDic[SecretPlaceIndex::关外_树林1].lotDatas[{1, 2}].gameItems = party.itemList;
    party.worldMapBuff.partyBuffs.resize(1);
    party.storyGains = {{.byChance = true,
                         .rewards = {.gold = 1, .exp = 1, .prestige = 1, .items = party.itemList},
                         .fighters = {CharacterIndex::zud},
                         .favor = {{CharacterIndex::zud, 1}}}};
    MaskTilemap::exploredDic[1][2] = true;

    const auto save = DeserializeObject<SaveData>(SerializeObject(SaveManager::CreateSaveData()));
    const auto stranger = [](const auto& entry)
    {
        return entry.first != CharacterIndex::zud && entry.first != CharacterIndex::凛月;
    };
    std::erase_if(*save->characterDic, stranger);
    std::erase_if(*save->actorDic, stranger);
    return SerializeObject(*save);
}

// Loads the save, plays a few frames of its scene, and writes it again.
static void Play(SaveData& save)
{
    stage::Driver driver;
    Game::Start();
    GameParty::LoadSaveData(save);
    GameParty::StartGame(nullptr);
    driver.WaitFor(stage::Scenes::Settled);
    driver.Frames(5);
    for (const GameCharacter* member : GameParty::partyData->gameCharacters)
    {
        member->Name();
        if (GameActor* actor = member->actor())
            actor->GetMaxHp();
    }
    if (!DeserializeObject<SaveData>(SerializeObject(SaveManager::CreateSaveData())))
        std::abort();
    GameParty::EndGame();
}

// Whatever is read at all can be written, and is the same when it is read again. If its party has members, it
// can also be played.
static void Read(std::string text)
{
    const auto save = DeserializeObject<SaveData>(std::move(text));
    if (!save)
        return;
    const std::string written = SerializeObject(*save);
    const auto again = DeserializeObject<SaveData>(written);
    if (!again || SerializeObject(*again) != written)
        std::abort();
    if (save->HasMembers())
        Play(*save);
}

// The text with this number in place of the next one that begins after `place`.
static std::string WithNumber(std::string text, std::size_t place, int number)
{
    constexpr const char* digits = "-0123456789";
    const std::size_t begin = text.find_first_of(digits, text.find_first_not_of(digits, place));
    if (begin != std::string::npos)
        text.replace(begin, text.find_first_not_of(digits, begin) - begin, std::to_string(number));
    return text;
}

// Keeps out of the player's own data folder.
extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    stage::Files::SetDataFolder(std::filesystem::temp_directory_path() / "dengying-fuzz");
    return 0;
}

// Decrypts the bytes as a file, reads them as a text, and puts them into a good save, once over a piece of
// its text and once as a number. The first three bytes say where.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* bytes, std::size_t size)
{
    static const std::string good = GoodSave();
    const std::string text(reinterpret_cast<const char*>(bytes), size);
    EncryptTool::DecryptString(text);
    Read(text);
    if (size < 4)
        return 0;
    const std::size_t place = (bytes[0] | bytes[1] << 8 | bytes[2] << 16) % good.size();
    Read(std::string(good).replace(place, size - 3, text, 3));
    auto number = static_cast<unsigned>(static_cast<signed char>(bytes[3]));
    for (std::size_t i = 4; i < std::min<std::size_t>(size, 7); i++)
        number = number << 8 | bytes[i];
    Read(WithNumber(good, place, static_cast<int>(number)));
    return 0;
}
