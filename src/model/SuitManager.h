#pragma once

#include "config/Names.h"
#include "model/AttributeEntry.h"

#include <memory>
#include <string>
#include <vector>

class GameSkill;
using GameSkillPtr = std::shared_ptr<GameSkill>;

// What so many pieces of a set give to whoever wears them.
struct SuitAttr
{
    int triggerCount = 0;
    std::vector<AttributeEntry> attrEntries;
    std::vector<SkillIndex> skillIndexes;
    std::vector<GameSkillPtr> skills; // the wearer's own

    float GetAttrValue(AttributeType type) const;
    // The tier as one wearer has it, with skills of their own.
    SuitAttr CreateAttr() const;
};

// A set of equipment. ItemConfig knows its pieces.
struct SuitData
{
    std::string name;
    std::vector<SuitAttr> suitAttrList; // the smallest first
};

namespace SuitManager
{

// For a type that is no set, a record without tiers.
const SuitData& GetSuitData(SuitType type);

} // namespace SuitManager
