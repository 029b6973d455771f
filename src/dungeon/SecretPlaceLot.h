#pragma once

#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "story/Deeds.h"

// One lot of the dungeon that the party is in. It is a plain value, and what the script of a lot gets:
//
//     Script MoveToBonfireLot(SecretPlaceLot lot)
//     {
//         lot.PartyLotIndexUpdate();
//         co_await Narrate("……");
//     }
//
// Lots.inc lists the script of each kind of lot, StoryLots.inc that of each task.
struct SecretPlaceLot
{
    SecretPlace place;
    GridPos pos;

    // Its record. Don't keep the reference across a battle. The scene draws every change of it by itself.
    SecretPlaceLotData& Data() const;
    SecretPlaceLotType LotType() const { return Data().type; }
    bool Revealed() const { return Data().exploreState > 0; }
    bool Explored() const { return Data().exploreState > 1; }
    // Whether a visit plays its script: always until it is explored, afterwards only what can be used again.
    bool HasOffer() const;
    // Nothing unless it is a lot of battle.
    std::optional<EnemyGrade> FoesGrade() const;
    std::vector<SecretPlaceLot> GetAdjcentLots() const;

    // The party goes there, and the lot's script is told.
    void MoveToLot() const;
    // The party stands here now and sees the neighbours. A new lot costs time and stamina, and is explored.
    void PartyLotIndexUpdate() const;
    // The same after a victory, which costs time alone.
    void BattleEndUpdatePos() const;
};

namespace Story
{

// A fight for a lot, which may be lost. A victory puts the party on the lot. Answers whether it won, once the
// dungeon stands again.
ScriptOf<bool> Fight(SecretPlaceLot lot, Enemies enemies, BattleMap map = {});
// One that must not be lost: after a defeat the run goes back to this moment, and the story ends here. A
// victory also brings the reward progress of this grade.
Script Win(SecretPlaceLot lot, EnemyGrade worth, Enemies enemies, BattleMap map = {});

} // namespace Story
