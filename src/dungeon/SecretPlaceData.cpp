#include "dungeon/SecretPlaceData.h"

#include "foundation/Numbers.h"
#include "model/GameActor.h"

// The two runs of five, from 侠客增伤 on, are each for one role.
static bool IsFor(SecretPlaceBuffIndex buffIndex, const GameActor& actor)
{
    using enum SecretPlaceBuffIndex;
    if (buffIndex < 侠客增伤 || buffIndex > 术士减伤)
        return true;
    return (static_cast<int>(buffIndex) - static_cast<int>(侠客增伤)) % 5 == static_cast<int>(actor.role());
}

void SecretPlaceBuff::BattlerStart(const std::vector<GameActor*>& actors) const
{
    if (!state || state->stateDatas.empty())
        return;
    const StateData& stack = state->stateDatas.front();
    for (GameActor* actor : actors)
    {
        if (buffIndex == SecretPlaceBuffIndex::初始怒气)
            actor->RecoverRp(Truncate(value1));
        if (IsFor(buffIndex, *actor))
            actor->AddState(state->index, 1, stack.attributeEntries, stack.valueList);
    }
}
