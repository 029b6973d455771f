#pragma once

#include "config/Names.h"
#include "foundation/Saved.h"

#include <cstdint>
#include <string>
#include <vector>

// A companion in a preview.
struct ActorPreview
{
    CharacterIndex index{};
    int level = 1;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"index", &ActorPreview::index}, Saved{"level", &ActorPreview::level});
    }
};

// What the lists of saves show of each, as SaveData::GetPreviewData tells it. Members named as in
// GamePartyData hold the same. Older saves are listed with a new member, too.
struct SaveDataPreview
{
    int gameDuration = 0;
    int time = 0;
    int gold = 0;
    int prestige = 0, prestigeLevel = 1;
    int level = 0;
    int vesion = 0;
    std::string uuid; // of the run
    std::string userId;
    int stamina = 0;
    std::int64_t saveTime = 0;
    std::vector<ActorPreview> actorPreviewList;
    bool inRift = false;      // the party
    std::int64_t bytes = 0;   // of the save's file, as it was written
    std::string saveFileName; // where it was found
    bool isWayBack = false;   // the run's newest from outside a rift, for whoever is stuck in one
    bool isBehind = false;    // the run's newest slot, but one of its autosaves is further

    static constexpr auto SavedFields()
    {
        using Preview = SaveDataPreview;
        return Fields(Saved{"gameDuration", &Preview::gameDuration}, Saved{"time", &Preview::time},
                      Saved{"gold", &Preview::gold}, Saved{"prestige", &Preview::prestige},
                      Saved{"prestigeLevel", &Preview::prestigeLevel}, Saved{"level", &Preview::level},
                      Saved{"vesion", &Preview::vesion}, SavedOrNull{"uuid", &Preview::uuid},
                      SavedOrNull{"userId", &Preview::userId}, Saved{"stamina", &Preview::stamina},
                      Saved{"saveTime", &Preview::saveTime},
                      Saved{"actorPreviewList", &Preview::actorPreviewList},
                      Saved{"inRift", &Preview::inRift}, Saved{"bytes", &Preview::bytes});
    }
};
