#pragma once

#include "config/GameConfig.h"
#include "model/GameItem.h"

#include <algorithm>
#include <map>

// A finished run: its scores, and the pieces its trials left to later ones.
struct SettlementData
{
    std::string userId;
    int baseScore = 0, battleScore = 0, taskScore = 0, relationshipScore = 0, efficiencyScore = 0,
        exploreScore = 0, totalScore = 0;
    int level = 0;
    GameItemList inheritItems; // by trial; Item_null for none
    int point = 0;             // in early records, which have no totalScore
    int version = GameConfig::version;

    void SetInheritItem(GameItemPtr item, std::size_t index)
    {
        inheritItems.resize(std::max(inheritItems.size(), index + 1));
        inheritItems[index] = std::move(item);
        MarkGaps();
    }

    static constexpr auto SavedFields()
    {
        using Data = SettlementData;
        return Fields(SavedOrNull{"userId", &Data::userId}, Saved{"baseScore", &Data::baseScore},
                      Saved{"battleScore", &Data::battleScore}, Saved{"taskScore", &Data::taskScore},
                      Saved{"relationshipScore", &Data::relationshipScore},
                      Saved{"efficiencyScore", &Data::efficiencyScore},
                      Saved{"exploreScore", &Data::exploreScore}, Saved{"totalScore", &Data::totalScore},
                      Saved{"level", &Data::level}, SavedWithGaps{"inheritItems", &Data::inheritItems},
                      Saved{"point", &Data::point}, Saved{"version", &Data::version});
    }
    void Loaded() { MarkGaps(); }

private:
    void MarkGaps()
    {
        for (GameItemPtr& item : inheritItems)
            if (!item)
                item = MakeItem(none<ItemIndex>);
    }
};

// All finished runs of this machine, by their uuid.
struct GlobalData
{
    std::map<std::string, SettlementData> dataDic;

    static constexpr auto SavedFields() { return Fields(Saved{"dataDic", &GlobalData::dataDic}); }
};
