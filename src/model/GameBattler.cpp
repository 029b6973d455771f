#include "model/GameBattler.h"

#include "battle/BattleField.h"
#include "config/GameConfig.h"
#include "foundation/Numbers.h"
#include "model/GameItem.h"
#include "model/Refuse.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"

#include <algorithm>
#include <cmath>

static int Bounded(std::int64_t value, int low, int high)
{
    return static_cast<int>(std::clamp<std::int64_t>(value, low, high));
}

bool GameBattler::CheckCanEffectBattler(TargetType targetType, const GameBattler& target) const
{
    const bool friends = IsActor() == target.IsActor();
    switch (targetType)
    {
    case TargetType::Enemy:
        return !friends;
    case TargetType::Friend:
        return friends;
    case TargetType::FriendExceptSelf:
        return friends && &target != this;
    case TargetType::Both:
        return true;
    }
    return false;
}

float GameBattler::GetExtraAttr(AttributeType type) const
{
    float value = 0;
    EachSkill([&](const GameSkillPtr& skill)
              { value = AttributeEntry::Addition(value, skill->GetExtraAttr(type, *this), type); });
    for (const auto& state : stateList)
        value = AttributeEntry::Addition(value, state->GetExtraAttr(type), type);
    for (const auto& state : haloStateList)
        value = AttributeEntry::Addition(value, state->GetExtraAttr(type), type);
    return value;
}

void GameBattler::SetHp(int value)
{
    healthPoint = std::clamp(value, 0, GetMaxHp());
    AttributeChangeNotify();
}

void GameBattler::SetMp(int value)
{
    magicPoint = std::clamp(value, 0, GetMaxMp());
    AttributeChangeNotify();
}

void GameBattler::SetRp(int value)
{
    ragePoint = std::clamp(value, 0, GetMaxRp());
    AttributeChangeNotify();
}

void GameBattler::ChangeHp(int value, bool isDeadly)
{
    healthPoint = Bounded(std::int64_t{healthPoint} + value, isDeadly ? 0 : 1, GetMaxHp());
    AttributeChangeNotify();
}

void GameBattler::ChangeMp(int value)
{
    magicPoint = Bounded(std::int64_t{magicPoint} + value, 0, GetMaxMp());
    AttributeChangeNotify();
}

void GameBattler::ChangeRp(int value)
{
    ragePoint = Bounded(std::int64_t{ragePoint} + value, 0, GetMaxRp());
    AttributeChangeNotify();
}

void GameBattler::ReduceHp(int value)
{
    ChangeHp(-value);
    NotifySkills(&SkillHooks::HpReduce, *this);
}

int GameBattler::GetDamageRp(float damage) const
{
    const int tenths = Truncate(std::floor(damage / static_cast<float>(GetMaxHp()) / 0.1f));
    return Bounded(std::int64_t{tenths} + std::clamp(tenths, 1, 10), 0, GameConfig::IntMax);
}

void GameBattler::RecoverAll(bool forever)
{
    if (forever || !GameParty::InSecretPlace())
    {
        healthPoint = GetMaxHp();
        magicPoint = GetMaxMp();
    }
    else
        healthPoint = std::max(healthPoint, 1);
    SetRp(GetRpInitial());
}

// Skills

const std::vector<GameSkillPtr>& GameBattler::GetSkillList() const
{
    if (!skillList)
        skillList = MakeSkillList();
    return *skillList;
}

std::vector<GameSkillPtr> GameBattler::MakeSkillList() const
{
    std::vector<GameSkillPtr> skills;
    for (const SkillIndex index : templateData->skillIndexes)
        skills.push_back(std::make_shared<GameSkill>(index));
    return skills;
}

void GameBattler::EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const
{
    for (const GameSkillPtr& skill : GetSkillList())
        visit(skill);
}

// The skills that pass a test.
template <class Test>
static std::vector<GameSkillPtr> Select(const GameBattler& battler, Test test)
{
    std::vector<GameSkillPtr> skills;
    battler.EachSkill(
        [&](const GameSkillPtr& skill)
        {
            if (test(*skill))
                skills.push_back(skill);
        });
    return skills;
}

// The first skill that passes a test, or nullptr.
template <class Test>
static GameSkillPtr Find(const GameBattler& battler, Test test)
{
    GameSkillPtr found;
    battler.EachSkill(
        [&](const GameSkillPtr& skill)
        {
            if (!found && test(*skill))
                found = skill;
        });
    return found;
}

std::vector<GameSkillPtr> GameBattler::GetAllSkill() const
{
    return Select(*this, [](const GameSkill&) { return true; });
}

GameSkillPtr GameBattler::GetSkill(SkillIndex index) const
{
    return Find(*this, [&](const GameSkill& skill) { return skill.index == index; });
}

GameSkillPtr GameBattler::GetAttackSkill() const
{
    return Find(*this, [](const GameSkill& skill) { return skill.IsAttack(); });
}

int GameBattler::GetAttackDistanceMax() const
{
    const GameSkillPtr attack = GetAttackSkill();
    return attack ? attack->skillData->GetMaxCastingDistance(this) : 0;
}

std::vector<GameSkillPtr> GameBattler::GetActiveSkill() const
{
    return Select(*this,
                  [](const GameSkill& skill) { return skill.skillData->isActive && !skill.IsAttack(); });
}

