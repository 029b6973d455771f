#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "skills/Families.h"
#include "skills/party/Arts.h"

#include <algorithm>

// Spears.

// 杨成

static Routine ShunYingShan(Cast& cast)
{
    co_await cast.Play("skill1");
    co_await cast.Dash(cast.AimPlace(), {.seconds = 0.1f});
    cast.Land();
    co_await Slashes(cast, "杨成/瞬影闪");
    cast.Deal({cast.Part(1), cast.Part(2, Thunder)});
    if (!cast.Targets().empty())
        AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    co_await cast.Finish();
    if (const GameSkillPtr plunge = cast.Caster().GetSkill(苍龙坠); plunge && cast.Caster().GetSkill(杨成三))
        plunge->currentCD = 0;
}

static Routine CangLongZhui(Cast& cast)
{
    cast.Play("skill2");
    co_await cast.Cue(0);
    cast.Body().ShowShadow(false);
    // Where he can't come down, he stays in the air until the dragon has struck.
    cast.Body().PauseAnimation(!cast.Land());
    AudioPlayer::PlaySE("雷击1", 0.8f, 1.5f, 0.5f);

    const Effect dragon = cast.Show("杨成/下坠特效", cast.AimPlace() + topPos);
    co_await dragon.Cue(0);
    cast.Deal({cast.Part(1), cast.Part(2, Thunder)});
    cast.AfflictByChance(StateIndex::麻痹, cast.Value(3));
    co_await dragon.Cue(1);
    cast.Body().PauseAnimation(false);
    co_await cast.Finish();
}

// 黎暮芸

// With her bond, a stroke that fells somebody who was unhurt is ready again at once.
static void FellAtOneStroke(const Cast& cast)
{
    Battlers unhurt = cast.Targets();
    std::erase_if(unhurt, [](const GameBattler* target) { return target->GetHp() < target->GetMaxHp(); });
    cast.Deal({cast.Part(1)});
    if (cast.Caster().GetSkill(黎暮芸一) && std::ranges::any_of(unhurt, &GameBattler::IsDead))
        cast.skill->currentCD = 0;
}

static Routine SaoQiangShi(Cast& cast)
{
    cast.ShowOnSelf("黎暮芸/刀光1");
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("插地1");
    Bursts(cast, "黎暮芸/扬起2", coverPos, cast.FacesLeft());
    FellAtOneStroke(cast);
}

static Routine YueKongShi(Cast& cast)
{
    cast.Play("skill2");
    cast.ShowOnSelf("黎暮芸/刀光2");
    co_await cast.Cue(0);
    cast.Rise(1.5f, 0.2f);
    co_await cast.Cue(1);
    co_await cast.Fall(0.15f);

    AudioPlayer::PlaySE("打击6", 1.5f, 1.5f, 0.5f);
    const Vec3 tip{cast.AimPlace().x > cast.Home().x ? 1.f : -1.f, AimsUp(cast) ? 0.4f : -0.2f};
    co_await cast.Show("黎暮芸/扬起", cast.Home() + tip + topPos).Mirrored(cast.FacesLeft()).Cue();
    FellAtOneStroke(cast);
}

// 唐风

static Routine HanFengZhouCi(Cast& cast)
{
    const int hits = HitCount(cast);
    const auto thrust = [&cast](int)
    {
        cast.Deal({cast.Part(3), cast.Part(4, Ice)});
    };
    cast.Play("skill1");
    cast.ShowOnSelf("唐风/连环刺", topPos).Turned(AimsUp(cast) ? 20 : -20);
    cast.Repeat(3, 0.15f, [](int) { AudioPlayer::PlaySE("打击12", 1, 1, 0.5f); }, 0.35f);
    co_await cast.Repeat(hits, 0.35f / hits, thrust, 0.4f);
}

// With his bonds, attack speed adds damage and counts of 寒枪, and the cold can freeze.
static void ColdImpact(const Cast& cast)
{
    const float speed = cast.Caster().GetAtkSpd();
    float weight = 1;
    if (const GameSkillPtr bond = cast.Caster().GetSkill(唐风三))
    {
        weight += std::max((speed - 1) / bond->Value1() * bond->Value2(), 0.f);
        cast.Afflict(StateIndex::寒枪, Truncate(std::max(speed / bond->Value3(), 1.f)));
    }
    cast.Deal({{weight * cast.Value(1) * cast.attack}, {weight * cast.Value(2) * cast.attack, Ice}});
    if (const GameSkillPtr bond = cast.Caster().GetSkill(唐风二))
        FreezeTargets(cast, bond->Value3(), bond->Value4());
}

static Routine LueKongHanQiang(Cast& cast)
{
    const float height = (cast.AimPlace().y - cast.Home().y) / 3 + 2;
    cast.Play("skill2");
    co_await cast.Cue(0);
    cast.Rise(height, 0.25f);
    co_await cast.Cue(1);
    cast.Show("唐风/冰下坠", cast.Home() + cast.Body().SkeletonTransfrom().position + coverPos)
        .Fly(cast.AimPlace(), {.seconds = 0.12f});
    cast.Fall(0.12f);
    co_await cast.Dash(cast.AimPlace(), {.seconds = 0.12f});
    co_await cast.Cue(2);
    AudioPlayer::PlaySE("插地1", 2);
    cast.When(cast.Show("唐风/冰炸裂3", cast.AimPlace() + topPos).Cue(), [&cast] { ColdImpact(cast); });
    co_await cast.Cue(3);
    co_await cast.Dash(cast.Home(), {.seconds = 0.25f});
    co_await cast.Finish();
}

SkillFamily SpearArts()
{
    return {
        {瞬影闪, {ShunYingShan}}, {苍龙坠, {CangLongZhui}},    {扫枪式, {SaoQiangShi}},
        {跃空式, {YueKongShi}},   {寒锋骤刺, {HanFengZhouCi}}, {掠空寒枪, {LueKongHanQiang}},
    };
}
