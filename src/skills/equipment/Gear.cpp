#include "skills/equipment/Gear.h"

#include "battle/BattleManager.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"

#include <algorithm>

namespace formulas
{

static float GatheredBy(const GameSkill& skill)
{
    return skill.belongItem ? skill.belongItem->extraValue : 0;
}

static float CountBrokenBonds(const Occasion& at)
{
    const auto* actor = dynamic_cast<const GameActor*>(&at.subject);
    const auto broken = [](const ActorFetter& bond)
    {
        return !BattleManager::GetFetter(bond.fetterIndex);
    };
    return actor ? static_cast<float>(std::ranges::count_if(actor->actorData().fetterList, broken)) : 0;
}

const Formula Strengthened(
    [](const Occasion& at)
    { return static_cast<float>(at.skill.belongItem ? at.skill.belongItem->strengthenLevel : 0); });
const Formula Gathered([](const Occasion& at) { return GatheredBy(at.skill); });
const Formula BrokenBonds(CountBrokenBonds);

const Deed GainTolerance(
    [](const Event& at)
    {
        at.subject.AddState(State::耐药性, Truncate(at.skill.Value1()));
        at.subject.SetStateDuration(State::耐药性, StateData::forGood);
    });

Deed Gather(Formula most)
{
    return Deed(
        [grown = Min(Gathered + V1, most)](const Event& at)
        {
            if (at.skill.belongItem)
                at.skill.belongItem->extraValue = grown(at);
        });
}

std::function<std::string(const GameSkill&)> TellGathered(std::string words)
{
    return [=](const GameSkill& skill)
    {
        return words + NumberText(GatheredBy(skill)) + "点";
    };
}

Deed PayMana(Formula cost)
{
    const Deed pay([](const Event& at) { at.subject.ReduceMp(Truncate(at.skill.tempValue)); });
    return Remember(If(Mana >= cost, cost)).Then(pay);
}

} // namespace formulas
