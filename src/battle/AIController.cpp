#include "battle/AIController.h"

#include "Log.h"
#include "Object.h"
#include "battle/ActionSearch.h"
#include "battle/BattleCrtl.h"
#include "foundation/views/RVLog.h"

void AIController::startAction(GameBattler& gameBattler)
{
    if (Leads() || battleCrtl.battleEnd)
        return;
    battler = &gameBattler;
    optimalAction.reset();
    battleCrtl.cameraFollows.Call(battler);
    battleCrtl.DeselectBattler();
    battleCrtl.SelectBattler(gameBattler);
    searching = battleCrtl.Owner().Run(AsyncStartAction());
}

stage::Routine AIController::AsyncStartAction()
{
    try
    {
        ActionSearch search(battleCrtl, *battler, battleCrtl.moveSquareList);
        co_await search.Run();
        optimalAction = SelectOptimalAction(*battler, search.optimalActionList);
        if (battleCrtl.moveSquareList.size() >= 2)
            battleCrtl.MakeSelectActorMove(optimalAction ? optimalAction->moveSquare : search.Approach());
    }
    catch (const std::exception& error)
    {
        stage::Log::Error("the turn of ", battler->Name(), " failed and is passed over: ", error.what());
        RVLog::AddString(std::string("异常：") + error.what());
        RVLog::ShowLogText();
        optimalAction.reset();
    }
    if (battler->actionState != ActionState::Moving)
        ProcessOptimalAction();
}

void AIController::ProcessOptimalAction()
{
    GameBattler& led = *std::exchange(battler, nullptr);
    if (const auto action = std::exchange(optimalAction, std::nullopt))
    {
        battleCrtl.ProcessAction(led, action->skill, action->selectSquare);
        return;
    }
    led.actionState = ActionState::InAction;
    battleCrtl.MakeActionFinish();
}

void AIController::Stop()
{
    searching.Stop();
    battler = nullptr;
    optimalAction.reset();
}
