#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "skills/Families.h"
#include "skills/party/Arts.h"

#include <algorithm>

// Wind, thunder, water, ice, fire and charms.

// 顾梦瑶

static Routine KuangFengShu(Cast& cast)
{
    cast.ShowOnSelf("顾梦瑶/起风");
    return Whirlwind(cast, "skill1", "顾梦瑶/龙卷风");
}

static Routine FengJuanCanYun(Cast& cast)
{
    cast.ShowOnSelf("顾梦瑶/起风");
    co_await cast.Play("skill2");
    AudioPlayer::PlaySE("风1", 2, 1, 0.8f);
    const Effect storm = cast.Show("顾梦瑶/复苏之风", cast.AimPlace() + topPos);
    co_await storm.Cue();
    cast.Deal({cast.Part(1, Wind)});
    co_await storm.End();
}

// 戒空

static Routine ShiHouGong(Cast& cast)
{
    co_await Roar(cast);
    GameBattler& caster = cast.Caster();
    const GameSkillPtr bond = caster.GetSkill(戒空二);
    if (!bond)
        co_return RoarShield(cast, caster, cast.Value(3));

    Battlers friends = cast.Targets();
    const auto foes = std::erase_if(friends, [&](const GameBattler* target)
                                    { return target->IsActor() != caster.IsActor(); });
    for (GameBattler* shielded : friends)
        RoarShield(cast, *shielded, cast.Value(3) + bond->Value1() * static_cast<float>(foes));
}

static Routine TianLeiZhou(Cast& cast)
{
    cast.ShowOnSelf("戒空/起咒");
    return HeavensThunder(cast, "skill2");
}

// 沈清雨

static void Drench(const Cast& cast, const Battlers& foes)
{
    cast.DealTo(foes, {cast.Part(1, Water)});
    for (GameBattler* foe : foes)
        foe->AddState(StateIndex::潮湿, Truncate(cast.Value(2)));
}

static Routine ShuiQiuShu(Cast& cast)
{
    const Vec3 end = cast.AimPlace() + topPos;
    cast.ShowOnSelf("沈清雨/引水");
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("嗖3");
    co_await cast.Show("沈清雨/水球", end + Vec3{cast.FacesLeft() ? 1.f : -1.f, 2}).Fly(end, {.speed = 8});
    AudioPlayer::PlaySE("打击6", 0.5f, 1, 0.5f);
    co_await cast.Show("攻击特效/水1", end).Mirrored(cast.FacesLeft()).Cue();
    Drench(cast, cast.Targets());
}

static Routine XiChaoNuYong(Cast& cast)
{
    cast.ShowOnSelf("沈清雨/引水");
    co_await cast.Play("skill2");
    Wave(cast, {"沈清雨/水柱喷涌", "喷发1"}, [&cast](const Battlers& foes) { Drench(cast, foes); });
}

// 付轻歌

// The skill's values from `first` on: the damage, the chance to freeze, and what wetness adds to it.
static void Frost(const Cast& cast, int first)
{
    const float wetness = cast.Caster().GetSkill(付轻歌一) ? 2 : 1;
    cast.Deal({cast.Part(first, Ice)});
    FreezeTargets(cast, cast.Value(first + 1), wetness * cast.Value(first + 2));
}

static Routine BingPoShu(Cast& cast)
{
    cast.ShowOnSelf("付轻歌/凝霜");
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("冰2", 1, 1, 0.5f);
    co_await cast.Show("付轻歌/冰锥", cast.AimPlace() + topPos).Cue();
    Frost(cast, 1);
}

