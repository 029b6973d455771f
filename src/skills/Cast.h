#pragma once

#include "foundation/GridPos.h"
#include "skills/Damage.h"
#include "skills/GameSkill.h"
#include "skills/patterns/Effect.h"

class BattlerAnimator;

using Battlers = std::vector<GameBattler*>;
using Damages = std::vector<GameDamage>;

// One use of a skill, from its first move to its last hit, and the verbs that its performance is
// written in (docs/skills.md). It ends exactly once: when the performance and all that was begun
// beside it are over, have failed or have lost their caster. Times are seconds at the battle's speed.
class Cast : public stage::Component
{
public:
    // Notifies the caster's skills, turns the caster to the aim and runs the skill's performance. `ended`
    // doesn't come once the battle is decided or left.
    static void Begin(GameSkillPtr skill, GameBattler& caster, const Battlers& targets, GridPos aim,
                      Action<> ended);
    Cast(GameSkillPtr skill_, GameBattler& caster_, const Battlers& targets_, GridPos aim_, Action<> ended_);

    // What it is about.
    const GameSkillPtr skill;
    const GridPos from, aim; // the caster's cell when it began, and the aimed one
    float attack = 0;        // the caster's, when it began
    GameBattler& Caster() const;
    // In the order of the scope, the fallen too.
    Battlers Targets() const;
    // Who stands on the aimed cell; may be nobody.
    GameBattler* Aimed() const;
    // The skill's value of this number, 1 to 6, and damage of that many times the attack.
    float Value(int number) const;
    GameDamage Part(int number, DamageType type = DamageType::Physics) const;

    // Cells and places.
    static stage::Vec3 Place(GridPos cell);
    // Where somebody's chest is now.
    static stage::Vec3 Centre(GameBattler& battler);
    stage::Vec3 Home() const { return Place(from); }
    stage::Vec3 AimPlace() const { return Place(aim); }
    // The chest of the first target; without one, of whoever would stand on the aimed cell.
    stage::Vec3 TargetCentre() const;
    // One cell towards the aim, as a difference; {0, 0} if the caster aims at its own cell.
    GridPos Step() const;
    // The cell so many steps towards the aim, and so many to the side of that line.
    GridPos Along(int steps, int aside = 0) const;
    // The farthest that the skill can be aimed.
    int Reach() const;
    // The cells that it hits.
    std::vector<GridPos> Covered() const;
    // The caster's opponent on a cell, if one stands there.
    Battlers FoesOn(GridPos cell) const;
    bool FacesLeft() const;

    // Time. What runs beside the performance delays the cast's end. Its functions must capture by value, and
    // only the cast by reference.
    Moment Wait(float seconds) const;
    Moment Meanwhile(stage::Routine routine);
    Moment When(Moment moment, Action<> action);
    // `count` times, not at all below 1; the action is told the turn, from 1 on.
    Moment Repeat(int count, float interval, Action<int> action, float delay = 0);

    // The caster's body. When the cast ends it stands on its cell again, as it was.
    BattlerAnimator& Body() const;
    // "attack", "skill1" to "skill4", "prop". Gives its first event.
    Moment Play(std::string_view track, float speed = 1);
    // The track's event of this number. If the track lacks it, it comes soon all the same.
    Moment Cue(int event) const;
    // The track's end.
    Moment Finish() const;
    // Holds the pose and hides the shadow, or undoes both.
    void HoldPose(bool on);
    // Over the ground, without changing its cell.
    Moment Dash(stage::Vec3 to, Flight flight);
    // Up and down again; up; down. Less high where the body would leave the picture, so what it sends from up
    // there starts from Body().SkeletonTransfrom().
    Moment Hop(float height, float seconds);
    Moment Rise(float height, float seconds);
    Moment Fall(float seconds);
    // The aimed cell becomes the caster's. False, and nothing happens, if it is taken or barred.
    bool Land();

    // Effects: at a place of the field, on somebody's chest, on the caster's puppet.
    Effect Show(const std::string& effect, stage::Vec3 place) const;
    Effect ShowOn(const std::string& effect, GameBattler& battler) const;
    Effect ShowOnSelf(const std::string& effect, stage::Vec3 offset = coverPos) const;
    // On the chest of every target; the usual spark of a hit unless another is named.
    void ShowOnTargets(const std::string& effect = "普攻特效/普攻特效") const;
    // From the caster's chest.
    Moment Shoot(const std::string& effect, stage::Vec3 to, Flight flight = {}) const;

    // One stroke on all targets, or on these. Nothing is dealt in a battle that is decided.
    void Deal(const Damages& parts, BatchRules rules = {}) const;
    void DealTo(const Battlers& struck, const Damages& parts, BatchRules rules = {}) const;
    // Gives every target so many counts of a state; nothing if `count` is below 1.
    void Afflict(StateIndex state, int count = 1) const;
    // One count of it for each target, by chance.
    void AfflictByChance(StateIndex state, float chance) const;

private:
    void OnFrame() override;
    void OnLateFrame() override;
    bool BattleLasts() const;
    void EndIfOver();
    void End();
    void PutBack();
    Moment Reached(std::optional<int> event) const;

    stage::Handle<GameBattler> caster;
    std::vector<stage::Handle<GameBattler>> targets;
    Action<> ended;
    int battle;
    float clock = 0;
    // The performance, and what still runs beside it.
    std::vector<stage::RoutineRun> pending;
};

// The rules of a stroke that passive skills may add to, as they do to normal attacks.
inline constexpr BatchRules withAttackEffects{.triggerEffect = true};