std::vector<GameSkillPtr> GameBattler::GetAvailableSkill() const
{
    return Select(*this, [&](const GameSkill& skill) { return CheckSkillCanUse(skill, false); });
}

bool GameBattler::CheckSkillCanUse(const GameSkill& skill, bool showToast) const
{
    if (acted)
        return Refuse("本回合已经行动过，无法继续行动", showToast);
    if (!CanAct())
        return Refuse("当前角色无法行动！", showToast);
    if (!skill.skillData->isActive)
        return Refuse("该技能是被动技能，无法主动使用！", showToast);
    if (skill.currentCD >= 1)
        return Refuse("技能冷却中！", showToast);
    if (GetMp() < skill.GetMpCost(*this))
        return Refuse("灵力值不足！", showToast);
    if (GetRp() < skill.RP())
        return Refuse("怒气值不足！", showToast);
    return true;
}

bool GameBattler::CheckItemCanUse(const GameItem& item, bool showToast) const
{
    if (acted)
        return Refuse("本回合已经行动过，无法继续行动", showToast);
    if (!CanAct())
        return Refuse("当前角色无法行动！", showToast);
    if (!item.CanUse())
        return Refuse("该物品不可用！", showToast);
    if (GameParty::GetCountOfItem(item.itemIndex) < 1)
        return Refuse("背包中缺少该物品！", showToast);
    return true;
}

void GameBattler::UseSkill(GameSkill& skill, std::vector<GameBattler*> targetList,
                           SquareManager* targetSquare, Action<> callback)
{
    skill.currentCD = skill.CD();
    ReduceMp(skill.GetMpCost(*this));
    ReduceRp(skill.RP());
    skill.SkillStart(*this, std::move(targetList), targetSquare, std::move(callback));
}

void GameBattler::UpdateSkillCD()
{
    EachSkill([](const GameSkillPtr& skill) { skill->currentCD -= skill->currentCD > 0; });
}

void GameBattler::ClearSkillCD()
{
    EachSkill([](const GameSkillPtr& skill) { skill->currentCD = 0; });
}

bool GameBattler::IgnoreZOC() const
{
    return Find(*this, [](const GameSkill& skill) { return skill.skillData->ignoreZOC; }) != nullptr;
}

// Turns

static bool AllAllow(const GameBattler& battler, bool StateObject::* flag)
{
    return std::ranges::all_of(battler.stateList,
                               [&](const auto& state) { return state->stateObject->*flag; });
}

bool GameBattler::CanMove() const
{
    return AllAllow(*this, &StateObject::canMove);
}

bool GameBattler::CanAct() const
{
    return AllAllow(*this, &StateObject::canAct);
}

bool GameBattler::Controllable() const
{
    return AllAllow(*this, &StateObject::controllable);
}

void GameBattler::ActionFinish()
{
    actionState = ActionState::Finish;
    if (animator)
        animator->SetColor({0.6f, 0.6f, 0.6f, 1});
}

void GameBattler::ActionRestart()
{
    moved = false;
    acted = false;
    actionState = ActionState::Standby;
    if (animator)
        animator->SetColor({});
}

bool GameBattler::ActionFinishAfterAct()
{
    return !Find(*this,
                 [&](GameSkill& skill)
                 {
                     const auto& hook = skill.skillData->hooks.ActionFinishAfterAct;
                     return hook && !hook(skill, *this);
                 });
}

GridPos GameBattler::GetTilemapPos() const
{
    return animator ? BattleField::GetPosInTilemap(animator->GetPosition()) : currentPos;
}

void GameBattler::SetTilemapPos(GridPos cell)
{
    if (animator)
        animator->SetPosition(BattleField::GetPosWithTilemapLocation(cell));
}

void GameBattler::BattleStart()
{
    combatStatistics = {};
    EachSkill(
        [](const GameSkillPtr& skill)
        {
            skill->currentCD = skill->WU();
            skill->tempValue = 0;
        });
    RecoverAll(false);
}

void GameBattler::BattleEnd()
{
    ClearSkillCD();
    RemoveStatesWithBattleEnd();
}

void GameBattler::ForgetBattle()
{
    animator = nullptr;
    haloStateList.clear();
    haloList.clear();
    roundStartPos = {};
    combatStatistics = {};
    ActionRestart();
}

void GameBattler::RoundStartRecover()
{
    if (IsDead())
        return;
    if (const int value = GetHpRecover())
    {
        ChangeHp(value);
        ShowRecoverHp(value);
        combatStatistics.treat += std::max(value, 0);
    }
    ChangeMp(GetMpRecover());
    ChangeRp(GetRpRecover());
}

void GameBattler::RoundStartState()
{
    if (IsDead())
        return;
    const auto states = stateList;
    for (const auto& state : states)
        state->OnRoundStart(*this);
}

void GameBattler::ShowDamage(int damage, bool isCritical) const
{
    if (animator)
        animator->ShowDamage(damage, isCritical);
}

void GameBattler::ShowRecoverHp(int value) const
{
    if (value < 0)
        ShowDamage(-value, false);
    else if (value > 0 && animator)
        animator->ShowRecoverHp(value);
}

void GameBattler::ShowRecoverMp(int value) const
{
    if (animator)
        animator->ShowRecoverMp(value);
}