static Routine NuXueKuangGe(Cast& cast)
{
    const int hits = std::max(Truncate(cast.Value(1)), 1);
    cast.ShowOnSelf("付轻歌/凝霜");
    co_await cast.Play("skill2");
    if (GameBattler& caster = cast.Caster();
        caster.GetSkill(付轻歌三) && !caster.GetState(StateIndex::寒霜护盾))
        caster.AddState(StateIndex::寒霜护盾);
    AudioPlayer::PlaySE("风1", 2);
    cast.Repeat(6, 0.12f, [](int) { AudioPlayer::PlaySE("冰1", 0.08f, 1, 0.5f); }, 0.1f);
    co_await cast.Show("付轻歌/暴风雪", cast.AimPlace() + topPos).Mirrored(cast.FacesLeft()).Cue();
    cast.Repeat(hits, 0.6f / std::max(hits - 1, 1), [&cast](int) { Frost(cast, 2); });
}

// 苏七七

static void Scorch(const Cast& cast)
{
    cast.Deal({cast.Part(1, Fire)});
    cast.Afflict(StateIndex::灼烧, Truncate(cast.Value(2)));
}

static Routine YanRenBaoJi(Cast& cast)
{
    const Vec3 point = cast.Aimed() ? Cast::Centre(*cast.Aimed()) : cast.AimPlace() + BattlerCenterOffset;
    co_await cast.Play("skill1");
    co_await cast.Shoot("苏七七/炎匕首", point);
    AudioPlayer::PlaySE("爆炸5", 1, 1.8f, 0.3f);
    co_await cast.Show("攻击特效/火1", point).Cue();
    Scorch(cast);
}

static Effect FoxFire(const Cast& cast)
{
    const float side = cast.FacesLeft() ? -1 : 1;
    const Vec3 mouth = cast.Home() + cast.Body().SkeletonTransfrom().position + Vec3{0.25f * side, 0.5f, -1};
    const stage::Vec2 way = cast.AimPlace() - mouth;
    return cast.Show("苏七七/喷火", mouth)
        .Scaled(std::clamp(0.5f * (way.x * way.x + way.y * way.y), 0.8f, 1.5f))
        .Mirrored(cast.FacesLeft())
        .Turned(CommonTools::AngleOf(way * side));
}

static Routine ZhenYanLieHuo(Cast& cast)
{
    cast.Play("skill2");
    cast.ShowOnSelf("苏七七/九尾");
    co_await cast.Cue(0);
    cast.Rise(1.5f, 0.2f);
    co_await cast.Cue(1);
    AudioPlayer::PlaySE("喷火", 2, 1, 0.5f);
    cast.When(FoxFire(cast).Cue(), [&cast] { Scorch(cast); });
    co_await cast.Cue(2);
    co_await cast.Fall(0.15f);
    co_await cast.Finish();
}

// 炎舞

static void DrinkSoul(const Cast& cast)
{
    GameBattler& caster = cast.Caster();
    AudioPlayer::PlaySE("治疗1");
    cast.ShowOn("炎舞/恢复", caster);
    MakeHpRecover(caster, caster, OfLife(cast, cast.Value(2)));
    if (const GameSkillPtr bond = caster.GetSkill(炎舞二))
        caster.AddState(StateIndex::夺魂减伤, {{AttributeType::DmgReduce, bond->Value2()}});
}

static Routine DuoHun(Cast& cast)
{
    const auto phase = [&cast](int reached)
    {
        if (reached == 1)
            DrinkSoul(cast);
    };
    return ShiFa(cast, {cast.Part(1, Magic)}, {.effect = "炎舞/夺魂", .track = "skill2", .phase = phase});
}

SkillFamily SpellArts()
{
    return {
        {狂风术, {KuangFengShu}},    {风卷残云, {FengJuanCanYun}}, {狮吼功, {ShiHouGong}},
        {天雷咒, {TianLeiZhou}},     {水球术, {ShuiQiuShu}},       {汐潮怒涌, {XiChaoNuYong}},
        {冰魄术, {BingPoShu}},       {怒雪狂歌, {NuXueKuangGe}},   {炎刃爆击, {YanRenBaoJi}},
        {真炎狐火, {ZhenYanLieHuo}}, {夺魂友方, {DuoHun}},         {摄魄友方, {YanWuShePo}},
    };
}
