#include "story/Deeds.h"

#include "config/registries/CityConfig.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"

namespace Story
{

Script Receive(GameRewards rewards)
{
    co_await Show({.title = "获得了", .gameRewards = rewards});
    GameParty::GainRewards(rewards);
}

Script Receive(GameItemPtr item)
{
    return Receive(GameRewards{.items = {std::move(item)}});
}

Reply<bool> Confirm(std::string question)
{
    const Reply<bool> reply;
    AlertViewManager::ShowAlertView(
        "提示", question, "确定", [answer = reply.Answer()] { answer(true); }, "取消",
        [answer = reply.Answer()] { answer(false); });
    return reply;
}

Reply<bool> Fight(GameEventType enemies, BattleMap map)
{
    const Reply<bool> reply;
    if (battle)
        battle(enemies, map, reply.Answer());
    else
        // Whoever waits for the end of this battle goes no further.
        ToastManager::ShowToast("敌人数目为0！");
    return reply;
}

void Checkpoint(BackTo place)
{
    const CityIndex city = GameParty::CityIndex();
    const int region = GameParty::RegionIndex();
    if (place != BackTo::Here)
        GameParty::RegionIndex() = 0;
    if (place == BackTo::Map)
    {
        GameParty::Pos() = CityConfig::GetCityPos(city).value_or(GameParty::Pos());
        GameParty::CityIndex() = CityIndex::Null;
    }
    GameParty::TemporarySave();
    GameParty::CityIndex() = city;
    GameParty::RegionIndex() = region;
}

Script GoBack()
{
    if (GameParty::isInWorldScene())
        co_await WorldStarts();
    else
        co_await CityStarts();
    Reply<bool> gone;
    GameParty::TemporaryLoad(true, [answer = gone.Answer()](SaveData&) { answer(true); });
    co_await gone;
}

} // namespace Story
