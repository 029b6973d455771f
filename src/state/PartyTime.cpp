#include "state/PartyTime.h"

#include "config/names/ShopType.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/CityConfig.h"
#include "state/GamePartyData.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "tasks/RewardTaskMgr.h"

#include <algorithm>
#include <array>

Listeners<int> GameParty::staminaChangeActions, GameParty::timeChangeActions;

int GameParty::Time()
{
    return partyData->time;
}

int GameParty::GetStamina()
{
    return partyData->stamina;
}

float GameParty::ShareOfDay()
{
    return static_cast<float>(Time() % stepPerDay) / stepPerDay;
}

void GameParty::TimeElapse(int value)
{
    const int before = Time() / stepPerDay;
    partyData->time += value;
    const int now = Time() / stepPerDay;
    const auto passed = [&](int interval)
    {
        return now / interval > before / interval;
    };

    if (now > before)
        GainStamina(DailyStaminaRecover() * (now - before));
    if (passed(carryItemsRefreshInterval))
        CharacterConfig::EveryOneRefreshCarryItems();
    GameCharacter::CheckRefreshEntrustTask();
    if (passed(rewardTaskRefreshInterval))
        RewardTaskMgr::RefreshRewardTask();
    if (passed(ShopItemRefreshInterval))
        RefreshAllShopItems();
    if (passed(PrestigeItemRefreshInterval))
        RefreshAllPrestigeItems();
    partyData->worldMapBuff.TimeElapse(value);
    timeChangeActions.Call(Time());
}

std::string GameParty::GetCurrentTimeString()
{
    return GetCurrentTimeString(Time(), true);
}

std::string GameParty::GetCurrentTimeString(int time, bool showHour)
{
    constexpr int daysPerMonth = 30, monthsPerYear = 12;
    const auto text = [](int number)
    {
        return std::to_string(number);
    };
    const int day = time / stepPerDay;
    const int month = day / daysPerMonth;
    const std::string date = text(month / monthsPerYear + 1) + "年" + text(month % monthsPerYear + 1) + "月";
    const std::string dayText = text(day % daysPerMonth + 1) + "日";
    // A day begins at sunrise.
    constexpr std::array hours{"卯", "辰", "巳", "午", "未", "申", "酉", "戌", "亥", "子", "丑", "寅"};
    return showHour ? date + "\n" + dayText + hours[time / stepPerHour % hourPerDay] + "时" : date + dayText;
}

void GameParty::GainStamina(int value)
{
    partyData->stamina = std::min(partyData->stamina + value, GetMaxStamina());
    staminaChangeActions.Call(partyData->stamina);
}

int GameParty::GetMaxStamina()
{
    return GetMaxStamina(PrestigeLevel());
}

int GameParty::GetMaxStamina(int level)
{
    return MaxStaminaDefault + 10 * (level - 1);
}

int GameParty::DailyStaminaRecover()
{
    return DailyStaminaRecover(PrestigeLevel());
}

int GameParty::DailyStaminaRecover(int level)
{
    return level + 11;
}

static void Fill(GamePartyData::Shops& shops, ShopType type)
{
    // Only towns have shops. Their numbers, also those of towns to come, lie below 城镇分割线 (199).
    for (int city = 0; city < 200; city++)
        shops[CityIndex(city)] = MakeItemList(CityConfig::GetShopItems(CityIndex(city), type));
}

void GameParty::RefreshAllShopItems()
{
    Fill(partyData->shopItemDicGrocery, ShopType::杂货店);
    Fill(partyData->shopItemDicChemists, ShopType::药店);
    Fill(partyData->shopItemDicTavern, ShopType::酒楼);
}

void GameParty::RefreshAllPrestigeItems()
{
    Fill(partyData->shopItemDicPrestige, ShopType::声望阁);
}

static int DaysLeft(int interval)
{
    return interval - GameParty::Time() / GameParty::stepPerDay % interval;
}

int GameParty::GetRewardTaskRefreshDays()
{
    return DaysLeft(rewardTaskRefreshInterval);
}

int GameParty::GetShopRefreshDays()
{
    return DaysLeft(ShopItemRefreshInterval);
}

int GameParty::GetPrestigeShopRefreshDays()
{
    return DaysLeft(PrestigeItemRefreshInterval);
}
