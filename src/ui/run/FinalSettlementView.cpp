#include "ui/run/FinalSettlementView.h"

#include "Label.h"
#include "Templates.h"
#include "foundation/Numbers.h"
#include "state/progress/StatisticsManager.h"

using namespace stage;

void FinalSettlementView::ShowSettlementData(const SettlementData& data)
{
    const auto show = [this](const std::string& row, const std::string& value)
    {
        Bind<Label>(Owner(), row).SetText(row + "：" + value);
    };
    show("基础得分", NumberText(data.baseScore));
    show("战斗得分", NumberText(data.battleScore));
    show("任务得分", NumberText(data.taskScore));
    show("人际关系得分", NumberText(data.relationshipScore));
    show("通关效率得分", NumberText(data.efficiencyScore));
    show("地图探索得分", NumberText(data.exploreScore));
    show("难度加成", NumberText(StatisticsManager::GetDiffcultRate()) + "倍");
    show("最终得分", NumberText(data.totalScore));
}

std::vector<Object*> FinalSettlementView::Rows() const
{
    std::vector<Object*> rows = ChildrenOf(BindObject(Owner(), "榜"));
    if (!rows.empty())
        rows.erase(rows.begin());
    return rows;
}
