#pragma once

#include <string>

class GameItem;
struct ClaspMasterData;
struct ItemData;

// What a piece gives its master, or by its myth: a line for each attribute, then the skills.
std::string BonusText(const ClaspMasterData& bonus);
// The same of a kind of myth, and who may wear it.
std::string BonusText(const ItemData& myth);
// With what this piece has drawn and gathered.
std::string BonusText(const GameItem& myth);
