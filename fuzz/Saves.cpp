#include "config/registries/CharacterConfig.h"
#include "state/GameParty.h"
#include "state/saves/EncryptTool.h"
#include "state/saves/SaveManager.h"

#include <cstdlib>

// A run with something of everything in it.
static std::string GoodSave()
{
    GameParty::RecruitCharacter(*CharacterConfig::GetGameCharacter(CharacterIndex::zud), false, false);
    CharacterConfig::GetGameCharacter(CharacterIndex::凛月)->Init();
    GamePartyData& party = *GameParty::partyData;
    party.itemList = {MakeItem(ItemIndex::龙纹剑), MakeItem(ItemIndex::止血草, 3)};
    party.acceptTasks = {std::make_shared<GameTask>(GameTaskIndex::李小虎的木剑)};
    party.secretPlaceData = std::make_unique<SecretPlaceData>();
    party.secretPlaceInfoDic[SecretPlaceIndex::关外_树林1].lotDatas[{1, 2}].gameItems = party.itemList;
    party.worldMapBuff.partyBuffs.resize(1);
    MaskTilemap::exploredDic[1][2] = true;
    return SerializeObject(SaveManager::CreateSaveData());
}

// Whatever is read at all can be written, and is the same when it is read again.
static void Read(std::string text)
{
    const auto save = DeserializeObject<SaveData>(std::move(text));
    if (!save)
        return;
    const std::string written = SerializeObject(*save);
    const auto again = DeserializeObject<SaveData>(written);
    if (!again || SerializeObject(*again) != written)
        std::abort();
}

// The bytes as a file, as a text, and in the place of a piece of a good save: the first three say where.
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
    return 0;
}
