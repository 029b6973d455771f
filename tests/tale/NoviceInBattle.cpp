// Whom the novice sends to fight, and how he helps them.

#include "battle/BattleManager.h"
#include "battle/Upkeep.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "state/progress/LineUp.h"
#include "tale/BareNames.h"
#include "tale/Foes.h"
#include "tale/Novice.h"

#include <array>
#include <limits>
#include <span>

using namespace bare;

const std::array<CharacterIndex, 4> Novice::firebrands{顾梦瑶, 牛半山, 夏菡柳, 苏七七};

namespace
{

double WorthOf(CharacterIndex who)
{
    return Upkeep::Worth(*CharacterConfig::GetGameCharacter(who)->actor());
}

// Of those who can be spared. The hero stays.
std::size_t PlaceOfTheWeakest(const std::vector<CharacterIndex>& places,
                              const std::array<CharacterIndex, 4>& needed)
{
    const auto worth = [&](CharacterIndex who)
    {
        const bool stays = who == CharacterIndex::zud || std::ranges::count(needed, who) > 0;
        return stays || who == CharacterIndex::Null ? std::numeric_limits<double>::max() : WorthOf(who);
    };
    return static_cast<std::size_t>(std::ranges::min_element(places, {}, worth) - places.begin());
}

} // namespace

// Puts a member on a free place. If there is none, 顾梦瑶, who heals, takes that of 杨成. Once the four of
// 风火燎原 are all in the party, they take the places of the weakest. With `plans`, so does anybody who is
// clearly better.
void Novice::Field(const GameCharacter& member) const
{
    constexpr double clearly = 1.2;
    const std::vector<CharacterIndex> places = GameParty::EmbattleIndexList();
    if (std::ranges::count(places, member.index) > 0)
        return;
    if (GameParty::GetEmbattleCount() < GameParty::GetMaxEmbattleCount())
    {
        const auto free = std::ranges::find(places, CharacterIndex::Null);
        return LineUp::Place(member, static_cast<std::size_t>(free - places.begin()));
    }
    const std::size_t weakest = PlaceOfTheWeakest(places, firebrands);
    const bool completesTheFour = std::ranges::count(firebrands, member.index) > 0 &&
                                  std::ranges::all_of(firebrands, GameParty::IsCharacterInTeam);
    const auto spared = std::ranges::find(places, 杨成);
    if (completesTheFour)
        LineUp::Place(member, weakest);
    else if (member.index == 顾梦瑶 && spared != places.end())
        LineUp::Place(member, static_cast<std::size_t>(spared - places.begin()));
    else if (habits.plans && places[weakest] != CharacterIndex::Null && places[weakest] != zud &&
             WorthOf(member.index) > clearly * WorthOf(places[weakest]))
        LineUp::Place(member, weakest);
}

namespace
{

constexpr std::array charmsOfWarding{神御符_5, 神御符_4, 神御符_3, 神御符_2, 神御符_1};

GameItemPtr BestAtHand(std::span<const ItemIndex> kinds)
{
    const auto best =
        std::ranges::find_if(kinds, [](ItemIndex kind) { return GameParty::GetCountOfItem(kind) > 0; });
    return best == kinds.end() ? nullptr : MakeItem(*best);
}

} // namespace

// Only in the hardest fights, and not in those that may be lost. Medicine helps a fighter only so many
// times, and a second talisman would replace the first.
GameItemPtr Novice::Treatment(const GameActor& fighter, bool hasTime) const
{
    const GameEventType foes = BattleManager::eventType;
    const bool mustWin =
        !MayBeLost(foes) && (IsOfTheStory(foes) || you.IsAtTheTask() || (foes == obstacle && !isTraining));
    if (!mustWin || Assess(foes, 0).force < 1.25 * force)
        return nullptr;
    // Poison piles up, and this keeps it off until the battle's end.
    if (fighter.GetStateCount(StateIndex::中毒) > 0 && GameParty::GetCountOfItem(御毒丹) > 0)
        return MakeItem(御毒丹);
    if (fighter.GetHpRate() < 0.5f && fighter.GetStateCount(StateIndex::耐药性) < 8)
        if (const GameItemPtr cure = BestAtHand(Upkeep::cures))
            return cure;
    if (fighter.GetMpRate() < 0.1f)
        if (const GameItemPtr tonic = BestAtHand(Upkeep::tonics))
            return tonic;
    if (!hasTime || fighter.GetStateCount(StateIndex::神力符) > 0 ||
        fighter.GetStateCount(StateIndex::神御符) > 0)
        return nullptr;
    const GameItemPtr might = BestAtHand(Upkeep::charmsOfMight);
    return might ? might : BestAtHand(charmsOfWarding);
}
