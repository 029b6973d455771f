#include "world/events/MapVerbs.h"

#include "Picture.h"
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
    const std::string byNight = picture + "-夜晚";
    const bool looksOther = stage::Pictures::Exists("UIResource/场景/" + byNight);
    return looksOther && Daylight::Night() > 0.5f ? byNight : picture;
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
