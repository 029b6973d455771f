#include "skills/SkillHooks.h"

#include <algorithm>
#include <tuple>

using H = SkillHooks;

static constexpr std::tuple singleHooks{&H::SkillStart,
                                        &H::GetDamageRate,
                                        &H::UseOutsideBattle,
                                        &H::GetExtraDesString,
                                        &H::BattlerStartNotify,
                                        &H::BattlerWillEndNotify,
                                        &H::RoundStartNotify,
                                        &H::RoundEndNotify,
                                        &H::SkillWillStartNotify,
                                        &H::ActionFinishAfterAct,
                                        &H::CriModify,
                                        &H::MakeDamageNotifyStep1,
                                        &H::MakeDamageNotifyStep2,
                                        &H::AfterMakeDamageNotify,
                                        &H::KillNotify,
                                        &H::MakeBatchDamageNotify,
                                        &H::WillInjuredNotify,
                                        &H::AfterInjuredNotify,
                                        &H::BeKilledNotify,
                                        &H::HpReduce,
                                        &H::BattlerWillInjuredNotify,
                                        &H::BattlerDeathNotify};

static_assert(sizeof(H) ==
                  std::tuple_size_v<decltype(singleHooks)> * sizeof(H::SkillStart) + sizeof(H::GetExtraAttr),
              "a new hook belongs in the list above");

bool SkillHooks::Merge(const SkillHooks& more)
{
    bool clash = false;
    const auto take = [&](auto hook)
    {
        clash |= this->*hook && more.*hook;
        if (!(this->*hook))
            this->*hook = more.*hook;
    };
    std::apply([&](auto... hooks) { (take(hooks), ...); }, singleHooks);

    for (const Bonus& bonus : more.GetExtraAttr)
    {
        if (std::ranges::count(GetExtraAttr, bonus.type, &Bonus::type))
            clash = true;
        else
            GetExtraAttr.push_back(bonus);
    }
    return !clash;
}
