#pragma once

#include "config/Names.h"
#include "config/names/Direction.h"
#include "dungeon/SecretPlaceData.h"
#include "state/BatchSelectData.h"
#include "state/PartyBuff.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/StoryGain.h"
#include "tasks/GameTask.h"

// The party's record: its place, time, members, belongings, tasks and counts.
struct GamePartyData
{
    using Shops = std::map<CityIndex, GameItemList>;

    std::string uuid;     // of the run: when it began, in ticks
    std::string userId;   // of whoever began it
    int level = 0;        // difficulty; from 3 on the circles of hell
    int saveIndex = -1;   // the slot it was last saved in
    int gameDuration = 0; // seconds of play
    int time = 0;         // steps
    int gold = 0;
    int prestige = 0, totalPrestige = 0, prestigeLevel = 1;
    int stamina = 0;
    CityIndex cityIndex = none<CityIndex>; // also while in a dungeon that was entered from there
    int regionIndex = 0, subRegionIndex = 0;
    std::vector<CityIndex> exploredCity;
    std::unique_ptr<SecretPlaceData> secretPlaceData; // while in a dungeon
    std::map<SecretPlaceIndex, SecretPlaceInfo> secretPlaceInfoDic;
    std::map<EnemyIndex, int> enemyAtlasDic; // 1 for each kind that the party has met
    GridPos pos;
    Direction direction = Direction::Down;
    Direction face = Direction::Right;
    GameItemList itemList;
    std::vector<ItemIndex> quickItemIndexes;
    std::vector<CharacterIndex> characterIndexList; // gameCharacters, as saved
    std::vector<CharacterIndex> embattleIndexList, assistIndexList;
    std::map<CharacterIndex, int> absentDic; // who stays behind or waits for room, and their old place
    bool embattleJoiner = true;              // whoever joins steps into the line-up, if it has room
    bool autoBattle = false;
    std::vector<GameCharacter*> gameCharacters; // in the order in which they joined, the leader first
    GameTaskList acceptTasks, completedTasks, trackTasks;
    std::vector<int> trackTaskIndexs; // trackTasks as saved: their positions in acceptTasks
    Shops shopItemDicGrocery, shopItemDicChemists, shopItemDicTavern, shopItemDicPrestige;
    std::map<CharacterIndex, GameItemList> characterShopDic; // used nowhere, but kept in saves
    BatchSelectData batchSelectData;
    bool showTaskTips = true;
    PartyBuffData worldMapBuff;
    int startPoint = 0; // star points
    std::map<StarDiskIndex, int> starPartyDic;
    StatisticsData statisticsData;
    bool loansAreBack = false;         // companions who left have returned the party's things
    std::vector<StoryGain> storyGains; // of all stories that haven't come to their end

    // The party can't leave a rift before its end.
    bool IsInRift() const;
    // MakeSaveData is to be called before the record is written, LoadSaveData after it was read.
    void MakeSaveData();
    void LoadSaveData();

    static constexpr auto SavedFields()
    {
        using Data = GamePartyData;
        return Fields(
            SavedOrNull{"uuid", &Data::uuid}, SavedOrNull{"userId", &Data::userId},
            Saved{"level", &Data::level}, Saved{"saveIndex", &Data::saveIndex},
            Saved{"gameDuration", &Data::gameDuration}, Saved{"time", &Data::time},
            Saved{"gold", &Data::gold}, Saved{"prestige", &Data::prestige},
            Saved{"totalPrestige", &Data::totalPrestige}, Saved{"prestigeLevel", &Data::prestigeLevel},
            Saved{"stamina", &Data::stamina}, Saved{"cityIndex", &Data::cityIndex},
            Saved{"regionIndex", &Data::regionIndex}, Saved{"subRegionIndex", &Data::subRegionIndex},
            Saved{"exploredCity", &Data::exploredCity}, Saved{"secretPlaceData", &Data::secretPlaceData},
            SavedByNumber{"secretPlaceInfoDic", &Data::secretPlaceInfoDic},
            SavedByNumber{"enemyAtlasDic", &Data::enemyAtlasDic}, Saved{"pos", &Data::pos},
            Saved{"direction", &Data::direction}, Saved{"face", &Data::face},
            Saved{"itemList", &Data::itemList}, Saved{"quickItemIndexes", &Data::quickItemIndexes},
            Saved{"characterIndexList", &Data::characterIndexList},
            Saved{"embattleIndexList", &Data::embattleIndexList},
            Saved{"assistIndexList", &Data::assistIndexList}, Saved{"embattleJoiner", &Data::embattleJoiner},
            Saved{"autoBattle", &Data::autoBattle}, Saved{"acceptTasks", &Data::acceptTasks},
            Saved{"completedTasks", &Data::completedTasks}, Saved{"trackTaskIndexs", &Data::trackTaskIndexs},
            Saved{"shopItemDicGrocery", &Data::shopItemDicGrocery},
            Saved{"shopItemDicChemists", &Data::shopItemDicChemists},
            Saved{"shopItemDicTavern", &Data::shopItemDicTavern},
            Saved{"shopItemDicPrestige", &Data::shopItemDicPrestige},
            Saved{"characterShopDic", &Data::characterShopDic},
            Saved{"batchSelectData", &Data::batchSelectData}, Saved{"showTaskTips", &Data::showTaskTips},
            Saved{"worldMapBuff", &Data::worldMapBuff}, Saved{"startPoint", &Data::startPoint},
            Saved{"starPartyDic", &Data::starPartyDic}, Saved{"statisticsData", &Data::statisticsData},
            Saved{"loansAreBack", &Data::loansAreBack}, Saved{"storyGains", &Data::storyGains},
            SavedByNumber{"absentDic", &Data::absentDic}, SavedBefore{"wonBattles", &Data::storyGains});
    }
};
