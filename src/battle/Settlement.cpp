#include "battle/Settlement.h"

#include "Random.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "battle/Counsel.h"
#include "battle/Odds.h"
#include "config/SystemConfig.h"
#include "config/names/StateIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "state/GameParty.h"
#include "state/StoreTools.h"
#include "state/progress/StarDiskManager.h"
#include "state/progress/StatisticsData.h"

#include <algorithm>

Settlement::Settlement(const BattleCrtl& battleCrtl) : battle(battleCrtl)
{
    for (GameActor* actor : GameParty::GameBattlers())
        if (std::ranges::find(battleCrtl.actorList, actor) != battleCrtl.actorList.end())
            actors.push_back(actor);
    for (const auto& enemy : battleCrtl.enemyList)
        enemies.push_back(enemy.get());
}

void Settlement::Record(bool won) const
{
    GameParty::StatisticsData().CombineData(actors, enemies, won);
}

// Buffs of the world map count only there.
static float Factor(AttributeType type, float earned, float slider)
{
    const float fortune = GameParty::isInWorldScene() ? GameParty::GetWorldMapBuffValue(type) : 0;
    return 1 + fortune + earned + slider;
}

GameRewards Settlement::GetRewards() const
{
    using enum AttributeType;
    const float drops = Factor(DropItemAddition, StarDiskManager::GetAttributeValue(DropItemAddition),
                               SystemConfig::Drop_Addtion());
    const float gold =
        Factor(GoldAddition, StarDiskManager::GetAttributeValue(GoldAddition), SystemConfig::Gold_Addtion());
    const float exp = Factor(ExpAddition, GameParty::GetPrestigeExpAddtion(), SystemConfig::Exp_Addtion());

    GameRewards rewards;
    for (const GameEnemy* enemy : enemies)
        rewards = rewards + enemy->enemyData().GetRewards(drops);
    rewards = rewards + battle.extraRewards;

    // Each further fighter adds two fifths to what all of them share.
    const float fighters = std::max(static_cast<float>(actors.size()), 1.f);
    const float pool = exp * static_cast<float>(rewards.exp) * (1 + 0.4f * (fighters - 1));
    rewards.exp = std::max(Round(pool / fighters), 1);
    rewards.gold = Round(gold * static_cast<float>(rewards.gold));
    return rewards;
}

std::map<CharacterIndex, int> Settlement::MoveFavor() const
{
    std::map<CharacterIndex, int> changes;
    for (const GameActor* actor : actors)
    {
        GameCharacter& companion = *CharacterConfig::GetGameCharacter(actor->index);
        const int draw = stage::Random::Int(100), before = companion.favorability;
        if (actor->IsAlive() && draw < 20)
            companion.ChangeFavorability(1, false);
        else if (actor->IsDead() && draw < 5 && before < GameCharacter::FavorabilityMax)
            companion.ChangeFavorability(-1, false);
        changes[actor->index] = companion.favorability - before;
    }
    return changes;
}

void Settlement::LoseFavor() const
{
    for (const GameActor* actor : actors)
    {
        GameCharacter& companion = *CharacterConfig::GetGameCharacter(actor->index);
        if (stage::Random::Int(100) < 20 && companion.favorability < GameCharacter::FavorabilityMax)
            companion.ChangeFavorability(-1, false);
    }
}

// The share that a side has left of all its life.
static float LifeLeft(const auto& side)
{
    float left = 0, all = 0;
    for (const GameBattler* unit : side)
    {
        left += static_cast<float>(unit->GetHp());
        all += static_cast<float>(unit->GetMaxHp());
    }
    return left / all;
}

float Settlement::PartyLife() const
{
    return std::max(LifeLeft(actors), battle.lifeGivenUp);
}

// The share of their life that the poison in them now takes in a round.
static float Poison(const std::vector<GameActor*>& fighters)
{
    float harm = 0, life = 0;
    for (const GameActor* fighter : fighters)
    {
        harm += 10 * (1 - fighter->GetPoisonDmgReduce()) *
                static_cast<float>(fighter->GetStateCount(StateIndex::中毒));
        life += static_cast<float>(fighter->GetMaxHp());
    }
    return harm / life;
}

std::string Settlement::TellCourse() const
{
    std::vector<const GameEnemy*> standing;
    std::ranges::copy_if(enemies, std::back_inserter(standing), &GameEnemy::IsAlive);
    const GameEnemy& strongest = **std::ranges::max_element(standing, {}, &GameEnemy::GetMaxHp);
    std::string text = strongest.Name() + "还剩" +
                       std::to_string(std::max(Round(100 * strongest.GetHpRate()), 1)) + "%的生命";
    if (standing.size() > 1)
        text += "，另有" + std::to_string(standing.size() - 1) + "个还站着";
    constexpr float spent = 0.15f;
    float spirit = 0;
    for (const GameActor* actor : actors)
        spirit += actor->GetMpRate() / static_cast<float>(actors.size());
    if (spirit < spent)
        text += "；我方灵力见底";
    return text;
}

std::string Settlement::TellDefeat() const
{
    if (actors.empty() || std::ranges::none_of(enemies, &GameEnemy::IsAlive))
        return "";
    Counsel::Defeat defeat{.fighters = actors,
                           .helpers = battle.assistActorList,
                           .places = battle.battleGrid->actorPositions.size(),
                           .behind = LifeLeft(enemies),
                           .lifeBrought = battle.lifeBrought,
                           .lifeLeft = PartyLife(),
                           .dosesBrought = battle.dosesBrought,
                           .poison = Poison(actors),
                           .plan = BattleManager::PlanOfGround(),
                           .roundsAlone = BattleManager::RoundsAlone()};
    for (const GameEnemy* enemy : enemies)
        defeat.foes.push_back(enemy->enemyData().index);
    const std::string course = TellCourse();
    // The battle's states must not count in the odds.
    ReleaseFighters();
    // Those who fled could still have harmed the foes with the life that they had left. The odds say by how
    // much.
    defeat.behind -= defeat.lifeLeft * std::min(Odds::Of(actors, defeat.foes) / Odds::even, 1.f);
    return course + "\n" + Counsel::After(defeat);
}

std::vector<CharacterIndex> Settlement::Fighters() const
{
    std::vector<CharacterIndex> fighters;
    std::ranges::transform(actors, std::back_inserter(fighters), &GameActor::index);
    return fighters;
}

void Settlement::ReleaseFighters() const
{
    for (GameActor* actor : actors)
        actor->BattleEnd();
}

// Possessed foes share the achievement of their kind, and some commanders that of their people.
void BattleAchievement(GameEventType eventType)
{
    std::string_view name = NameOf(eventType);
    if (name.ends_with(possessedEnding))
        name.remove_suffix(possessedEnding.size());
    if (name == "雷羽魔统领" || name == "风羽魔统领")
        name = "羽魔统领";
    else if (name == "炎魔统领")
        name = "古魔统领";
    StoreTools::UnlockAchievement("击败" + std::string(name));
}
