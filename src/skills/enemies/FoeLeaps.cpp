#include "config/names/StateIndex.h"
#include "skills/enemies/FoeArts.h"

#include <algorithm>

// Leaps, charges and the blows that break the ground.

// Cells between the caster and the aim, the aimed one included.
static int AimDistance(const Cast& cast)
{
    const GridPos way = cast.aim - cast.from;
    return std::max(std::abs(way.x), std::abs(way.y));
}

// Up, and down on the same cell

static Routine Pounce(Cast& cast)
{
    cast.Play("skill1");
    cast.When(cast.Cue(1), [] { AudioPlayer::PlaySE("挥2"); });
    co_await cast.Cue(0);
    co_await cast.Hop(2, 0.4f);
}

static Routine TiaoPi1(Cast& cast)
{
    co_await Pounce(cast);
    Slash(cast, 1);
}

static Routine TiaoPiHuo(Cast& cast)
{
    co_await Pounce(cast);
    AudioPlayer::PlaySE("爆炸1", 1, 1.2f, 0.5f);
    cast.Show("强盗/跳劈爆炸", cast.AimPlace() + topPos);
    cast.Deal({cast.Part(1), cast.Part(2, Fire)});
    LeavesCounts(StateIndex::灼烧, 3)(cast);
}

static Routine TiaoPi2(Cast& cast)
{
    cast.Play("attack");
    cast.ShowOnSelf("门派弟子/刀光", topPos);
    co_await cast.Hop(1.5f, 0.3f);
    Slash(cast, 1);
}

static Routine LieHuoBengShan(Cast& cast)
{
    cast.Play("skill2");
    cast.ShowOnSelf("申屠狂/刀光2");
    co_await cast.Cue(0);
    co_await cast.Hop(2, 0.55f);
    AudioPlayer::PlaySE("插地2");
    Bursts(cast, "申屠狂/火爆炸", topPos);
    cast.Deal({cast.Part(1), cast.Part(2, Fire)});
}

// "skill2", up to its impact.
static Routine Plunge(Cast& cast, float height, float rise, float fall)
{
    cast.Play("skill2");
    co_await cast.Cue(0);
    co_await cast.Rise(height, rise);
    co_await cast.Cue(1);
    co_await cast.Fall(fall);
    co_await cast.Cue(2);
}

static Routine NPCTiaoPi(Cast& cast, const char* trail)
{
    cast.ShowOnSelf(trail, topPos);
    co_await Plunge(cast, 1.8f, 0.2f, 0.13f);
    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
}

// The place at this distance from `from`, on the way to `to`.
static Vec3 Towards(Vec3 from, Vec3 to, float distance)
{
    const Vec3 way = to - from;
    return from == to ? from : from + way * (distance / way.Length());
}

static Routine JiuShaYinMoZhan(Cast& cast)
{
    co_await NPCTiaoPi(cast, "NPC特效/跳劈-岳千山");
    co_await cast.Show("NPC特效/岳千山爆炸", Towards(cast.Home(), cast.AimPlace(), 1) + topPos).Cue();
    cast.Deal({cast.Part(1)});
}

// Its rows lie as far apart as the aim is from the caster.
static Routine ShiHunYanMie(Cast& cast)
{
    co_await NPCTiaoPi(cast, "NPC特效/跳劈-陆鼎天");
    SendWave(cast, {.effect = "NPC特效/陆鼎天爆炸", .sound = "爆炸5", .stride = AimDistance(cast)},
             {{Physics, Real}});
}

// The ancient demons' axes

struct DemonAxe
{
    const char *trail, *burst;
    DamageType element;
};

static Routine GuMoZhongPi(Cast& cast, DemonAxe axe)
{
    cast.ShowOnSelf(axe.trail);
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("插地2");
    Bursts(cast, axe.burst);
    cast.Deal({cast.Part(1), cast.Part(2, axe.element)});
}

static Routine DuoTianSuiDi(Cast& cast, DemonAxe axe)
{
    cast.ShowOnSelf(axe.trail);
    co_await Plunge(cast, 2, 0.17f, 0.1f);
    AudioPlayer::PlaySE("插地2");
    SendWave(cast,
             {.effect = axe.burst, .sound = "爆炸1", .volume = 0.8f, .speed = 2, .accelerateEffect = 0.5f},
             {{Physics, axe.element}});
}

// Over the ground

// Who finds the aimed cell taken goes back.
static Routine LandOrReturn(Cast& cast)
{
    if (!cast.Land())
        co_await cast.Dash(cast.Home(), {.seconds = 0.2f});
}

