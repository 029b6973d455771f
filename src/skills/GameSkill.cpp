#include "skills/GameSkill.h"

#include "Log.h"
#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "config/registries/SkillConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "foundation/effects/RVTimer.h"
#include "foundation/views/ToastManager.h"
#include "model/GameBattler.h"
#include "skills/Cast.h"

#include <algorithm>
#include <limits>

GameSkill::GameSkill(SkillIndex index_, int level_)
    : level(level_), index(index_), skillData(&SkillConfig::GetSkillData(index_))
{
}

void GameSkill::Loaded()
{
    skillData = &SkillConfig::GetSkillData(index);
    level = std::max(level, 1);
}

std::string GameSkill::GetDescription(int extraLevel) const
{
    const int shown = level + extraLevel;
    std::string text = skillData->description;
    CommonTools::ReplaceAll(text, "[WU]", NumberText(static_cast<int>(skillData->warnUpList.At(shown))));
    for (int i = 1; const LevelList& list : skillData->valueLists)
    {
        const std::string mark = "V" + std::to_string(i++) + "]";
        CommonTools::ReplaceAll(text, "[" + mark, NumberText(list.At(shown)));
        CommonTools::ReplaceAll(text, "[P" + mark, CommonTools::GetPercentString(list.At(shown), 2));
    }
    const auto& extra = skillData->hooks.GetExtraDesString;
    CommonTools::ReplaceAll(text, "[DES]", extra ? extra(*this) : "");
    return text;
}

TargetType GameSkill::GetTargetType(const GameBattler* battler) const
{
    const bool shieldsFriends =
        index == SkillIndex::狮吼功 && battler && battler->GetSkill(SkillIndex::戒空二);
    return shieldsFriends ? TargetType::Both : skillData->targetType;
}

float GameSkill::GetExtraAttr(AttributeType type, const GameBattler& owner) const
{
    for (const SkillHooks::Bonus& bonus : skillData->hooks.GetExtraAttr)
        if (bonus.type == type)
            return bonus.value(*this, owner);
    return 0;
}

int GameSkill::GetMpCost(const GameBattler& battler) const
{
    return std::max(Round((1 + battler.GetMpCostAddition()) * skillData->mpCostList.At(level)), 0);
}

// Experience

int GameSkill::LevelUpExp() const
{
    const bool listed = level < std::ssize(skillData->levelUpExpList);
    return listed ? GetLevelUpExp(level) : std::numeric_limits<int>::max();
}

int GameSkill::GetLevelUpExp(int currentLevel) const
{
    const std::vector<int>& list = skillData->levelUpExpList;
    return list.empty() ? 0 : list[std::min(static_cast<std::size_t>(currentLevel), list.size()) - 1];
}

int GameSkill::GetMaxAvailableExp() const
{
    int available = -Truncate(exp);
    for (int next = level; next < skillData->maxLevel; next++)
        available += GetLevelUpExp(next);
    return available;
}

int GameSkill::GetLevelUpValue(int expValue) const
{
    int levels = 0;
    for (expValue += Truncate(exp); level + levels < skillData->maxLevel; levels++)
        if ((expValue -= GetLevelUpExp(level + levels)) < 0)
            break;
    return levels;
}

void GameSkill::GainSkillExp(float value, bool showText)
{
    const int before = level;
    while (!IsMaxLevel())
    {
        const float need = static_cast<float>(GetLevelUpExp(level)) - exp;
        if (value < need)
        {
            exp += value;
            break;
        }
        value -= need;
        exp = 0;
        level++;
    }
    if (level > before && showText)
        ToastManager::ShowToast(CommonTools::GetColorTextString(stage::Color::Hex(0xEAFF11), Name()) +
                                "技能等级提高！");
}

// Casts

float GameSkill::EstimateAttackDamage(const GameBattler& attacker, const GameBattler& target) const
{
    const auto& estimate = skillData->hooks.GetDamageRate;
    const float rate = Value1() > 0 ? Value1() : 1;
    const std::vector<GameDamage> damageList =
        estimate ? estimate(*this, attacker, target)
                 : std::vector<GameDamage>{{rate * static_cast<float>(attacker.GetAtk())}};
    return CalculateFinalDamage(damageList, attacker, target);
}

void GameSkill::SkillStart(GameBattler& caster, const std::vector<GameBattler*>& targets,
                           const SquareManager* square, Action<> finished)
{
    stage::Log::Debug("SkillStart1 skillName = ", Name());
    Cast::Begin(shared_from_this(), caster, targets, square ? square->GetPos() : caster.currentPos,
                [self = shared_from_this(), user = stage::Handle(caster), finished = std::move(finished)]
                { self->EndCast(user.Get(), finished); });
}

void GameSkill::EndCast(const GameBattler* caster, const Action<>& finished)
{
    stage::Log::Debug("SkillStart2 skillName = ", Name());
    RVTimer::StartBattleDelay(0.3f, [next = BattleField::WhileItLasts(finished)](RVTimerData&) { next(); });
    if (caster)
        GainSkillExp((1 + caster->GetSkillExpAddition()) * static_cast<float>(skillData->expGainValue), true);
}
