#pragma once

#include "config/names/SkillIndex.h"
#include "skills/Families.h"
#include "skills/patterns/Patterns.h"

// For the files of this folder, in which the foes' performances stand. One pattern serves many skills;
// the row of each says with which effects, sounds and harm.

using enum DamageType;
using enum SkillIndex;
using stage::Routine;
using stage::Vec3;

// The hooks of a row: this pattern, with these arguments after the cast.
SkillHooks As(auto pattern, auto... arguments)
{
    return {.SkillStart = [=](Cast& cast)
            {
                return pattern(cast, arguments...);
            }};
}

// For AudioPlayer::PlaySE. Without a name it is silent.
struct Sound
{
    std::string name;
    float volume = 1, speed = 1, accelerateEffect = 0.5f;

    void Play() const;
};

// A blade goes through all targets: its sound, its spark, and this value of the skill times the attack.
void Slash(const Cast& cast, int value, const std::string& spark = "普攻特效/普攻特效");

// What a stroke leaves on the targets. `value` is the number of the skill's value that says how much.
using Aftermath = Action<const Cast&>;
Aftermath Leaves(StateIndex state);
Aftermath LeavesCounts(StateIndex state, int value);
Aftermath LeavesByChance(StateIndex state, int value);
// The state takes so many points of defence.
Aftermath BreaksArmour(StateIndex state, int value);

// What a stroke does: V1 times the attack as the first of these types, V2 times as the second and so on, and
// then the aftermath.
struct Harm
{
    std::vector<DamageType> types{Physics};
    Aftermath aftermath;

    Damages Parts(const Cast& cast) const;
    // On all targets.
    void Inflict(const Cast& cast, BatchRules rules = {}) const;
    // For the `phase` of a shot or a spell: the sound in the phase `heard`, the aftermath at its end.
    Action<int> Phases(const Cast& cast, Sound sound, int heard) const;
};

// The harm of a wave falls on the foes of each row, not on the targets, and has no aftermath.
void SendWave(Cast& cast, const Rows& rows, const Harm& harm);
