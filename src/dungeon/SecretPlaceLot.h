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

    // Its record. Where the dungeon has no lot, asking makes an empty one. Don't keep the reference across a
    // battle. The scene follows it by itself.
    SecretPlaceLotData& Data() const;
    SecretPlaceLotType LotType() const { return Data().type; }
    bool Revealed() const { return Data().exploreState > 0; }
    bool Explored() const { return Data().exploreState > 1; }
    // Whether a visit plays the lot's script, if any: until it is explored, then if it can be used again.
    bool HasOffer() const;
    // The grade of its foes; nothing unless it is a battle lot.
    std::optional<EnemyGrade> FoesGrade() const;
    std::vector<SecretPlaceLot> GetAdjcentLots() const;

    // Starts the lot's script, which may put the party there. Without a script, or once the lot has nothing
    // more to offer, the party just goes there. Doesn't ask whether the lot is revealed.
    void MoveToLot() const;
    // The party stands here now and sees the neighbours. A new lot costs time and stamina, and is explored.
    void PartyLotIndexUpdate() const;
    // After a victory: puts the party on the lot, which is explored now. This costs time, but no stamina. The
    // neighbours are revealed when the dungeon's scene is back.
    void BattleEndUpdatePos() const;
};

namespace Story
{

// A fight for a lot, which may be lost. A victory puts the party on the lot. Answers whether the party won,
// once the dungeon's scene is back.
ScriptOf<bool> Fight(SecretPlaceLot lot, Enemies enemies, BattleMap map = {});
// A fight that must be won: after a defeat the run goes back to the moment before it, and the script ends. A
// victory also brings the reward progress for the grade `worth`.
Script Win(SecretPlaceLot lot, EnemyGrade worth, Enemies enemies, BattleMap map = {});

} // namespace Story
