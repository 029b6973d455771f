#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "skills/Families.h"
#include "skills/party/Arts.h"

// Swords and daggers.

// 弈长风

static GameDamage SpiritCut(const Cast& cast)
{
    return cast.Part(3, cast.Caster().GetSkill(zud四) ? Real : Physics);
}

static Routine XunLingZhan(Cast& cast)
{
    const int hits = HitCount(cast);
    const auto slash = [&cast](int turn)
    {
        for (GameBattler* target : cast.Targets())
            cast.ShowOn("zud/青色斩击", *target).Turned(120.f * turn).Sounding("剑1", 1, 1, 0.1f);
    };
    cast.Play("skill1");
    co_await cast.Cue(0);
    cast.Dash(Cast::Place(cast.Along(cast.Reach() + 1)), {.seconds = 1 / 6.f});
    co_await cast.Cue(1);
    cast.Repeat(3, 0.1f, slash);
    cast.Repeat(hits, 0.6f / hits, [&cast](int) { cast.Deal({SpiritCut(cast)}, withAttackEffects); }, 0.05f);
    co_await cast.Cue(2);
    co_await cast.Dash(cast.Home(), {.seconds = 1 / 6.f});
}

static void ShareHaste(const GameBattler& caster)
{
    const GameSkillPtr bond = caster.GetSkill(zud三);
    if (!bond)
        return;
    for (GameBattler* member : BattleField::GetAliveFriends(caster))
        if (BattleField::GetBattlerDistanceInTilemap(caster, *member) <= bond->Value1())
            member->AddState(StateIndex::五灵剑阵攻速,
                             {{AttributeType::AtkSpd, bond->Value2() * (caster.GetAtkSpd() - 1)}});
}

static Routine YiXianLingJianZhan(Cast& cast)
{
    ShareHaste(cast.Caster());
    cast.Caster().AddState(StateIndex::五灵剑阵攻速, {{AttributeType::AtkSpd, cast.Value(4)}});
    const int hits = HitCount(cast);
    const auto sword = [&cast](int)
    {
        const Vec3 spread{stage::Random::Float(-1, 1), 0.5f * stage::Random::Float(-1, 1), -1};
        cast.Show("zud/巨剑特效", cast.AimPlace() + spread).Mirrored(cast.FacesLeft());
    };
    cast.Show("zud/残影", cast.Home() + topPos);
    cast.Show("zud/剑阵", cast.AimPlace() + topPos);
    co_await cast.Play("skill2");
    cast.HoldPose(true);
    cast.Repeat(6 * hits, 0.04f, sword);
    // The first sword needs a moment to come down.
    constexpr float fall = 0.15f;
    cast.Repeat(2 * hits, 0.12f, [](int) { AudioPlayer::PlaySE("打击2", 0.2f, 1, 0.2f); }, fall);
    co_await cast.Repeat(
        hits, 0.24f, [&cast](int) { cast.Deal({SpiritCut(cast)}, withAttackEffects); }, fall);
    cast.HoldPose(false);
    co_await cast.Finish();
}

// 萧凌云, 呼延昭

static Routine JianQiZhan(Cast& cast)
{
    return SwordWave(cast, "萧凌云/刀光");
}

static Routine WanJianJue(Cast& cast)
{
    const Vec3 way = cast.AimPlace() - cast.Home();
    const Vec3 beyond = cast.AimPlace() + way * (way.Length() > 1e-5f ? 2 / way.Length() : 0);
    cast.Play("skill1");
    cast.ShowOnSelf("萧凌云/剑轮");
    co_await cast.Cue(1);
    AudioPlayer::PlaySE("打击11");
    cast.Show("萧凌云/剑雨", cast.AimPlace() + topPos).Mirrored(cast.FacesLeft());
    cast.Show("萧凌云/剑阵", cast.Home() + Vec3{0, -0.2f, -1}).Fly(beyond);
    co_await cast.Show("萧凌云/剑阵", cast.Home() + Vec3{0, 1, -1}).Fly(beyond);
    cast.Deal({cast.Part(1)});
}

static Routine MoQiZhan(Cast& cast)
{
    return SwordWave(cast, "NPC特效/剑气");
}

// 凛月

static Routine MoonDance(Cast& cast, GameSkillPtr dance, float share)
{
    const int hits = HitCount(*dance, cast.Caster());
    cast.Play("skill2");
    co_await cast.Cue(0);
    // The track has hidden her, so that she can go back to her cell unseen.
    cast.Body().SetPosition(cast.Home());
    co_await Dance(cast, "凛月/月舞", hits, {{dance->Value3() * cast.attack * share}});
}

static Routine YueWu(Cast& cast)
{
    return MoonDance(cast, cast.skill, 1);
}

static Routine GuYueZhan(Cast& cast)
{
    const Vec3 way = cast.AimPlace() - cast.Home();
    cast.Play("skill1");
    co_await cast.Cue(0);
    cast.Dash(cast.AimPlace() - way * (0.5f / std::max(way.Length(), 0.5f)), {.seconds = 1 / 15.f});
    for (const int strike : {1, 2, 3})
    {
        co_await cast.Cue(strike);
        if (strike == 1)
            cast.Afflict(StateIndex::月痕);
        AudioPlayer::PlaySE("剑1", 1, 1, 0.5f);
        cast.ShowOnTargets("凛月/月痕");
        cast.Deal({cast.Part(1)});
    }
    co_await cast.Cue(4);

    const GameSkillPtr bond = cast.Caster().GetSkill(凛月一), dance = cast.Caster().GetSkill(月舞);
    if (bond && dance)
        co_await MoonDance(cast, dance, bond->Value2());
    else
        co_await cast.Dash(cast.Home(), {.seconds = 7 / 30.f, .arc = 0.2f});
    co_await cast.Finish();
}

