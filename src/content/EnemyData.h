#pragma once

#include "config/Names.h"
#include "config/names/EnemyGrade.h"
#include "content/EnemyDropItem.h"
#include "model/BattlerData.h"

#include <string>
#include <string_view>
#include <vector>

struct GameRewards;

// How far single enemies differ from their kind: 0.1 is up to a tenth more or less. Besides the skills of
// the kind, each knows some of the random ones.
struct EnemyExtraData
{
    float hpScope = 0.2f;
    float mpScope = 0;
    float atkScope = 0.2f;
    float defScope = 0.2f;
    float atkSpdScope = 0;
    float cirScope = 0;
    std::vector<SkillIndex> randomSkillList;
    int skillCountMin = 0;
    int skillCountMax = 0;
};

// A kind of enemy: what it is, what it can do, and what beating it is worth.
struct EnemyData : BattlerData
{
    EnemyIndex index{};
    // The kind itself, or the one that the demons possessed.
    EnemyIndex originIndex{};
    EnemyGrade grade = EnemyGrade::Minion;
    EnemyExtraData extraData;
    int exp = 0;
    int gold = 0;
    bool mutantFlag = false;
    // Listed in the bestiary; a secret one only after it was met.
    bool inAtlas = true;
    bool secretFlag = false;

    std::string_view GradeString() const;
    std::string GradeColorString() const;

    // What a single enemy brings into battle at this difficulty, and the bounds of that. The bounds leave
    // out PhyDmgAddition and FullStrengthen of DifficultySetting.
    BattlerAttribute GetRandomAttribute(int difficulty) const;
    BattlerAttribute GetMaxAttribute(int difficulty) const;
    BattlerAttribute GetMinAttribute(int difficulty) const;

    // What it may leave behind. A possessed one has each chance twice.
    std::vector<EnemyDropItem> GetDorpItems() const;
    // What beating one of them brings. The rate raises or lowers every chance; equipment of the
    // possessed may bear the demons' mark.
    GameRewards GetRewards(float dropRate) const;
};
