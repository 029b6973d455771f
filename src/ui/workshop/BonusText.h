#pragma once

#include <string>

struct ClaspMasterData;

// What a piece gives its master, or by its myth: a line for each attribute, then the skills.
std::string BonusText(const ClaspMasterData& bonus);
