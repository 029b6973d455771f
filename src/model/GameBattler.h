#pragma once

#include "Handle.h"
#include "battle/BattlerAnimator.h"
#include "battle/CombatStatistics.h"
#include "config/names/Direction.h"
#include "foundation/FunctionRef.h"
#include "foundation/GridPos.h"
#include "foundation/Listeners.h"
#include "model/BattlerData.h"
#include "model/GameHaloState.h"
#include "model/IGetAttribute.h"
#include "skills/GameSkill.h"

#include <optional>

class GameItem;

// Where a unit stands in its turn.
enum class ActionState
{
    Standby,
    WaitForCmd,
    Moving,
    InAction,
    Finish
};

// A battle unit: a companion or an enemy. Its attributes come from IGetAttribute.
class GameBattler : public stage::Tracked, public IGetAttribute
{
public:
    explicit GameBattler(const BattlerData* templateData_) : templateData(templateData_) {}
    virtual ~GameBattler() = default;

    const BattlerData* templateData;
    ActionState actionState = ActionState::Standby;
    GridPos roundStartPos;
    GridPos currentPos;
    Direction direction = Direction::Right;
    bool moved = false;
    bool acted = false;
    CombatStatistics combatStatistics;
    // Its figure on the field; none outside battles.
    stage::Handle<BattlerAnimator> animator;
    // Called after changes of HP, MP, rage, states or auras, and after the hooks of skills.
    Listeners<> attributeChangeActions;

    virtual std::string Name() const { return templateData->battlerName; }
    // The name of its figure.
    virtual const std::string& Look() const { return templateData->look; }
    BattlerRole role() const { return templateData->role; }
    virtual bool IsActor() const = 0;
    bool IsEnemy() const { return !IsActor(); }
    bool CheckCanEffectBattler(TargetType targetType, const GameBattler& target) const;
    float GetExtraAttr(AttributeType type) const override;
    void AttributeChangeNotify() { attributeChangeActions.Call(); }

    // Reading the points drops those above their maximum, which may have fallen.
    int GetHp() const { return healthPoint = std::clamp(healthPoint, 0, GetMaxHp()); }
    int GetMp() const { return magicPoint = std::clamp(magicPoint, 0, GetMaxMp()); }
    int GetRp() const { return ragePoint = std::clamp(ragePoint, 0, GetMaxRp()); }
    float GetHpRate() const { return static_cast<float>(GetHp()) / static_cast<float>(GetMaxHp()); }
    float GetMpRate() const { return static_cast<float>(GetMp()) / static_cast<float>(GetMaxMp()); }
    bool IsAlive() const { return GetHp() > 0; }
    bool IsDead() const { return !IsAlive(); }
    void SetHp(int value);
    void SetMp(int value);
    void SetRp(int value);
    // Adds to its HP. Without `isDeadly`, a loss leaves at least 1.
    void ChangeHp(int value, bool isDeadly = true);
    void ChangeMp(int value);
    void ChangeRp(int value);
    // Adds these points up to the maximum, also to the dead. Skills heal through MakeHpRecover
    // (skills/Damage.h).
    void RecoverHp(int value) { ChangeHp(value); }
    void RecoverMp(int value) { ChangeMp(value); }
    void RecoverRp(int value) { ChangeRp(value); }
    // For HP that is lost in battle without a hit, as to poison; passive skills can answer it. Hits go
    // through MakeDamage (skills/Damage.h).
    void ReduceHp(int value);
    void ReduceMp(int value) { ChangeMp(-value); }
    void ReduceRp(int value) { ChangeRp(-value); }
    // The rage that a blow stirs up in whoever takes it.
    int GetDamageRp(float damage) const;
    void RecoverDamageRp(const DamageInfo& damageInfo) { ChangeRp(GetDamageRp(damageInfo.damage)); }
    // Restores HP and MP, in a dungeon only if `forever` is set; otherwise the fallen get 1 HP there. Rage
    // goes back to what a battle begins with.
    void RecoverAll(bool forever = true);

    // GetSkillList gives the skills that the unit has learned. EachSkill visits all that take effect, also
    // those of equipment and bonds; the functions below choose among these.
    const std::vector<GameSkillPtr>& GetSkillList() const;
    virtual void EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const;
    // What EachSkill visits, as a list. Nobody calls it yet.
    std::vector<GameSkillPtr> GetAllSkill() const;
    // Calls this hook of all skills that have it, and then attributeChangeActions, since a hook may change
    // what its skill gives.
    template <class Hook, class... Values>
    void NotifySkills(Hook SkillHooks::* hook, Values&&... values);
    GameSkillPtr GetSkill(SkillIndex index) const;
    GameSkillPtr GetAttackSkill() const;
    // How far its normal attack reaches; 0 without one.
    int GetAttackDistanceMax() const;
    // Without its normal attack.
    std::vector<GameSkillPtr> GetActiveSkill() const;
    // Those that it could use now, with its normal attack.
    std::vector<GameSkillPtr> GetAvailableSkill() const;
    bool CheckSkillCanUse(const GameSkill& skill, bool showToast) const;
    bool CheckItemCanUse(const GameItem& item, bool showToast) const;
    // Pays for it and begins; whoever calls has checked that it can be used.
    void UseSkill(GameSkill& skill, std::vector<GameBattler*> targetList, SquareManager* targetSquare,
                  Action<> callback);
    void UpdateSkillCD();
    void ClearSkillCD();
    bool IgnoreZOC() const;

