#include "ui/run/InheritCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/StoreTools.h"
#include "state/progress/Inheritance.h"
#include "state/saves/GlobalDataManager.h"
#include "ui/run/DifficultySelectCell.h"
#include "ui/run/InheritActorViewCell.h"
#include "ui/run/InheritItemsViewCell.h"
#include "ui/run/InheritOneItemViewCell.h"
#include "ui/run/InheritTrialItemCell.h"

using namespace stage;

void InheritCanvas::ShowCanvas(int level)
{
    InheritCanvas& view = GetInstance();
    view.level = level;
    const int totalScore = GlobalDataManager::GetGameScore() + StoreTools::GetAchievementScore();
    view.SetScore(totalScore);
    Bind<Label>(view.Owner(), "提示语")
        .SetText("※继承点数等于最高的通关得分\n当前总继承点数为：" + std::to_string(totalScore));
    Bind<Label>(view.Owner(), "所选难度").SetText(DifficultySelectCell::GetLevelName(level));
    view.ShowOffers(totalScore > 0);
    view.Show();
    view.Owner().Run(view.AsyncLoad());
}

void InheritCanvas::OnMade()
{
    Object& packs = BindObject(Owner(), "礼包");
    inheritItemsViewCells = {packs, "Prefab/UI/难度选择/继承点礼包"};
    inheritTrialItemCells = {packs, "Prefab/UI/难度选择/试炼物品Cell"};
    inheritOneItemViewCells = {BindObject(Owner(), "单件"), "Prefab/UI/难度选择/继承点物品"};
    inheritActorViewCells = {BindObject(Owner(), "故人"), "Prefab/UI/难度选择/继承点角色"};
    OnClick(Owner(), "完成", [this] { Owner().Run(Begin()); });
    OnClick(Owner(), "先看看", [this] { ShowOffers(true); });
    OnClick(Owner(), "返回", [this] { Hide(); });
}

// Until the arrow keys have reached a control, submit starts the run. If points are left, which would be
// lost, submit first only selects the start button. Cancel also closes the screen beneath.
bool InheritCanvas::OnInput()
{
    if (!KeyWalk::Step(Owner()) && Input::ActionDown("RVSubmit"))
    {
        Button& setOut = Bind<Button>(Owner(), "完成");
        currentScore > 0 ? Control::PutKeysOn(&setOut) : setOut.Click();
    }
    const bool leaves = Input::ActionDown("Cancel") && !LoadingCanvas::isLoading();
    if (leaves)
        Hide();
    return !leaves;
}

void InheritCanvas::ShowOffers(bool offers)
{
    BindObject(Owner(), "余泽").SetActive(offers);
    BindObject(Owner(), "初入江湖").SetActive(!offers);
}

template <class Cell>
void InheritCanvas::Offer(CellList<Cell>& cells, const std::vector<InheritObject>& offers)
{
    cells.Show(offers, [this](Cell& cell, const InheritObject& offer)
               { cell.Show(offer, std::bind_front(&InheritCanvas::CheckScore, this)); });
}

// Makes some sixty pictures. Between the groups it waits, so that the loading screen keeps moving.
Routine InheritCanvas::AsyncLoad()
{
    LoadingCanvas::LoadingStart();
    co_await NextFixedStep();
    Offer(inheritItemsViewCells, Inheritance::Packs());
    co_await NextFixedStep();
    Offer(inheritOneItemViewCells, Inheritance::SingleItems());
    co_await NextFixedStep();
    Offer(inheritTrialItemCells, Inheritance::TrialItems());
    co_await NextFixedStep();
    Offer(inheritActorViewCells, Inheritance::Companions());
    LoadingCanvas::LoadingEnd();
    KeyWalk::BeginAt(Bind<Button>(Owner(), "完成"));
}

bool InheritCanvas::CheckScore(const InheritData& oldData, unsigned count)
{
    const std::int64_t delta = oldData.inheritObject.cost * (std::int64_t{count} - oldData.count);
    if (currentScore < delta)
    {
        ToastManager::ShowToast("当前可用继承点数不足！");
        return false;
    }
    SetScore(static_cast<int>(currentScore - delta));
    return true;
}

void InheritCanvas::SetScore(int score)
{
    currentScore = score;
    Bind<Label>(Owner(), "可用").SetText("可用点数：" + std::to_string(score));
}

std::vector<InheritData> InheritCanvas::Chosen() const
{
    std::vector<InheritData> chosen;
    const auto collect = [&](const auto& cells)
    {
        for (const InheritCell* cell : cells.All())
            if (cell->Owner().Active() && cell->inheritData().count != 0)
                chosen.push_back(cell->inheritData());
    };
    collect(inheritItemsViewCells);
    collect(inheritTrialItemCells);
    collect(inheritOneItemViewCells);
    collect(inheritActorViewCells);
    return chosen;
}

// Waits until the loading screen shows, because StartNewGame holds up the frames.
Routine InheritCanvas::Begin()
{
    LoadingCanvas::LoadingStart();
    co_await NextFixedStep();
    GameParty::StartNewGame(level, Chosen());
}
