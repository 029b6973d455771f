#pragma once

#include <string>

class GameItem;
struct ClaspMasterData;
struct ItemData;

// What a piece gives when bound to a master, or as a myth: a line for each attribute, then the skills.
std::string BonusText(const ClaspMasterData& bonus);
// The same of a kind of myth, and who may wear it.
std::string BonusText(const ItemData& myth);
// The same of a single piece, with its random attributes and the values that its skills have reached.
std::string BonusText(const GameItem& myth);
