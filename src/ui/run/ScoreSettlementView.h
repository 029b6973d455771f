#pragma once

#include "ui/run/SettlementViewBase.h"

#include <string>

struct SettlementData;
struct StatisticsData;

// The second page of the settlement: what the run has counted, under the five parts of its score.
class ScoreSettlementView : public SettlementViewBase
{
public:
    void ShowStatisticsData(const StatisticsData& data, const SettlementData& settlementData);

private:
    std::vector<stage::Object*> Rows() const override { return ChildrenOf(Owner()); }
    void ShowBlock(const char* block, const std::vector<std::string>& lines, const std::string& score);
};
