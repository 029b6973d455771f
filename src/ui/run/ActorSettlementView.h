#pragma once

#include "foundation/views/View.h"
#include "ui/run/SettlementViewBase.h"

class ActorStatisticsCell;
class GameCharacter;
struct StatisticsData;

// The first page of the settlement: the party, and what each of them has done.
class ActorSettlementView : public SettlementViewBase
{
public:
    // Adds an empty entry to the statistics for a member who has none.
    void ShowActorStatistics(const std::vector<GameCharacter*>& gameCharacters,
                             StatisticsData& statisticsData);

private:
    void OnMade() override;
    std::vector<stage::Object*> Rows() const override { return ChildrenOf(*contentRect); }
    void FillPage(std::size_t members);

    stage::Object* contentRect = nullptr;
    CellList<ActorStatisticsCell> actorStatisticsCells;
};
