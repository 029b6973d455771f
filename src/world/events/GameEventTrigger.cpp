#include "Routine.h"
#include "Scenes.h"
#include "battle/BattleManager.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/VariableIndex.h"
#include "foundation/telling/EventCallback.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/progress/StatisticsData.h"
#include "state/saves/SaveManager.h"
#include "tasks/GameTask.h"
#include "world/events/EventRewards.h"
#include "world/events/EventSprite.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapVerbs.h"
#include "world/events/Rift.h"
#include "world/events/SecretPlaceEntry.h"

using namespace Story;

namespace
{

using CharacterIndex::zud;
using enum EventTriggerResult;
using Outcome = ScriptOf<EventTriggerResult>;

constexpr int stepsOfABattle = 20;
constexpr float fortuneAfterABattle = 0.1f;

void Count()
{
    GameParty::StatisticsData().randomEventCount++;
}

Outcome Take(GameRewards rewards)
{
    if (rewards.IsNotEmpty())
        co_await Show({.title = "恭喜获得！", .gameRewards = rewards});
    Count();
    GameParty::GainRewards(rewards);
    co_return Success;
}

Outcome OpenChest(GameEventPtr event)
{
    const GameRewards rewards = EventRewards::MakeChestRewards(event->eventType);
    co_await EventSprite::Open(event->spriteObj);
    co_return co_await Take(rewards);
}

// What is found there is paid by the task.
Outcome Dig(GameEventPtr event)
{
    const bool buried = event->gameTask && event->gameTask->rewards && event->gameTask->rewards->IsNotEmpty();
    constexpr float besideTheMark = 1360; // Roadside shows the mark itself
    Enter(Leader(), besideTheMark);
    co_await Say(Leader(), "找到了藏宝图标记的位置，开始挖掘！");
    Act(Leader(), "kneel");
    Say(Leader(), "挖呀挖，挖呀挖，挖呀挖……");
    co_await Say(Leader(), buried ? "费了好大劲，终于挖到了埋藏的宝物！"
                                  : "挖了好久什么也没有……宝物可能已经被人挖走了……");
    Count();
    co_return Success;
}

Outcome SendChildHome()
{
    Say(zud, "李小虎！可算找到你了，李大婶以为你走丢了，在到处找你呢！");
    Say(CharacterIndex::李小虎, "哦，知道了，我这就回去。");
    co_await Say(zud, "这下好了，李大婶可以安心了……");
    co_return Success;
}

// Foes of the same kind as those of a hunt live in the same area. Tells the player, once for each task, that
// these weren't the ones.
void TellFromTheHunted(const GameEvent& beaten)
{
    static std::vector<stage::Handle<GameTask>> told;
    const GameTaskList& tasks = GameParty::AcceptTasks();
    const auto hunt =
        std::ranges::find_if(tasks, [&](const GameTaskPtr& task)
                             { return task->gameEvent && task->gameEvent->eventType == beaten.eventType; });
    if (beaten.gameTask || hunt == tasks.end() || std::ranges::count(told, stage::Handle(**hunt)) > 0)
        return;
    told.emplace_back(**hunt);
    const bool isPointedAt = std::ranges::count(GameParty::GetTrackTasks(), *hunt) > 0;
    ToastManager::ShowOnceBack(isPointedAt ? "要找的不是这一拨，红箭指的才是！"
                                           : "要找的不是这一拨，到任务里勾上「追踪」，红箭会指路！");
}

void AfterVictory(const GameEvent& event)
{
    Count();
    TellFromTheHunted(event);
    GameParty::TimeElapse(stepsOfABattle);
    EventCallback::worldSenceCallback = [before = EventCallback::worldSenceCallback]
    {
        Run(before);
        GameParty::AddWorldMapBuff(fortuneAfterABattle);
    };
}

Outcome FightFoes(GameEventPtr event)
{
    if (Get(VariableIndex::进入永安城) <= 0 && GameParty::GameCharacters().size() < 2)
    {
        co_await Say(zud, "路上先不要惹事，还是[先去灵汐派西南边的永安城查探下情况吧]。");
        co_return Fail;
    }
    Reply<EventTriggerResult> end;
    BattleManager::GotoBattleScene(*event, end.Answer());
    const EventTriggerResult result = co_await end;
    if (result == BattleVictory)
        AfterVictory(*event);
    else
        Withdraw();
    co_return result;
}

void WarnOfRiftsOnce()
{
    if (Get(VariableIndex::魔界裂缝提示) != 0)
        return;
    Say(Leader(), "此裂缝中含有大量魔气，似乎与魔劫有关，里面的敌人均是魔化状态，通关难度非常大，且"
                  "[进入后将无法像正常副本一样随时退出]。");
    Say(Leader(), "若是遇到无法通关的情况，请直接读取进入之前的存档，[进入前默认会自动存档]。");
    Set(VariableIndex::魔界裂缝提示, 1);
}

ScriptOf<bool> Dares(std::string question)
{
    co_await SayAndStay(Leader(), question);
    co_return co_await Choose("确定进入", "暂不进入") == 0;
}

Outcome EnterRift(GameEventType type)
{
    const std::string name = Rift::Of(type).name;
    WarnOfRiftsOnce();
    if (!co_await Dares("是否进入" + name + "？"))
        co_return Fail;
    if (!SecretPlaceEntry::HasStaminaFor(name))
        co_return Fail;
    if (!SaveManager::AutoSaveData() && !co_await Dares("自动存档失败，是否确定仍要进入？"))
        co_return Fail;
    SecretPlaceEntry::LoadSecretPlaceScene(static_cast<SecretPlaceIndex>(type));
    Count();
    co_return Success;
}

Outcome Play(GameEventPtr event)
{
    const GameEventType type = event->eventType;
    switch (GameEvent::KindOf(type))
    {
    case GameEvent::Kind::Find:
        co_return co_await Take(EventRewards::MakeFindRewards(type));
    case GameEvent::Kind::Chest:
        co_return co_await OpenChest(event);
    case GameEvent::Kind::Foes:
        co_return co_await FightFoes(event);
    case GameEvent::Kind::Rift:
        co_return co_await EnterRift(type);
    case GameEvent::Kind::Marker:
    case GameEvent::Kind::Nothing:
        break;
    }
    if (type == GameEventType::藏宝图任务)
        co_return co_await Dig(event);
    if (type == GameEventType::李大婶_孩子走丢)
        co_return co_await SendChildHome();
    co_return Fail;
}

Script PlayAndReport(GameEventPtr event, Action<EventTriggerResult> action)
{
    const EventTriggerResult result = co_await Play(event);
    Run(action, result);
}

// Waits until no other script is running. If the party leaves the map before that, the event is finished
// when the map next starts.
stage::Routine FinishWhenFree(GameEventPtr event)
{
    while (Script::Running() || !stage::Scenes::Settled())
        co_await stage::NextFrame();
    GameEventManager::Finish(event);
}

} // namespace

void GameEvent::EventTigger(Action<EventTriggerResult> action)
{
    PlayAndReport(shared_from_this(), std::move(action)).Start();
}

void GameEvent::WillReomveTrigger()
{
    if (willRemove)
        EventSprite::Vanish(spriteObj, [event = shared_from_this()]
                            { stage::Scenes::Root().Run(FinishWhenFree(event)); });
}
