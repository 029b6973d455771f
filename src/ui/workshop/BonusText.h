#pragma once

#include <string>

class GameItem;
struct ClaspMasterData;

// What a piece gives its master, or by its myth: a line for each attribute, then the skills.
std::string BonusText(const ClaspMasterData& bonus);
// The same of a piece of myth, with what it has drawn and gathered.
std::string BonusText(const GameItem& myth);
