#include "ui/run/SettlementCanvas.h"

#include "Button.h"
#include "Input.h"
#include "foundation/telling/Script.h"
#include "foundation/views/KeyWalk.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"
#include "state/progress/StatisticsManager.h"
#include "state/saves/GlobalDataManager.h"
#include "story/SpecialEvent.h"
#include "ui/run/ActorSettlementView.h"
#include "ui/run/FinalSettlementView.h"
#include "ui/run/ScoreSettlementView.h"

using namespace stage;

Reply<bool> SpecialEvent::ShowSettlement()
{
    Reply<bool> closed;
    SettlementCanvas::ShowCanvas([answer = closed.Answer()] { answer(true); });
    return closed;
}

void SettlementCanvas::ShowCanvas(Action<> callback)
{
    SettlementCanvas& view = GetInstance();
    view.callback = std::move(callback);
    view.Show();
    view.Settle();
    view.ShowPage(0);
}

void SettlementCanvas::OnMade()
{
    pages = {&Bind<ActorSettlementView>(Owner(), "群侠"), &Bind<ScoreSettlementView>(Owner(), "行迹"),
             &Bind<FinalSettlementView>(Owner(), "总评")};
    OnClick(Owner(), "上一页", [this] { ShowPage(page - 1); });
    OnClick(Owner(), "下一页", [this] { ShowPage(page + 1); });
    OnClick(Owner(), "收卷", [this] { OnClickExit(); });
}

// Cancel doesn't close it: the run is over.
bool SettlementCanvas::OnInput()
{
    if (!KeyWalk::Step(Owner()) && Input::ActionDown("RVSubmit"))
        Onward().Get<Button>().Click();
    return true;
}

void SettlementCanvas::Settle()
{
    const SettlementData settlementData = StatisticsManager::GetSettlementData();
    GlobalDataManager::SettleSaveData(settlementData);
    StatisticsData& statistics = GameParty::StatisticsData();
    Bind<ActorSettlementView>(Owner(), "群侠").ShowActorStatistics(GameParty::GameCharacters(), statistics);
    Bind<ScoreSettlementView>(Owner(), "行迹").ShowStatisticsData(statistics, settlementData);
    Bind<FinalSettlementView>(Owner(), "总评").ShowSettlementData(settlementData);
}

void SettlementCanvas::ShowPage(int newPage)
{
    page = newPage;
    SettlementViewBase* shown = pages.at(static_cast<std::size_t>(page));
    for (SettlementViewBase* each : pages)
        each->Owner().SetActive(each == shown);
    shown->StartAnimation();
    BindObject(Owner(), "上一页").SetActive(shown != pages.front());
    BindObject(Owner(), "下一页").SetActive(shown != pages.back());
    if (!KeyWalk::At(Owner()))
        KeyWalk::BeginAt(Onward().Get<Button>());
}

Object& SettlementCanvas::Onward() const
{
    return BindObject(Owner(), page + 1 < std::ssize(pages) ? "下一页" : "收卷");
}

void SettlementCanvas::OnClickExit()
{
    Hide();
    for (SettlementViewBase* each : pages)
        each->animationFlag = false;
    Run(std::exchange(callback, nullptr));
}
