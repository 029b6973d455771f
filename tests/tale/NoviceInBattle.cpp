// Whom the novice sends to fight, and how he helps them.

#include "battle/BattleManager.h"
#include "battle/Upkeep.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/StateIndex.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "state/progress/LineUp.h"
#include "tale/BareNames.h"
#include "tale/Foes.h"
#include "tale/Novice.h"

#include <span>

using namespace bare;

// On a free place. If there is none, the healer takes that of 杨成.
void Novice::Field(const GameCharacter& member)
{
    const std::vector<CharacterIndex> places = GameParty::EmbattleIndexList();
    const bool isFull = GameParty::GetEmbattleCount() == GameParty::GetMaxEmbattleCount();
    if (std::ranges::count(places, member.index) > 0 || (isFull && member.index != 顾梦瑶))
        return;
    if (const auto place = std::ranges::find(places, isFull ? 杨成 : CharacterIndex::Null);
        place != places.end())
        LineUp::Place(member, static_cast<std::size_t>(place - places.begin()));
}

// It costs too much for any but the hardest fights, and does them good only so many times.
GameItemPtr Novice::MedicineFor(const GameActor& fighter) const
{
    const bool isHurt = fighter.GetHpRate() < 0.5f && fighter.GetStateCount(StateIndex::耐药性) < 8;
    if (Assess(BattleManager::eventType, 0).force < 1.25 * force || (!isHurt && fighter.GetMpRate() >= 0.1f))
        return nullptr;
    const auto isAtHand = [](ItemIndex medicine)
    {
        return GameParty::GetCountOfItem(medicine) > 0;
    };
    const std::span<const ItemIndex> medicines =
        isHurt ? std::span<const ItemIndex>(Upkeep::cures) : Upkeep::tonics;
    const auto best = std::ranges::find_if(medicines, isAtHand);
    return best == medicines.end() ? nullptr : MakeItem(*best);
}
