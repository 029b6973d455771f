#pragma once

#include "config/Names.h"
#include "skills/SkillHooks.h"

#include <utility>
#include <vector>

// What each skill does, by families. SkillConfig puts it beside the facts of the tables; a skill
// that isn't here has its facts only. One may stand in several rows, each with other hooks.
using SkillFamily = std::vector<std::pair<SkillIndex, SkillHooks>>;

SkillFamily NormalAttacks();
SkillFamily BladeArts();
SkillFamily AxeArts();
SkillFamily SpearArts();
SkillFamily BowArts();
SkillFamily SpellArts();
SkillFamily PartySkills();
SkillFamily PartyNatures();
SkillFamily PartyTeachings();
SkillFamily PartyPassives();
SkillFamily ItemSkills();
SkillFamily FoeBlows();
SkillFamily FoeShots();
SkillFamily FoeSpells();
SkillFamily FoeLeaps();
SkillFamily FoeSkills();
SkillFamily FoePassives();
SkillFamily TrialPassives();
SkillFamily FirstEquipment();
SkillFamily SecondEquipment();
SkillFamily ThirdEquipment();
SkillFamily FourthEquipment();
SkillFamily FifthWeapons();
SkillFamily FifthArmour();
SkillFamily MythEquipment();

inline constexpr SkillFamily (*skillFamilies[])() = {
    NormalAttacks,  BladeArts,       AxeArts,       SpearArts,      BowArts,
    SpellArts,      PartySkills,     PartyNatures,  PartyTeachings, PartyPassives,
    ItemSkills,     FoeBlows,        FoeShots,      FoeSpells,      FoeLeaps,
    FoeSkills,      FoePassives,     TrialPassives, FirstEquipment, SecondEquipment,
    ThirdEquipment, FourthEquipment, FifthWeapons,  FifthArmour,    MythEquipment,
};
