#include "state/PartyBuff.h"

#include "Random.h"
#include "foundation/CommonTools.h"
#include "foundation/RandomSelectManager.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "world/BuffGlow.h"

#include <array>

Listeners<> GameParty::worldMapBuffChangeAction;

namespace
{

struct Kind
{
    AttributeType attribute;
    const char* name;
    const char* description;
    std::array<float, 4> amounts; // by tier
};

constexpr Kind kinds[] = {
    {AttributeType::DropItemAddition, "爆率增加", "在大地图中战斗时，爆率增加", {0.3f, 0.5f, 0.8f, 1}},
    {AttributeType::ExpAddition, "经验增加", "在大地图中战斗时，杀敌经验增加", {0.5f, 1, 1.5f, 2}},
    {AttributeType::GoldAddition, "金钱增加", "在大地图中战斗时，杀敌金钱增加", {0.5f, 1, 1.5f, 2}},
};
constexpr std::array tierWeights = {100, 50, 20, 10};

// The tens digit is the kind, the units digit the tier.
const Kind& KindOf(PartyBuffIndex index)
{
    return kinds[static_cast<std::size_t>(index) / 10 % std::size(kinds)];
}

PartyBuff Draw()
{
    std::vector<RandomSelectItem<PartyBuffIndex>> candidates;
    for (const PartyBuffIndex index : Members<PartyBuffIndex>())
        candidates.emplace_back(index, tierWeights[static_cast<std::size_t>(index) % 10]);
    PartyBuff buff{RandomSelectManager::GetRandomItem(candidates)};
    const int luck = stage::Random::Int(100);
    const int hours = luck < 50 ? 3 : luck < 80 ? 5 : 8;
    buff.SetTotalDuration(hours * GameParty::stepPerHour);
    return buff;
}

} // namespace

AttributeEntry PartyBuff::attributeEntry() const
{
    const Kind& kind = KindOf(index);
    return {kind.attribute, kind.amounts[static_cast<std::size_t>(index) % 10 % kind.amounts.size()]};
}

std::string PartyBuff::effectName() const
{
    return KindOf(index).name;
}

std::string PartyBuff::description() const
{
    return KindOf(index).description + CommonTools::GetPercentString(attributeEntry().value) + "。";
}

stage::PicturePtr PartyBuff::sprite() const
{
    return stage::Pictures::Load("UIResource/印章/金/" + effectName());
}

float PartyBuffData::GetAttributeValue(AttributeType attributeType) const
{
    float sum = 0;
    for (const PartyBuff& buff : partyBuffs)
        if (const AttributeEntry entry = buff.attributeEntry(); entry.type == attributeType)
            sum = AttributeEntry::Addition(sum, entry.value, attributeType);
    return sum;
}

void PartyBuffData::TimeElapse(int time)
{
    for (PartyBuff& buff : partyBuffs)
        buff.duration -= time;
    if (std::erase_if(partyBuffs, [](const PartyBuff& buff) { return buff.duration <= 0; }) > 0)
        GameParty::SendWorldBuffChangeAction();
}

float GameParty::GetWorldMapBuffValue(AttributeType attributeType)
{
    return partyData->worldMapBuff.GetAttributeValue(attributeType);
}

void GameParty::SendWorldBuffChangeAction()
{
    worldMapBuffChangeAction.Call();
}

void GameParty::AddWorldMapBuff(float rate, Action<const PartyBuff&> callback)
{
    constexpr float perLevel = 0.15f;
    const float chance = (1 + perLevel * static_cast<float>(partyData->level)) * rate;
    if (stage::Random::Float() > chance)
        return;
    const PartyBuff buff = Draw();
    partyData->worldMapBuff.partyBuffs.push_back(buff);
    Run(callback, buff);
    SendWorldBuffChangeAction();
    ShowOverTheAvatar(buff);
}
