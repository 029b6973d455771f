#include "config/registries/DifficultySetting.h"

namespace
{

constexpr int hell = 3;
constexpr int deepHell = 12;

float Rate(int level, float ordinary, float challenge)
{
    if (level >= hell)
        return static_cast<float>(level) * 0.05f + 1.05f;
    return level == 0 ? ordinary : level == 2 ? challenge : 1;
}

float InHell(int level, float perLevel, float base)
{
    return level < hell ? 0 : static_cast<float>(level) * perLevel + base;
}

} // namespace

// The texts in DifficultySelectCell.cpp name these rates for the first three difficulties.

float DifficultySetting::HpRate(int level)
{
    return Rate(level, 0.8f, 1.2f);
}

float DifficultySetting::AtkRate(int level)
{
    return Rate(level, 0.8f, 1.1f);
}

float DifficultySetting::DefRate(int level)
{
    return Rate(level, 0.8f, 1.1f);
}

float DifficultySetting::AtkExtra(int level)
{
    return InHell(level, 3, -4);
}

float DifficultySetting::DefExtra(int level)
{
    return InHell(level, 3, -4);
}

float DifficultySetting::DmgReudce(int level)
{
    return InHell(level, 0.03f, 0.03f);
}

float DifficultySetting::BurnDmgReudce(int level)
{
    return InHell(level, 0.05f, 0.15f);
}

float DifficultySetting::PhyDmgAddition(int level)
{
    return level < deepHell ? 0 : 0.2f;
}

int DifficultySetting::FullStrengthen(int level)
{
    return level < deepHell ? 0 : 20;
}
