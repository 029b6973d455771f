#include "state/progress/LineUp.h"

#include "config/names/CharacterIndex.h"
#include "foundation/views/ToastManager.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"

void LineUp::Place(const GameCharacter& member, std::size_t slot)
{
    const bool full = GameParty::GetEmbattleCount() >= GameParty::GetMaxEmbattleCount();
    std::vector<CharacterIndex>& slots = GameParty::EmbattleIndexList();
    CharacterIndex& target = slots.at(slot);
    if (const auto source = std::ranges::find(slots, member.index); source != slots.end())
        std::swap(*source, target);
    else if (full && target == CharacterIndex::Null)
        ToastManager::ShowToast("出战人数达到上限，星图中可以增加出战人数！");
    else
        target = member.index;
}

bool LineUp::Withdraw(const GameCharacter& member)
{
    const bool last = GameParty::GetEmbattleIndexList() == std::vector{member.index};
    if (last)
        ToastManager::ShowToast("上场角色至少一人！");
    else
        std::ranges::replace(GameParty::EmbattleIndexList(), member.index, CharacterIndex::Null);
    return !last;
}

void LineUp::Reorder(GameCharacter& member, GameCharacter& target, Side side)
{
    std::vector<GameCharacter*>& members = GameParty::GameCharacters();
    const auto from = std::ranges::find(members, &member), to = std::ranges::find(members, &target);
    if (from == members.end() || to == members.end() || from == to)
        return;
    if (side == Side::Instead)
        std::iter_swap(from, to);
    else
    {
        members.erase(from);
        members.insert(std::ranges::find(members, &target) + (side == Side::After), &member);
    }
    GameParty::TriggerCharacterSortCallback();
}
