#include "tasks/screens/RewardTaskCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "Layout.h"
#include "config/registries/CityConfig.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"
#include "tasks/RewardTaskMgr.h"

using namespace stage;

// Its gold and prestige, for whoever compares the notices.
static std::string PayOf(const GameTask& task)
{
    const GameRewards pay = task.rewards.value_or(GameRewards{});
    std::string text = pay.gold > 0 ? "赏银 " + std::to_string(pay.gold) : "";
    if (pay.prestige > 0)
        text += (text.empty() ? "声望 " : "  声望 ") + std::to_string(pay.prestige);
    return text;
}

void RewardTaskCell::ShowRewardTask(const GameTask& task)
{
    Bind<Label>(Owner(), "标题").SetText(task.title);
    Bind<Label>(Owner(), "难易").SetText("难度：" + task.GetDifficultyColorString());
    Bind<Label>(Owner(), "赏格").SetText(PayOf(task));
}

void RewardTaskCanvas::OnMade()
{
    Object& notices = BindObject(Owner(), "榜");
    taskCellList = {notices, "Prefab/UI/任务/悬赏任务Cell"};
    taskListSegmentCtl = &notices.Get<SegmentControl>();
    taskListSegmentCtl->startReset = false;
    taskListSegmentCtl->segmentCallback = [this](int index)
    {
        OnSelect(index);
    };
    taskDetailView = &Bind<TaskDetailView>(Owner(), "详情");
    taskDetailView->acceptCallback = [this](const GameTaskPtr& task)
    {
        OnClickAcceptTask(task);
    };
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

void RewardTaskCanvas::ShowRewardTaskList(CityIndex city)
{
    RewardTaskCanvas& view = GetInstance();
    view.cityIndex = city;
    view.Show();
    Bind<Label>(view.Owner(), "榜名").SetText(CityConfig::GetCityName(city) + "悬赏榜");
    view.ShowTaskList(0);
}

void RewardTaskCanvas::ShowTaskList(int selected)
{
    rewardTaskList = RewardTaskMgr::GetCityRewardTasks(cityIndex);
    taskListSegmentCtl->segmentButtons.clear();
    taskCellList.Show(rewardTaskList,
                      [this](RewardTaskCell& cell, const GameTaskPtr& task)
                      {
                          cell.ShowRewardTask(*task);
                          taskListSegmentCtl->AddSegmentButton(cell.Owner().Get<SegmentButton>());
                      });
    Bind<Label>(Owner(), "刷新").SetText(std::to_string(GameParty::GetRewardTaskRefreshDays()) + "天后刷新");
    Bind<Label>(Owner(), "已揭")
        .SetText("已揭 " + std::to_string(GameParty::GetRewardTasks().size()) + "/" +
                 std::to_string(GameParty::rewardTaskMaxCount));
    Bind<Label>(Owner(), "空白")
        .SetText(rewardTaskList.empty() ? "榜文都已揭尽，过几日再来。" : "挑一张榜文看看。");
    RebuildLayout(Owner());
    taskListSegmentCtl->SetSegmentIndex(selected);
}

void RewardTaskCanvas::OnSelect(int index)
{
    BindObject(Owner(), "空白").SetActive(index < 0);
    if (index < 0)
        taskDetailView->Owner().SetActive(false);
    else
        taskDetailView->ShowTaskDetail(rewardTaskList[static_cast<std::size_t>(index)]);
}

void RewardTaskCanvas::OnClickAcceptTask(const GameTaskPtr& task)
{
    if (RewardTaskMgr::Accept(cityIndex, task))
        ShowTaskList(taskListSegmentCtl->SegmentIndex());
}

bool RewardTaskCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel"));
}
