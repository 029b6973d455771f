#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "skills/Families.h"
#include "skills/party/Arts.h"

#include <algorithm>

// Axes.

// 牛半山

static void BurningBlow(const Cast& cast)
{
    cast.Deal({cast.Part(1), cast.Part(2, Fire)});
    cast.Afflict(StateIndex::灼烧);
}

static Routine LieFuZhan(Cast& cast)
{
    cast.Play("skill1");
    cast.When(cast.Cue(1), [&cast] { cast.ShowOnSelf("牛半山/刀光"); });
    co_await cast.Cue(0);
    co_await cast.Hop(1, 0.4f);
    AudioPlayer::PlaySE("爆炸1", 1, 1.2f, 0.5f);
    cast.ShowOnTargets("攻击特效-火/攻击特效-火");
    BurningBlow(cast);
}

static Routine TianBengDiLie(Cast& cast)
{
    cast.Play("skill2");
    co_await cast.Cue(0);
    cast.Dash(cast.AimPlace(), {.seconds = 0.4f});
    co_await cast.Hop(2, 0.4f);

    const Effect crack = cast.Show("牛半山/地裂", cast.AimPlace());
    co_await crack.Cue(0);
    AudioPlayer::PlaySE("爆炸3", 1, 1.2f, 0.5f);
    for (const GridPos cell : cast.Covered())
        if (cell != cast.aim)
            cast.Show("牛半山/爆炸", Cast::Place(cell));
    if (const GameSkillPtr bond = cast.Caster().GetSkill(牛半山三))
        cast.Caster().AddState(StateIndex::牛半山护盾, Round(OfLife(cast, bond->Value1())));
    co_await crack.Cue(1);
    cast.Land();
    BurningBlow(cast);
    co_await cast.Finish();
}

// 唐果

static Routine XueFuZhan(Cast& cast)
{
    co_await cast.Play("skill1");
    const float blow = cast.Value(1) * cast.attack + OfLife(cast, cast.Value(2));
    co_await cast.ShowOnSelf("唐果/血斧斩").Cue();
    AudioPlayer::PlaySE("斧1", 1, 1, 0.5f);
    cast.ShowOnTargets("唐果/血斧击中");
    cast.Deal({{blow}});
}

static Routine LunHuiZhan(Cast& cast)
{
    cast.Play("skill2");
    co_await cast.Cue(0);
    cast.Hop(1.5f, 0.56f);
    co_await cast.Cue(1);
    co_await cast.ShowOnSelf("唐果/碎地").Cue();
    AudioPlayer::PlaySE("爆炸4", 1, 1, 0.5f);
    cast.Show("唐果/爆炸", cast.AimPlace() + (cast.AimPlace() - cast.Home()) * 0.5f + topPos);

    const GameBattler& caster = cast.Caster();
    const float blow = cast.Value(1) * cast.attack + cast.Value(2) * (caster.GetMaxHp() - caster.GetHp());
    Battlers centre, around;
    for (GameBattler* target : cast.Targets())
        (target->currentPos == cast.aim || caster.GetSkill(唐果一) ? centre : around).push_back(target);
    cast.DealTo(centre, {{blow}});
    cast.DealTo(around, {{blow * cast.Value(3)}});
    co_await cast.Finish();
}

// 岩刚

// At full life, he pays a part of it for a stronger shield.
static void BraceUp(GameBattler& caster, const GameSkill& resolve)
{
    const int life = caster.GetHp(), full = caster.GetMaxHp();
    const int paid = life == full ? Round(resolve.Value3() * life) : 0;
    if (paid > 0)
        caster.ReduceHp(paid);
    const int shield = Round(resolve.Value1() * full + resolve.Value4() * paid);
    const int missing = shield - caster.GetStateCount(StateIndex::勇往无前护盾);
    caster.AddState(StateIndex::勇往无前护盾, std::max(paid, missing));
}

static Routine YongWangWuQian(Cast& cast)
{
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("打击9", 0.7f, 1, 0.5f);
    co_await cast.ShowOnSelf("岩刚/盾生成", cast.Caster().templateData->centerOffset + coverPos).End();
    BraceUp(cast.Caster(), *cast.skill);
}

static void BatheInBlood(GameBattler& caster)
{
    std::vector<AttributeEntry> haste;
    if (const GameSkillPtr bond = caster.GetSkill(岩刚二))
        haste.push_back({AttributeType::AtkSpd, bond->Value1()});
    caster.AddState(StateIndex::浴血, haste);
}

static Routine TaFengYuXue(Cast& cast)
{
    co_await cast.Play("skill2");
    BatheInBlood(cast.Caster());
    const int slashes = HitCount(cast);
    if (const GameSkillPtr resolve = cast.Caster().GetSkill(勇往无前);
        resolve && cast.Caster().GetSkill(岩刚三))
        BraceUp(cast.Caster(), *resolve);
    for (int slash = 0; slash < slashes; slash++)
    {
        co_await cast.Finish();
        cast.ShowOnSelf("岩刚/血刀光2").Turned(AimsUp(cast) ? 20 : -20);
        co_await cast.Play("skill3");
        AudioPlayer::PlaySE("斧1", 1, 1, 0.5f);
        cast.Deal({cast.Part(3)}, withAttackEffects);
    }
}

SkillFamily AxeArts()
{
    return {
        {烈斧斩, {LieFuZhan}},        {烈斧斩_敌人, {LieFuZhan}},
        {天崩地裂, {TianBengDiLie}},  {天崩地裂_敌人, {TianBengDiLie}},
        {血斧斩, {XueFuZhan}},        {轮回斩, {LunHuiZhan}},
        {勇往无前, {YongWangWuQian}}, {勇往无前_敌人, {YongWangWuQian}},
        {踏锋浴血, {TaFengYuXue}},    {踏锋浴血_敌人, {TaFengYuXue}},
    };
}
