#include "ui/run/ScoreSettlementView.h"

#include "Label.h"
#include "Templates.h"
#include "config/names/GameTaskType.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/progress/StatisticsData.h"
#include "state/progress/StatisticsManager.h"

using std::to_string;

namespace
{

using Lines = std::vector<std::string>;

Lines BattleLines(const StatisticsData& data)
{
    return {"击杀敌人：" + to_string(data.totalKill), "击杀精英敌人：" + to_string(data.eliteKilll),
            "击杀BOSS敌人：" + to_string(data.bossKill), "击杀魔化敌人：" + to_string(data.mutantKilll),
            "战斗场次：" + to_string(data.victoryCount) + "/" + to_string(data.battleCount)};
}

Lines TaskLines(const StatisticsData& data)
{
    using StatisticsManager::CountCompletedTasks;
    return {"主线任务：" + to_string(CountCompletedTasks(GameTaskType::Main)),
            "支线任务：" + to_string(CountCompletedTasks(GameTaskType::Side)),
            "悬赏及委托任务：" + to_string(data.taskTotalCount),
            "累计获得声望：" + to_string(GameParty::TotalPrestige()),
            "声望等级：" + to_string(GameParty::PrestigeLevel())};
}

// From the closest relationship down; strangers aren't listed.
std::string Tally(const std::array<int, 5>& people)
{
    std::string text;
    for (int level = 4; level >= 1; level--)
        text += "\n" + GameCharacter::GetRelationshipName(level) + "：" +
                to_string(people[static_cast<std::size_t>(level)]);
    return text;
}

Lines RelationshipLines()
{
    const auto [companions, others] = StatisticsManager::CountRelationships();
    return {"队伍人数：" + to_string(GameParty::GameCharacters().size()) + "\n（好感度统计）" +
                Tally(companions),
            "NPC好感统计：\n（以最大好感度为准）" + Tally(others)};
}

Lines EfficiencyLines(const StatisticsData& data)
{
    return {"通关时间：" + GameParty::GetGameDurationString(GameParty::partyData->gameDuration),
            "通关日期：" + GameParty::GetCurrentTimeString(GameParty::Time(), false),
            "副本通关次数：" + to_string(data.SPCompleteCount),
            "副本奖励次数：" + to_string(data.SPRewardCount), "副本体力消耗：" + to_string(data.staminaCost)};
}

Lines ExploreLines(const StatisticsData& data)
{
    return {"固定事件：" + to_string(data.fixEventCount), "随机事件：" + to_string(data.randomEventCount),
            "作物采集：" + to_string(data.refreshEventCount)};
}

} // namespace

void ScoreSettlementView::ShowStatisticsData(const StatisticsData& data, const SettlementData& settlementData)
{
    ShowBlock("战斗", BattleLines(data), "战斗得分：" + to_string(settlementData.battleScore));
    ShowBlock("任务", TaskLines(data), "任务得分：" + to_string(settlementData.taskScore));
    ShowBlock("人际", RelationshipLines(), "人际关系得分：" + to_string(settlementData.relationshipScore));
    ShowBlock("效率", EfficiencyLines(data), "通关效率得分：" + to_string(settlementData.efficiencyScore));
    ShowBlock("探索", ExploreLines(data), "地图探索得分：" + to_string(settlementData.exploreScore));
}

void ScoreSettlementView::ShowBlock(const char* block, const Lines& lines, const std::string& score)
{
    std::string text;
    for (const std::string& line : lines)
        text += (text.empty() ? "" : "\n") + line;
    stage::Object& sheet = stage::BindObject(Owner(), block);
    stage::Bind<stage::Label>(sheet, "细目").SetText(text);
    stage::Bind<stage::Label>(sheet, "得分").SetText(score);
}
