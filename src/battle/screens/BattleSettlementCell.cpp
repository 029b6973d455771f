#include "battle/screens/BattleSettlementCell.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "Time.h"
#include "model/GameActor.h"

using namespace stage;

static constexpr float animationTimeMin = 0.3f, animationTimeMax = 1.2f;

static float ShareOfLevel(int exp, int level)
{
    return static_cast<float>(exp) / static_cast<float>(std::max(ActorData::GetLevelUpExp(level), 1));
}

void BattleSettlementCell::ShowTreatment(const GameActor& actor, const CombatStatistics& most, int exp)
{
    const CombatStatistics& own = actor.combatStatistics;
    Bind<PictureBox>(Owner(), "头像").ShowReduced("UIResource/圆像/" + actor.Look());
    Bind<Label>(Owner(), "姓名").SetText(actor.Name());
    Bind<Label>(Owner(), "击杀").SetText("击杀:" + std::to_string(own.killList.size()));
    ShowBar("伤害", own.damage, most.damage);
    ShowBar("承伤", own.hurt, most.hurt);
    ShowBar("治疗", own.treat, most.treat);
    ShowExp(actor, std::min(exp, actor.GetMaxAvailableExp()));
}

void BattleSettlementCell::ShowBar(const std::string& name, std::int64_t value, std::int64_t most)
{
    Bind<PictureBox>(Owner(), name).amount =
        static_cast<float>(value) / static_cast<float>(std::max<std::int64_t>(most, 100));
    Bind<Label>(Owner(), name + "字").SetText(std::to_string(value));
}

void BattleSettlementCell::ShowExp(const GameActor& actor, int exp)
{
    int level = actor.level, left = actor.exp + exp;
    for (; level < actor.GetMaxLevel() && left >= ActorData::GetLevelUpExp(level); level++)
        left -= ActorData::GetLevelUpExp(level);
    const int gained = level - actor.level;
    Bind<Label>(Owner(), "经验字").SetText("Exp (+" + std::to_string(exp) + ")");
    Bind<Label>(Owner(), "等级")
        .SetText("Lv." + std::to_string(level) + (gained > 0 ? "(+" + std::to_string(gained) + ")" : ""));
    BindObject(Owner(), "可突破")
        .SetActive(level >= actor.GetMaxLevel() && actor.breachCount < GameActor::GetMaxBreach());

    expSlider = &Bind<PictureBox>(Owner(), "经验");
    expSlider->amount = ShareOfLevel(actor.exp, actor.level);
    animationValue = static_cast<float>(gained) - expSlider->amount + ShareOfLevel(left, level);
    animationTime =
        std::lerp(animationTimeMin, animationTimeMax, std::clamp((animationValue - 0.2f) / 0.8f, 0.f, 1.f));
}

void BattleSettlementCell::OnFrame()
{
    if (animationValue <= 0)
        return;
    const float step = Time::FrameSeconds() < animationTime
                           ? Time::FrameSeconds() / animationTime * animationValue
                           : animationValue;
    animationTime -= Time::FrameSeconds();
    animationValue -= step;
    expSlider->amount = std::fmod(expSlider->amount + step, 1.f);
}
