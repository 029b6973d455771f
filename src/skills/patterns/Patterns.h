#pragma once

#include "foundation/effects/AudioPlayer.h"
#include "model/GameBattler.h"
#include "skills/Cast.h"

// What several performances have in common, the party's and their foes'. A routine here is a whole
// performance or a stretch of one: return it, or `co_await` it.

// A blow of the caster's own hand. With `effectDelay`, it lands at the event of the effect on the caster.
struct Strike
{
    std::string track = "attack";
    std::string effect;
    bool effectDelay = true;
    stage::Vec3 effectPos;
    std::string hitEffect = "普攻特效/普攻特效";
};
stage::Routine SingleAttackSkill(Cast& cast, Damages damageList, Strike strike = {});

// A shot or a spell deals its damage `withAttackEffects`. Its `phase` is told 0 when its effect appears, 1
// before the damage, 2 after it.

// Arrows at the aimed cell; each bursts there in `effect` and hits all targets.
struct Shot
{
    std::string arrow, effect;
    std::string track = "attack";
    float arrowSpeed = 10;
    int attackCount = 1;
    float speed = 1; // of the track
    Action<int> phase;
};
stage::Routine SheJian(Cast& cast, Damages damageList, Shot shot);

// An effect on the aimed cell, or on who stands there, that hits all targets.
struct Spell
{
    std::string effect;
    std::string track = "attack";
    bool effectOnBattler = false;
    float effectSize = 1;
    Action<int> phase;
};
stage::Routine ShiFa(Cast& cast, Damages damageList, Spell spell);

// Plays a track `count` times, at least once, and strikes at the event of each.
stage::Routine Swings(Cast& cast, std::string track, int count, Action<> strike, float speed = 1);
// An arrow for each target. `hit` is given the target when its arrow arrives. Gives the last arrival.
Moment Volley(Cast& cast, std::string arrow, Action<GameBattler&> hit);
// The effect of this unit's arrows where its skill names none.
std::string ArrowOf(const GameBattler& archer);
// Thirty arrows, each let go by `loose`, and `count` hits while they come down. Gives the last hit.
Moment Hail(Cast& cast, int count, Action<> loose, Action<> hit);
// Such a hail, lobbed over the aimed cell.
Moment ArrowRain(Cast& cast, int count, Damages parts, BatchRules rules = {});
// The caster holds still while three flashes and `count` hits fall on the targets.
stage::Routine Dance(Cast& cast, std::string flash, int count, Damages parts);
// An effect on each target, facing as the caster does. Gives the first one's event; without targets, now.
Moment Slashes(Cast& cast, const std::string& effect);
// An effect on each cell that the skill hits.
void Bursts(Cast& cast, const std::string& effect, stage::Vec3 offset = coverPos, bool mirrored = false);

// Rows of effects that run along the skill's line. `hit` is told the foes on each row that has any. Wave
// gives the start of the last row, not its hit.
struct Rows
{
    std::string effect, sound;
    bool mirrored = false;
    float volume = 1, speed = 1, accelerateEffect = 1; // of the sound
    int stride = 1;                                    // cells from one row to the next
};
Moment Wave(Cast& cast, Rows rows, Action<const Battlers&> hit);

// Whole performances. The first value of the skill is the damage of each.
// "skill3" sends a blade along the line.
stage::Routine SwordWave(Cast& cast, std::string blade);
// The track sends a whirlwind along the line.
stage::Routine Whirlwind(Cast& cast, std::string track, std::string wind);
// The track calls thunder down on the aimed cell. V2 is the chance to paralyse each who survives.
stage::Routine HeavensThunder(Cast& cast, std::string track);
// "skill1" dashes to the aimed cell and leaves a band of cuts along the way.
stage::Routine ShenMoYiJian(Cast& cast);
// "skill1" sends a wave of charms.
stage::Routine YanWuShePo(Cast& cast);

// "skill1" roars: V1 times the attack and V2 of the caster's life on the foes among the targets, who are
// taunted.
stage::Routine Roar(Cast& cast);
// Brings the roar's shield to this share of the caster's life, up or down.
void RoarShield(const Cast& cast, GameBattler& shielded, float share);
