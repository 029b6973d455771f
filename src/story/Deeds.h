#pragma once

#include "config/Names.h"
#include "foundation/Listeners.h"
#include "foundation/telling/Story.h"
#include "model/GameItem.h"

// The verbs with which stories change the run, beside those of Story.h.
namespace Story
{

// Shows what the party gets, and hands it out when the panel is closed.
Script Receive(GameRewards rewards);
Script Receive(GameItemPtr item);

// "确定" or "取消".
Reply<bool> Confirm(std::string question);

// What the player picks out of some items, up to so many. Empty when they think better of it.
Reply<GameItemList> Pick(GameItemList items, int most = 1);

// Where a battle is fought: on a map of its own, or on one of those that suit the ground on which
// the party stands, any of them for -1.
struct BattleMap
{
    BattleMap(const char* name_) : name(name_) {}
    BattleMap(int number_ = -1) : number(number_) {}

    std::string name;
    int number = -1;
};
// True if the party won. The script goes on while the field still stands; what belongs to the place where
// it all began waits for CityStarts or WorldStarts.
Reply<bool> Fight(GameEventType enemies, BattleMap map = {});
// Before a fight that must not be lost, and where a lost one leads back to: this moment, the street before
// the hall, or the map before the gates.
enum class BackTo
{
    Here,
    Street,
    Map
};
void Checkpoint(BackTo place = BackTo::Here);
// After such a fight: the player hears so, and the run goes back to its last checkpoint. Nothing
// else is told in between. Without a checkpoint the story just ends.
Script GoBack();
// How it is fought: the battle room sets this, or a test that decides for itself.
inline std::function<void(GameEventType, const BattleMap&, Action<bool> won)> battle;

// Somebody has come to the place where the party is, or gone. Joining and leaving the party tells that
// by itself.
inline Listeners<> peopleChanged;

} // namespace Story
