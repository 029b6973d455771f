#include "world/events/MapVerbs.h"

#include "battle/BattleManager.h"
#include "config/names/CharacterIndex.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "world/Daylight.h"

CharacterIndex Story::Leader()
{
    const auto& party = GameParty::GameCharacters();
    return party.empty() ? CharacterIndex::zud : party.front()->index;
}

std::string Story::ByTheHour(const std::string& picture)
{
    return Daylight::PictureNow("场景/", picture);
}

void Story::CheckpointBeside(GridPos step)
{
    const GridPos here = std::exchange(GameParty::Pos(), GameParty::Pos() + step);
    Checkpoint();
    GameParty::Pos() = here;
}

void Story::Withdraw()
{
    GameParty::TurnRound();
    BattleManager::TellDefeat();
}