static Routine HengChongZhiZhuang(Cast& cast, const char* wake, Sound sound, DamageType element)
{
    const auto sweep = [=, &cast](int step)
    {
        const GridPos cell = cast.Along(step);
        if (step == 1)
            sound.Play();
        cast.When(cast.Show(wake, Cast::Place(cell) + coverPos).Cue(),
                  [=, &cast]
                  {
                      if (const Battlers foes = cast.FoesOn(cell); !foes.empty())
                          cast.DealTo(foes, {cast.Part(1), cast.Part(2, element)});
                  });
    };
    cast.Play("skill1");
    co_await cast.Cue(0);
    AudioPlayer::PlaySE("风1", 2, 1.2f, 0.6f);
    cast.Repeat(AimDistance(cast) - 1, 0.05f, sweep, 0.05f);
    co_await cast.Dash(cast.AimPlace(), {.speed = 12});
    co_await LandOrReturn(cast);
    co_await cast.Finish();
}

static Routine SlashAll(Cast& cast)
{
    if (cast.Targets().empty())
        co_return;
    co_await Slashes(cast, "杀手/斩击");
    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    cast.Deal({cast.Part(1)});
}

// Through the whole line, and back.
static Routine ShunSha(Cast& cast)
{
    const Vec3 beyond = Towards(Cast::Place(cast.Along(cast.Reach())), cast.Home(), -0.5f);
    cast.Play("skill1");
    co_await cast.Cue(0);
    co_await cast.Dash(beyond, {.seconds = 0.15f});
    cast.Meanwhile(SlashAll(cast));
    co_await cast.Cue(2);
    co_await cast.Dash(cast.Home(), {.seconds = 0.08f});
    co_await cast.Finish();
}

static Routine ShunShenCi(Cast& cast)
{
    cast.Play("skill1");
    co_await cast.Cue(0);
    co_await cast.Dash(cast.AimPlace(), {.speed = 12});
    cast.Meanwhile(SlashAll(cast));
    co_await LandOrReturn(cast);
}

static Routine LueKongCi(Cast& cast, const char* burst, DamageType element)
{
    cast.Play("skill2");
    co_await cast.Cue(0);
    co_await cast.Rise(1.5f, 0.2f);
    co_await cast.Cue(1);
    AudioPlayer::PlaySE("破风", 2);
    cast.Fall(0.2f);
    co_await cast.Dash(cast.AimPlace(), {.seconds = 0.2f});

    AudioPlayer::PlaySE("插地2", 2, 1, 0.5f);
    cast.When(cast.Show(burst, cast.AimPlace() + topPos).Cue(),
              [element, &cast] { cast.Deal({cast.Part(1, element)}); });
    co_await cast.Cue(3);
    co_await LandOrReturn(cast);
}

SkillFamily FoeLeaps()
{
    const DemonAxe fire{"古魔/火劈", "古魔/火爆炸2", Fire}, ice{"古魔/冰劈", "古魔/冰爆炸", Ice};
    return {
        {跳劈, {TiaoPi1}},
        {跳劈火, {TiaoPiHuo}},
        {邪派弟子_跳劈, {TiaoPi2}},
        {邪派长老_跳劈, {TiaoPi2}},
        {杀手_跳劈, {TiaoPi2}},
        {烈火崩山, {LieHuoBengShan}},
        {跳劈_岳千山, {JiuShaYinMoZhan}},
        {跳劈_陆鼎天, {ShiHunYanMie}},

        {火劈, As(GuMoZhongPi, fire)},
        {冰劈, As(GuMoZhongPi, ice)},
        {火跳劈, As(DuoTianSuiDi, fire)},
        {冰跳劈, As(DuoTianSuiDi, ice)},

        {横冲风, As(HengChongZhiZhuang, "风/龙卷风3", Sound{"风3", 1, 1.5f}, Wind)},
        {横冲雷, As(HengChongZhiZhuang, "落雷/落雷-变色", Sound{"雷击2"}, Thunder)},
        {杀手_瞬杀1, {ShunSha}},
        {杀手_瞬杀2, {ShunSha}},
        {瞬身刺_岳野, {ShunShenCi}},
        {神魔一剑, {ShenMoYiJian}},
        {掠空刺风, As(LueKongCi, "夏菡柳/风炸裂", Wind)},
        {掠空刺雷, As(LueKongCi, "落雷/雷爆炸", Thunder)},
    };
}
