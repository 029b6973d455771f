#include "config/Amount.h"
#include "config/Table.h"
#include "config/names/SecretPlaceBuffIndex.h"
#include "config/names/StateIndex.h"
#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "model/GameActor.h"

using enum SecretPlaceBuffIndex;

namespace
{

struct Kind
{
    SecretPlaceBuffIndex buff{};
    int weight = 0;
    std::vector<AttributeType> bonuses;     // attributes that get value1 and value2
    std::vector<int> per{1};                // divisors of value1 and value2
    std::vector<Amount> value1, value2;     // by level
    int whichValue = 0;                     // which value, 1 or 2, is the state's valueList
    std::vector<float> fixed;               // the state's valueList if `whichValue` is 0
    std::vector<SecretPlaceIndex> dungeons; // empty for all

    float Roll(std::size_t which, int level) const
    {
        const std::vector<Amount>& amounts = which == 0 ? value1 : value2;
        if (amounts.empty())
            return 0;
        return static_cast<float>(AtOrLast(amounts, static_cast<std::size_t>(level - 1)).Draw()) /
               static_cast<float>(AtOrLast(per, which));
    }
};

const std::vector<Kind>& Kinds()
{
    static const auto rows = ReadTable<Kind>("dungeon_buffs", {{Key("buff"), &Kind::buff},
                                                               {"weight", &Kind::weight},
                                                               {"bonuses", &Kind::bonuses},
                                                               {"per", &Kind::per},
                                                               {"value1", &Kind::value1},
                                                               {"value2", &Kind::value2},
                                                               {"listed", &Kind::whichValue},
                                                               {"fixed", &Kind::fixed},
                                                               {"dungeons", &Kind::dungeons}});
    return rows;
}

const ReadAtStart atStart([] { Kinds(); });

// The ten kinds from 侠客增伤 to 术士减伤 are for one role each, twice in the order of BattlerRole. All
// others are for everybody.
std::optional<BattlerRole> RoleOf(SecretPlaceBuffIndex buffIndex)
{
    if (buffIndex < 侠客增伤 || buffIndex > 术士减伤)
        return std::nullopt;
    return static_cast<BattlerRole>((static_cast<int>(buffIndex) - static_cast<int>(侠客增伤)) % 5);
}

} // namespace

std::vector<SecretPlaceBuff> SecretPlaceBuff::DrawOffer(const SecretPlace& place)
{
    constexpr int offered = 4;
    std::vector<RandomSelectItem<SecretPlaceBuffIndex>> candidates;
    for (const Kind& kind : Kinds())
        if (kind.dungeons.empty() || place.IsAmong(kind.dungeons))
            candidates.emplace_back(kind.buff, kind.weight);

    std::vector<SecretPlaceBuff> offer;
    for (const SecretPlaceBuffIndex drawn : RandomSelectManager::GetRandomItems(candidates, offered, false))
    {
        offer.push_back({.buffIndex = drawn});
        offer.back().CreateState(place.level);
    }
    return offer;
}

void SecretPlaceBuff::CreateState(int level)
{
    state = std::make_shared<GameState>(
        static_cast<StateIndex>(static_cast<int>(StateIndex::攻击) + static_cast<int>(buffIndex)));
    const auto kind = std::ranges::find(Kinds(), buffIndex, &Kind::buff);
    if (kind == Kinds().end())
        return;
    value1 = kind->Roll(0, level);
    value2 = kind->Roll(1, level);

    StateData stack{.count = 1, .duration = state->duration(), .valueList = kind->fixed};
    for (const AttributeType bonus : kind->bonuses)
        stack.attributeEntries.push_back({bonus, stack.attributeEntries.empty() ? value1 : value2});
    if (kind->whichValue > 0)
        stack.valueList = {kind->whichValue == 1 ? value1 : value2};
    state->stateDatas.push_back(std::move(stack));
}

int SecretPlaceBuff::Progress() const
{
    const bool isGreed = buffIndex == 贪欲伤害降低 || buffIndex == 贪欲受伤增加;
    return isGreed && state && !state->stateDatas.empty() ? Truncate(state->stateDatas.front().GetValue(0))
                                                          : 0;
}

std::string SecretPlaceBuff::GetDescription() const
{
    if (!state)
        return "";
    if (const auto role = RoleOf(buffIndex))
        return "使所有" + std::string(NameOf(*role)) + "角色" + state->Description();
    if (Progress() == 0)
        return state->Description();
    return "立即增加" + NumberText(Progress()) + "%的奖励进度，但随后战斗中所有角色" +
           (buffIndex == 贪欲伤害降低 ? "的伤害将降低" : "受到的伤害将增加") +
           CommonTools::GetPercentString(state->stateDatas.front().GetValue(1)) + "。";
}

void SecretPlaceBuff::BattlerStart(const std::vector<GameActor*>& actors) const
{
    if (!state || state->stateDatas.empty())
        return;
    const StateData& stack = state->stateDatas.front();
    const auto role = RoleOf(buffIndex);
    for (GameActor* actor : actors)
    {
        if (buffIndex == 初始怒气)
            actor->RecoverRp(Truncate(value1));
        if (!role || role == actor->role())
            actor->AddState(state->index, 1, stack.attributeEntries, stack.valueList);
    }
}
