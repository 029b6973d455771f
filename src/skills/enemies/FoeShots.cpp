#include "Random.h"
#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "skills/enemies/FoeArts.h"

// Arrows, stones and stings: what foes send through the air.

// Arrows

// It flies as far as it can, however near the aim is.
static Routine ChuanCiSheJi(Cast& cast)
{
    co_await cast.Play("attack");
    AudioPlayer::PlaySE("弓5", 1, 1, 0.5f);
    const Vec3 way = Cast::Place(cast.Along(cast.Reach())) - cast.Home();
    co_await cast.Shoot("箭矢/箭矢1", Cast::Centre(cast.Caster()) + way, {.seconds = 0.1f});
    cast.Deal({cast.Part(1)});
}

static Routine BurstingArrow(Cast& cast, Shot shot, Sound sound, Harm harm)
{
    shot.phase = harm.Phases(cast, std::move(sound), 0);
    return SheJian(cast, harm.Parts(cast), std::move(shot));
}

static SkillHooks DemonArrow(const char* arrow, const char* burst, DamageType element,
                             Aftermath aftermath = {})
{
    return As(BurstingArrow, Shot{arrow, burst}, Sound{"弓命中1", 2}, Harm{{element}, std::move(aftermath)});
}

// V1 volleys, with an arrow for each target.
static Routine LianShe2(Cast& cast, const char* track, float speed)
{
    const auto hit = [&cast](GameBattler& target)
    {
        AudioPlayer::PlaySE("弓1", 1, 1, 0.5f);
        cast.ShowOn("普攻特效/普攻特效", target);
        cast.DealTo({&target}, {cast.Part(2)}, withAttackEffects);
    };
    const auto loose = [hit, &cast]
    {
        Volley(cast, ArrowOf(cast.Caster()), hit);
    };
    return Swings(cast, track, Truncate(cast.Value(1)), loose, speed);
}

static Routine LuanShe(Cast& cast, const char* track, BatchRules rules)
{
    co_await cast.Play(track);
    ArrowRain(cast, CommonTools::GetRandomInt(cast.Value(1)), {cast.Part(2)}, rules);
}

// What is thrown

struct Missile
{
    std::string flying, burst;
    float size = 1;
    float volume = 0.8f;
};

static Routine TouShi(Cast& cast, Missile missile, Harm harm)
{
    const Vec3 point = cast.AimPlace() + BattlerCenterOffset;
    cast.Play("skill1");
    co_await cast.Cue(0);
    co_await cast.Show(missile.flying, Cast::Centre(cast.Caster()))
        .Scaled(missile.size)
        .Fly(point, {.arc = 1});
    AudioPlayer::PlaySE("打击6", missile.volume, 1, 0.5f);
    co_await cast.Show(missile.burst, point).Scaled(missile.size).Cue();
    harm.Inflict(cast, withAttackEffects);
}

static SkillHooks Stone(const char* stone, const char* burst, float size)
{
    return As(TouShi, Missile{stone, burst, size}, Harm{});
}

static SkillHooks Snowball(float size, Aftermath aftermath = {})
{
    return As(TouShi, Missile{"雪猿/雪球", "雪猿/雪球炸裂", size, 0.5f}, Harm{{Ice}, std::move(aftermath)});
}

static void FreezeTheWet(const Cast& cast)
{
    for (GameBattler* target : cast.Targets())
    {
        const auto wetness = static_cast<float>(target->GetStateCount(StateIndex::潮湿));
        if (stage::Random::Float() < cast.Value(2) + cast.Value(3) * wetness)
            target->AddState(StateIndex::冰冻);
    }
}

// Scorpions

struct Sting
{
    std::string launch, flying, burst;
    float size = 1; // of the burst
};