// 唐彬

// Thins into a line of smoke, or comes back out of it.
static Moment Smoke(Cast& cast, bool vanishes, float delay)
{
    const auto thin = [&cast, vanishes, whole = cast.Body().SkeletonTransfrom().scale](int turn)
    {
        const float gone = static_cast<float>(vanishes ? turn : 5 - turn) / 5;
        const stage::Vec2 thinned{whole.x * (1 - gone), whole.y * (1 + 1.5f * gone)};
        cast.Body().SkeletonTransfrom().scale = gone < 1 ? thinned : whole;
        cast.Body().SetOpacity(1 - gone);
    };
    return cast.Repeat(5, 0.04f, thin, delay);
}

static void StepBehind(Cast& cast)
{
    const Battlers targets = cast.Targets();
    const Direction looks = targets.empty() ? Direction::Left : targets.front()->direction;
    cast.Body().SetPosition(cast.AimPlace() + Vec3{looks == Direction::Left ? 0.4f : -0.4f, 0});
    cast.Body().MakeFacePosition(cast.AimPlace());
    cast.Body().SkeletonTransfrom().position = {0, 0.4f};
}

static Routine DuRenJi(Cast& cast)
{
    const Direction facing = cast.Caster().direction;
    const auto cut = [&cast](int)
    {
        const GameBattler& caster = cast.Caster();
        AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
        cast.Deal({cast.Part(1, Poison)});
        PoisonTargets(cast, cast.Value(2), caster.GetAtkSpd() * caster.GetAtk(), cast.Value(3));
    };
    cast.Play("skill1");
    cast.ShowOnSelf("唐彬/刀光", topPos);
    co_await cast.Cue(0);
    StepBehind(cast);
    co_await cast.Cue(1);
    co_await cast.Repeat(3, 0.26f, cut);
    co_await cast.Cue(2);
    cast.Fall(0.1f);
    co_await cast.Cue(3);
    cast.Body().ShowShadow(false);
    co_await Smoke(cast, true, 0);
    cast.Body().SetDirection(facing);
    cast.Body().SetPosition(cast.Home());
    co_await Smoke(cast, false, 0.2f);
}

static Routine QianFengLuanRen(Cast& cast)
{
    const int hits = HitCount(cast);
    const auto slash = [&cast](int turn)
    {
        const Vec3 offsets[] = {{-0.3f, 0.4f}, {0.2f, 0}, {-0.3f, -0.4f}, {0.3f, -0.2f}};
        AudioPlayer::PlaySE("打击2", 0.8f, 1, 0.1f);
        cast.Show("唐彬/紫色斩击", cast.AimPlace() + BattlerCenterOffset + offsets[turn - 1])
            .Sounding("打击2", 0.8f, 1, 0.1f);
    };
    const auto cut = [&cast](int)
    {
        cast.Deal({cast.Part(3, Poison)});
        PoisonTargets(cast, cast.Value(4), static_cast<float>(cast.Caster().GetAtk()), cast.Value(5));
    };
    cast.Play("skill2");
    cast.Show("唐彬/影子", cast.AimPlace() + topPos);
    co_await cast.Cue(0);
    cast.Body().ShowShadow(false);
    cast.Repeat(4, 0.2f, slash);
    cast.Repeat(hits, 0.9f / hits, cut, 0.1f);
    co_await cast.Finish();
}

// 封玲露

static void SoakingCut(const Cast& cast)
{
    cast.Deal({cast.Part(1), cast.Part(2, Water)});
    cast.Afflict(StateIndex::潮湿, Truncate(cast.Value(3)));
}

static Routine BiBoZhan(Cast& cast)
{
    cast.ShowOnSelf("封玲露/水斩击");
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("插地1");
    Bursts(cast, "封玲露/水喷涌1", topPos);
    SoakingCut(cast);
}

static Routine ZhuBoTaLang(Cast& cast)
{
    co_await cast.Play("skill2");
    AudioPlayer::PlaySE("喷发2", 1, 2, 0.5f);
    for (int step = 0; step < BattleField::GetTilemapAroundDistance(cast.from, cast.aim); step++)
        for (const int aside : {-1, 1})
            cast.Show("封玲露/水喷涌2", Cast::Place(cast.Along(step, aside)) + coverPos);
    cast.Shoot("封玲露/水冲击波", cast.AimPlace() + cast.Caster().templateData->centerOffset);
    co_await cast.Dash(cast.AimPlace(), {.speed = 10});
    cast.Land();
    SoakingCut(cast);
}

SkillFamily BladeArts()
{
    return {
        {迅灵斩, {XunLingZhan}},  {五灵剑阵, {YiXianLingJianZhan}},
        {剑气斩, {JianQiZhan}},   {万剑诀, {WanJianJue}},
        {孤月斩, {GuYueZhan}},    {月舞, {YueWu}},
        {毒刃击, {DuRenJi}},      {千锋乱刃, {QianFengLuanRen}},
        {碧波斩, {BiBoZhan}},     {逐波踏浪, {ZhuBoTaLang}},
        {魔气斩友方, {MoQiZhan}}, {神魔一剑友方, {ShenMoYiJian}},
    };
}
