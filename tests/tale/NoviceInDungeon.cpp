// What the novice does in dungeons.

#include "battle/Upkeep.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "state/GameParty.h"
#include "story/Deeds.h"
#include "tale/Foes.h"
#include "tale/Novice.h"
#include "tale/Way.h"
#include "world/Land.h"

#include <cmath>

using enum SecretPlaceIndex;

SecretPlaceIndex Novice::DungeonForNow()
{
    if (Level() < 4 || Story::Get(VariableIndex::牛半山打劫) == 0)
        return 关外_野猪洞;
    if (Level() >= 8 && Story::Get(VariableIndex::救洛羽) > 1)
        return 关外_蝎子洞;
    return Level() < 7 ? 关外_山寨 : 关外_狼穴;
}

// The nearest of those that are open to all, if he dares. From 江南 on the best pieces lie in them.
std::optional<SecretPlaceIndex> Novice::RichDungeon()
{
    const int level = CityConfig::GetCityLevel(Market());
    std::map<std::size_t, SecretPlaceIndex> byWay;
    for (const SecretPlaceIndex dungeon :
         {江南_帮派据点, 江南_树林, 江南_海湾漩涡, 西蜀_山洞, 西蜀_上古遗迹, 北荒_树林})
        if (const SecretPlace place(dungeon);
            place.level == level && IsBeatable(place.DrawFoes(EnemyGrade::Minion), 0, 0.85 * PartyForce()))
            if (const auto way = WayToNearest({*Land::Get().PosOf(dungeon)}); !way.empty())
                byWay[way.size()] = dungeon;
    return byWay.empty() ? std::nullopt : std::optional(byWay.begin()->second);
}

void Novice::Raid(SecretPlaceIndex dungeon)
{
    you.LeavePlace();
    you.Enter(dungeon);
    Explore();
    const auto task = Explorer::Find(SecretPlaceLotType::任务);
    if (habits.raids && task && !Explorer::Lot(*task).Explored())
        you.PlayTaskLot();
    you.ExploreToEnd();
}

// Whatever helps or pays. Boons last until he leaves, and wounds too.
void Novice::Explore()
{
    constexpr float tired = 0.5f, rested = 0.9f;
    for (const float least : {tired, rested})
        while (const auto lot = NextLot(std::min(Upkeep::LifeLeft(), Upkeep::ManaLeft()) < least))
        {
            const bool rests = habits.plans && Explorer::Lot(*lot).LotType() == SecretPlaceLotType::恢复;
            you.StepOn(*lot, !rests                                    ? Player::Answers{}
                             : Upkeep::ManaLeft() < Upkeep::LifeLeft() ? Player::Answers{"100%灵力"}
                                                                       : Player::Answers{"100%生命"});
        }
}

// Any, as far as life and stamina go.
std::optional<GridPos> Novice::NextLot(bool isTired) const
{
    const auto tempts = [&](const SecretPlaceLot& lot)
    {
        constexpr int staminaForTheWayOut = 7;
        if (habits.plans && lot.LotType() == SecretPlaceLotType::恢复)
            return isTired;
        if (!lot.FoesGrade())
            return GameParty::GetStamina() > staminaForTheWayOut;
        if (habits.plans)
            return !isTired && Dares(lot);
        if (lot.FoesGrade() != EnemyGrade::BOSS)
            return Upkeep::LifeLeft() > 0.6f;
        return Upkeep::LifeLeft() > 0.85f && GameParty::GetEmbattleCount() >= 4 &&
               Level() > lostInADungeonAt + 1;
    };
    for (const auto& [pos, record] : GameParty::GetSecretPlaceInfo()->lotDatas)
        if (const SecretPlaceLot lot = Explorer::Lot(pos);
            lot.Revealed() && !lot.Explored() && !Explorer::Bars(lot) && tempts(lot))
            return pos;
    return std::nullopt;
}

// Wounds are taken along, and so is the strength that was lost with them.
bool Novice::Dares(const SecretPlaceLot& lot) const
{
    return IsBeatable(lot.place.DrawFoes(lot.FoesGrade().value()), 0,
                      0.9 * force * std::sqrt(Upkeep::LifeLeft()));
}
