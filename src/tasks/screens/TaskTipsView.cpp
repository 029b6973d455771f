#include "tasks/screens/TaskTipsView.h"

#include "Box.h"
#include "Button.h"
#include "Label.h"
#include "Layout.h"
#include "Scenes.h"
#include "Time.h"
#include "config/names/GameTaskType.h"
#include "foundation/CommonTools.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/telling/StandAside.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"
#include "story/Wording.h"
#include "tasks/Bounties.h"
#include "tasks/screens/TipSheet.h"

#include <algorithm>

using stage::Bind;
using stage::Box;

// "【主线】" in the colour of its kind, then the title.
static std::string HeadingOf(const GameTask& task)
{
    constexpr unsigned colors[] = {0xFF5038, 0x3C9CE8, 0x48B888, 0xF09020}; // by GameTaskType
    const std::string heading = task.GetTitleDisplayString();
    const stage::Color color = stage::Color::Hex(colors[static_cast<std::size_t>(task.GetTaskType())]);
    return CommonTools::GetColorTextString(color, heading.substr(0, heading.size() - task.title.size())) +
           task.title;
}

// How to hand in a task from the log. "" if it isn't handed in there, and while materials are missing.
static std::string WayToHandIn(const GameTask& task)
{
    if (!task.IsHandedInFromLog())
        return "";
    if (Bounties::KindOf(task.taskIndex) == Bounties::Kind::Equipment)
        return Worded("\n备好之后，到[任务]里提交。");
    const bool isReady = !task.taskItems.empty() && GameParty::IsItemEnough(task.taskItems);
    return isReady ? Worded("\n已经集齐，到[任务]里提交。") : "";
}

void TaskTipCell::ShowTask(const GameTask& task)
{
    std::string text = task.tipText.empty() ? task.discription : task.tipText;
    for (const GameItemPtr& item : task.taskItems)
        text += "\n" + item->ColorName() + "    " +
                std::to_string(GameParty::GetCountOfItem(item->itemIndex)) + "/" +
                std::to_string(item->count);
    text += WayToHandIn(task);
    Bind<stage::Label>(Owner(), "标题").SetText(HeadingOf(task));
    Bind<stage::Label>(Owner(), "提要").SetText(text);
}

void TaskTipsView::OnMade()
{
    stage::Object& canvas = stage::Templates::Make("Prefab/UI/任务/任务提示", Owner());
    taskPanel = &stage::BindObject(canvas, "提示板");
    taskPanel->Get<Box>().tint.a = 0; // the scene may begin with a story
    sheet = &taskPanel->Add<TipSheet>();
    sheet->room = place.room;
    taskTipCells = {stage::BindObject(canvas, "卡片"), "Prefab/UI/任务/任务Tip"};
    showOrHideButton = &stage::BindObject(canvas, "收放");
    stage::OnClick(canvas, "收放", [this] { OnClickShowOrHideButton(); });
    const auto countAnew = [this]
    {
        RefrshTaskTips();
        toldOn = -1;
    };
    taskChange = GameParty::taskChangeActions.Add(*this, [this] { RefrshTaskTips(); });
    itemChange = GameParty::itemChangeActions.Add(*this, countAnew);
    taskPanel->position.y -= place.below;
    shownX = taskPanel->position.x;
    RefrshTaskTips();
}

std::optional<std::size_t> TaskTipsView::NewsAmong(const GameTaskList& tasks) const
{
    if (told.empty() || tasks.empty())
        return std::nullopt;
    for (std::size_t i = 0; i < tasks.size(); ++i)
        if (std::ranges::count(told, tasks[i]) == 0)
            return i;
    const bool isSorted = tasks.front() != told.front() && std::ranges::count(tasks, told.front()) > 0;
    return isSorted ? std::optional<std::size_t>(0) : std::nullopt;
}

void TaskTipsView::RefrshTaskTips()
{
    GameTaskList tasks = GameParty::AcceptTasks();
    std::erase_if(tasks, [](const GameTaskPtr& task) { return !task->show; });
    std::vector<Box*> cards;
    std::optional<std::size_t> newestOfStory;
    for (const GameTaskPtr& task : tasks)
    {
        if (task->GetTaskType() == GameTaskType::Main)
            newestOfStory = cards.size();
        TaskTipCell& cell = taskTipCells.At(cards.size());
        cell.ShowTask(*task);
        cards.push_back(&cell.Owner().Get<Box>());
    }
    taskTipCells.HideFrom(cards.size());
    taskPanel->SetActive(!cards.empty());
    stage::Layout::Refresh(*taskPanel->Parent());
    sheet->Show(std::move(cards), newestOfStory, NewsAmong(tasks));
    told = std::move(tasks);
    taskPanel->position.x = TargetX();
}

bool& TaskTipsView::ShowTips()
{
    return place.individual ? showTips : GameParty::ShowTaskTips();
}

float TaskTipsView::TargetX()
{
    return ShowTips() ? shownX : shownX + taskPanel->Get<Box>().Size().x;
}

void TaskTipsView::OnClickShowOrHideButton()
{
    if (taskPanel->position.x == TargetX())
        ShowTips() = !ShowTips();
}

void TaskTipsView::OnFrame()
{
    StandAside(taskPanel->Get<Box>());
    // Texts depend on the story, the bag and the date, so they are written anew after each story, when items
    // change and each morning. Not while the scene changes: it may still show a run that is being left.
    const int today = GameParty::Time() / GameParty::stepPerDay;
    if (Script::Running() || DialogManager::GetInstanceActive())
        toldOn = -1;
    else if (toldOn != today && stage::Scenes::Settled())
    {
        toldOn = today;
        GameParty::RetellTasks();
        RefrshTaskTips();
    }
    const float way = TargetX() - taskPanel->position.x, step = speed * stage::Time::FrameSeconds();
    taskPanel->position.x += std::clamp(way, -step, step);
    showOrHideButton->scale.x = ShowTips() ? 1 : -1;
}