static Routine XieWeiSheJi(Cast& cast, Sting sting, Harm harm)
{
    const Vec3 tail = topPos + Vec3{0, 0.5f};
    const Vec3 point = cast.Aimed() ? Cast::Centre(*cast.Aimed()) : cast.AimPlace() + BattlerCenterOffset;
    const float angle = CommonTools::AngleOf(point - cast.Home() - tail);
    co_await cast.Play("skill1");
    co_await cast.Show(sting.launch, cast.Home() + tail).Turned(angle).Cue();
    co_await cast.Show(sting.flying, cast.Home() + tail).Fly(point);
    AudioPlayer::PlaySE("弓命中1", 1, 1.5f, 0.5f);
    co_await cast.Show(sting.burst, point).Scaled(sting.size).Cue();
    harm.Inflict(cast);
}

static SkillHooks PoisonSting(float size)
{
    return As(XieWeiSheJi, Sting{"蝎子/射出特效", "蝎子/毒刺", "毒/毒爆炸3", size},
              Harm{{Poison}, LeavesCounts(StateIndex::中毒, 2)});
}

SkillFamily FoeShots()
{
    return {
        {穿刺射击, {ChuanCiSheJi}},
        {穿刺射击_试炼, {ChuanCiSheJi}},
        {邪派弟子_贯射, {ChuanCiSheJi}},
        {杀手_贯射, {ChuanCiSheJi}},
        {虾兵_水泡箭,
         As(BurstingArrow, Shot{"虾兵/水箭", "攻击特效/水8", "skill3"}, Sound{"水1"}, Harm{{Water}})},
        {蜘蛛精_毒箭,
         As(BurstingArrow, Shot{"箭矢/毒箭", "毒/毒爆炸3"}, Sound{"弓命中1", 1, 1.5f}, Harm{{Poison}})},
        {风箭, DemonArrow("箭矢/风箭", "攻击特效/风3", Wind, BreaksArmour(StateIndex::风箭破甲, 2))},
        {雷箭, DemonArrow("箭矢/雷箭", "攻击特效/雷2-变色", Thunder)},
        {火箭, DemonArrow("箭矢/火箭", "攻击特效/火4", Fire, LeavesCounts(StateIndex::灼烧, 2))},
        {冰箭, DemonArrow("箭矢/冰箭", "攻击特效/水6", Ice, LeavesByChance(StateIndex::冰冻, 2))},

        {魔族部众_连射, As(LianShe2, "skill3", 1.f)},
        {杀手_连射, As(LianShe2, "attack", 1.5f)},
        {古魔_连射, As(LianShe2, "attack", 1.5f)},
        {鼠妖_乱射1, As(LuanShe, "skill1", BatchRules{})},
        {鼠妖_乱射2, As(LuanShe, "skill1", BatchRules{})},
        {骷髅兵_乱射, As(LuanShe, "skill3", BatchRules{})},
        {乱射_试炼, As(LuanShe, "skill3", BatchRules{.ignoreDmgBlock = true})},

        {投石, Stone("石巨人/石头", "石巨人/炸裂", 1)},
        {投石1_试炼, Stone("石巨人/石头", "石巨人/炸裂", 1)},
        {投石2, Stone("石巨人/石头1", "石巨人/炸裂1", 1.3f)},
        {投石2_试炼, Stone("石巨人/石头1", "石巨人/炸裂1", 1.3f)},
        {山猿_投石, Stone("石巨人/石头", "石巨人/炸裂", 1)},
        {山猿王_投石, Stone("石巨人/石头", "石巨人/炸裂", 1.3f)},
        {雪猿_雪球, Snowball(0.8f)},
        {雪猿王_雪球, Snowball(1)},
        {雪球1_试炼, Snowball(0.8f, FreezeTheWet)},
        {雪球2_试炼, Snowball(1, FreezeTheWet)},

        {蝎尾毒刺, PoisonSting(0.5f)},
        {蝎王毒刺, PoisonSting(1)},
        {赤炎刺击, As(XieWeiSheJi, Sting{"蝎子/射出特效火", "蝎子/毒刺火", "蝎子/火刺炸裂"},
                      Harm{{Fire}, LeavesCounts(StateIndex::灼烧, 2)})},
    };
}