    std::vector<std::shared_ptr<GameState>> stateList;
    std::vector<std::unique_ptr<GameHalo>> haloList;           // that it radiates
    std::vector<std::shared_ptr<GameHaloState>> haloStateList; // that reach it
    // These two look in stateList only.
    GameState* GetState(StateIndex index) const;
    int GetStateCount(StateIndex index) const;
    // Does nothing for a state that the unit is immune to.
    void AddState(StateIndex index, int count, GameBattler* caster,
                  std::vector<AttributeEntry> attributeEntries, std::vector<float> valueList = {});
    void AddState(StateIndex index, int count = 1, GameBattler* caster = nullptr)
    {
        AddState(index, count, caster, {});
    }
    void AddState(StateIndex index, int count, std::vector<AttributeEntry> attributeEntries,
                  std::vector<float> valueList = {})
    {
        AddState(index, count, nullptr, std::move(attributeEntries), std::move(valueList));
    }
    void AddState(StateIndex index, std::vector<AttributeEntry> attributeEntries,
                  std::vector<float> valueList = {})
    {
        AddState(index, 1, std::move(attributeEntries), std::move(valueList));
    }
    bool checkStateImmune(StateIndex index) const;
    void removeState(StateIndex index);
    void removeStates(const std::vector<StateIndex>& indexes);
    // Takes so many counts off a state, from its oldest stack on.
    void ReduceStateCount(StateIndex index, int count);
    // Sets the rounds of the state's newest stack. StateData::forGood, not 0, makes it stay. A kind without
    // rounds stays anyway.
    void SetStateDuration(StateIndex index, int duration);
    void UpdateStateRoundBeginOrEnd(bool begin);
    // What friends give each other in battle, by the level of their relationship.
    void AddFavorabilityState(int level);
    // The aura reaches nobody before BattleField's next UpdateHalo or UpdateAllHalo.
    GameHalo& AddHalo(StateIndex index, int scope, TargetType targetType,
                      std::vector<AttributeEntry> attributeEntries = {});
    void AddHaloState(GameHalo& halo);
    void RemoveHaloState(const GameHalo& halo);

    // Whether its states allow it. `moved`, `acted` and death don't count here.
    bool CanMove() const;
    bool CanAct() const;
    bool Controllable() const;
    void ActionFinish();
    void ActionRestart();
    // False for those whose turn goes on after an action.
    bool ActionFinishAfterAct();
    // The cell under its figure, which may be on its way to another.
    GridPos GetTilemapPos() const;
    // Moves the figure only. BattleField::SetBattlerTilemapPos moves the unit.
    void SetTilemapPos(GridPos cell);
    bool IsOnRoundStartPos() const { return GetTilemapPos() == roundStartPos; }

    void BattleStart();
    virtual void BattleEnd();
    void RoundStartRecover();
    void RoundStartState();
    void RemoveStatesWithBattleEnd();

    void ShowDamage(int damage, bool isCritical) const;
    // Shows the number over the unit; a negative one as a loss.
    void ShowRecoverHp(int value) const;
    void ShowRecoverMp(int value) const;

protected:
    const BattlerAttribute& GetBattlerAttribute() const override { return templateData->battlerAttribute; }
    virtual std::vector<GameSkillPtr> MakeSkillList() const;
    // Drops what a battle leaves on the unit and saves don't hold: auras, its turn, its figure. Calls no
    // listener.
    void ForgetBattle();
    void Lose(FunctionRef<bool(const GameState&)> lost);

    mutable int healthPoint = 0;
    mutable int magicPoint = 0;
    mutable int ragePoint = 0;
    mutable std::optional<std::vector<GameSkillPtr>> skillList;
};

template <class Hook, class... Values>
void GameBattler::NotifySkills(Hook SkillHooks::* hook, Values&&... values)
{
    std::vector<GameSkillPtr> listeners;
    EachSkill(
        [&](const GameSkillPtr& skill)
        {
            if (skill->skillData->hooks.*hook)
                listeners.push_back(skill);
        });
    for (const GameSkillPtr& skill : listeners)
        (skill->skillData->hooks.*hook)(*skill, values...);
    if (!listeners.empty())
        AttributeChangeNotify();
}
