#include "battle/BattleCrtl.h"

#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "battle/Counsel.h"
#include "battle/Settlement.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SkillIndex.h"
#include "model/GameActor.h"
#include "story/Deeds.h"

#include <algorithm>

BattleCrtl::BattleCrtl(BattleShow show_)
    : show(std::move(show_)), battleGrid(BattleManager::battleGrid), enemyList(BattleManager::TakeEnemies())
{
}

void BattleCrtl::OnDestroyed()
{
    Leave();
    BattleManager::BattleLeft();
}

void BattleCrtl::BattlePrepare()
{
    battleGrid->LoadEnemyList(*this, enemyList);
    actorList = battleGrid->LoadActorList(*this);
    assistActorList = BattleGrid::LoadAssistActor();
    BattleManager::RefreshFetters(*this);
}

BattlerAnimator& BattleCrtl::GetBattlerAnimator(GameBattler& battler)
{
    if (!battler.animator)
    {
        battler.animator = show.makeFigure(battler);
        for (const auto& state : battler.stateList)
            battler.animator->AddOverlay(*state);
    }
    return *battler.animator;
}

void BattleCrtl::Place(GameBattler& battler, GridPos pos, Direction direction)
{
    GetBattlerAnimator(battler).SetDirection(direction);
    BattleField::Place(battler, pos, direction);
}

bool BattleCrtl::PosPassable(GridPos pos) const
{
    return battleGrid->Passable(pos);
}

void BattleCrtl::BattleStart()
{
    if (battleStart || battleEnd || actorList.empty())
        return;
    battleStart = isActorRound = true;
    aliveActorList = actorList;
    for (const auto& enemy : enemyList)
        aliveEnemyList.push_back(enemy.get());

    for (GameBattler* battler : aliveBattlerList())
    {
        battler->roundStartPos = battler->currentPos;
        battler->BattleStart();
    }
    lifeBrought = Settlement(*this).PartyLife();
    dosesBrought = Counsel::Doses(actorList);
    GiveBonds();
    for (GameBattler* battler : aliveBattlerList())
        battler->NotifySkills(&SkillHooks::BattlerStartNotify, *battler);
    UpdateAllHalo();

    started.Call();
    StartRound();
}

// Companions fight better the more they like the hero. In a party of five or more, the hero gets the bonus
// too, by the third highest level of these relationships.
static void GiveFavorabilityStates(const std::vector<GameActor*>& actors)
{
    GameActor* hero = nullptr;
    std::vector<int> levels;
    for (GameActor* actor : actors)
        if (actor->index == CharacterIndex::zud)
            hero = actor;
        else
            actor->AddFavorabilityState(levels.emplace_back(Story::RelationshipWith(actor->index)));
    if (!hero || actors.size() < 5)
        return;
    std::ranges::sort(levels, std::greater());
    hero->AddFavorabilityState(levels[2]);
}

void BattleCrtl::GiveBonds()
{
    BattleManager::RefreshFetters(*this);
    for (GameActor* actor : actorList)
    {
        actor->fetterSkills.clear();
        for (const ActorFetter& fetter : actor->actorData().fetterList)
            if (fetter.skillIndex != SkillIndex::Null && BattleManager::GetFetter(fetter.fetterIndex))
                actor->fetterSkills.push_back(std::make_shared<GameSkill>(fetter.skillIndex));
    }
    GiveFavorabilityStates(actorList);
}
