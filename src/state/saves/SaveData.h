#pragma once

#include "config/registries/ActorConfig.h"
#include "config/registries/CharacterConfig.h"
#include "state/GameData.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveDataPreview.h"
#include "state/saves/SaveFields.h"
#include "world/MaskTilemap.h"
#include "world/events/GameEventManager.h"

#include <cstdint>

// One saved game. Made for writing, it only refers to the live stores; read from a file, it owns its parts
// until GameParty::LoadSaveData hands them over. Without characterDic or actorDic that registry stays as it
// is; any other missing part empties its store.
struct SaveData
{
    template <class T>
    using Store = std::shared_ptr<T>;
    template <class T>
    static Store<T> Live(T& store)
    {
        return {std::shared_ptr<void>(), &store};
    }

    // Of a new game: nothing but empty stores.
    SaveData();

    Store<CharacterConfig::Characters> characterDic;
    Store<ActorConfig::Actors> actorDic;
    Store<GamePartyData> partyData;
    Store<std::vector<GameEventList>> randomEventList;
    Store<std::vector<EventRefrshData>> radnomRefreshData;
    Store<MaskTilemap::Explored> exploredDic;
    Store<std::map<CityIndex, GameTaskList>> rewardTaskDic;
    Store<GameData> gameData;
    Store<std::map<std::string, int>> mapEventDatas, mapEventRefreshDatas;
    std::int64_t saveTime; // in ticks
    int version = 0;

    // Whether its party has a companion whom the game knows. False also if the file was no save: any other
    // record can be read as one, but without members.
    bool HasMembers() const;
    SaveDataPreview GetPreviewData() const;
    // The save as JSON. Reuses the memory of `paper`, a string that is no longer needed, which is faster
    // than allocating.
    std::string Text(std::string paper = {}) const;

    static constexpr auto SavedFields()
    {
        return Fields(
            SavedByNumber{"characterDic", &SaveData::characterDic},
            SavedByNumber{"actorDic", &SaveData::actorDic}, Saved{"partyData", &SaveData::partyData},
            Saved{"randomEventList", &SaveData::randomEventList},
            Saved{"radnomRefreshData", &SaveData::radnomRefreshData},
            Saved{"exploredDic", &SaveData::exploredDic},
            SavedByNumber{"rewardTaskDic", &SaveData::rewardTaskDic}, Saved{"gameData", &SaveData::gameData},
            Saved{"mapEventDatas", &SaveData::mapEventDatas},
            Saved{"mapEventRefreshDatas", &SaveData::mapEventRefreshDatas},
            Saved{"saveTime", &SaveData::saveTime}, Saved{"version", &SaveData::version});
    }
    // Called after reading. Throws if partyData is null. Gives each character and actor the index that is
    // their key.
    void Loaded();
};

// They take long to compile, and are made once, in SaveData.cpp.
extern template std::string SerializeObject(const SaveData& record, std::string paper);
extern template std::unique_ptr<SaveData> DeserializeObject(std::string text);
