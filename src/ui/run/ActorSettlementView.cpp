#include "ui/run/ActorSettlementView.h"

#include "Grid.h"
#include "Layout.h"
#include "npc/GameCharacter.h"
#include "state/progress/StatisticsData.h"
#include "ui/run/ActorStatisticsCell.h"

void ActorSettlementView::OnMade()
{
    contentRect = &stage::BindObject(Owner(), "众人");
    actorStatisticsCells = {*contentRect, "Prefab/UI/通关结算/通关角色Cell"};
}

void ActorSettlementView::ShowActorStatistics(const std::vector<GameCharacter*>& gameCharacters,
                                              StatisticsData& statisticsData)
{
    actorStatisticsCells.Show(
        gameCharacters, [&](ActorStatisticsCell& cell, const GameCharacter* member)
        { cell.ShowStatisticsData(*member, statisticsData.GetActorData(member->index)); });
    FillPage(gameCharacters.size());
}

// Scales the cells so that all members fit on the page.
void ActorSettlementView::FillPage(std::size_t members)
{
    constexpr int mostColumns = 6;
    const int columns = members <= 6 ? 3 : members <= 8 ? 4 : members <= 15 ? 5 : mostColumns;
    const float scale = static_cast<float>(mostColumns) / static_cast<float>(columns);
    contentRect->Get<stage::Grid>().columns = std::clamp(static_cast<int>(members), 1, columns);
    contentRect->scale = {scale, scale};
    stage::RebuildLayout(*contentRect);
}
