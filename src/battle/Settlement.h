#pragma once

#include "config/Names.h"
#include "foundation/telling/GameRewards.h"

#include <map>
#include <vector>

class BattleCrtl;
class GameActor;
class GameEnemy;

// What a decided battle comes to for those who fought it. It must not outlive the battle's scene.
class Settlement
{
public:
    explicit Settlement(const BattleCrtl& battleCrtl);

    // Counts the battle in the run's statistics.
    void Record(bool won) const;
    // Rolls the spoils of a victory. Their experience is each fighter's share.
    GameRewards GetRewards() const;
    // After a victory, companions who still stand may like the hero a little more, and the fallen a little
    // less. Returns the changes.
    std::map<CharacterIndex, int> MoveFavor() const;
    // After a defeat, each companion may like the hero a little less.
    void LoseFavor() const;
    // Two short lines after a lost fight: how near it was, and what would help most. It releases the
    // fighters.
    std::string TellDefeat() const;
    // The share that the party has left of all its life, or had when it gave up.
    float PartyLife() const;
    std::vector<CharacterIndex> Fighters() const;
    // Takes the battle's skills and states off the fighters, and outside dungeons their wounds.
    void ReleaseFighters() const;

    // The party's members who fought, in the party's order.
    std::vector<GameActor*> actors;

private:
    std::string TellCourse() const;

    const BattleCrtl& battle;
    std::vector<GameEnemy*> enemies;
};

// Unlocks the achievement for beating these enemies, if there is one.
void BattleAchievement(GameEventType eventType);
