#include "config/names/StateIndex.h"
#include "skills/enemies/FoeArts.h"

// Lightning, poison, wind and water: what foes call down on a place or drive along a line.

// On the aimed cell

static Routine LuoLei(Cast& cast, const char* track, const char* bolt, Aftermath aftermath)
{
    co_await cast.Play(track);
    co_await cast.Show(bolt, cast.AimPlace() + topPos).Sounding("雷击1", 1, 1.5f, 0.6f).Cue();
    cast.Deal({cast.Part(1, Thunder)});
    Run(aftermath, cast);
}

static Routine HanBingZhenJi(Cast& cast)
{
    co_await cast.Play("skill2");
    co_await cast.Show("郊狼/寒冰震击", cast.AimPlace() + topPos).Cue();
    AudioPlayer::PlaySE("冰1");
    cast.Deal({cast.Part(1, Ice)});
    cast.AfflictByChance(StateIndex::冰冻, cast.Value(2));
}

static Routine Conjure(Cast& cast, Spell spell, Sound sound, Harm harm)
{
    spell.phase = harm.Phases(cast, std::move(sound), 1);
    return ShiFa(cast, harm.Parts(cast), std::move(spell));
}

// Only the last of the three bursts hurts.
static Routine DuMie(Cast& cast)
{
    const auto burst = [&cast](float x, float y)
    {
        return cast.Show("毒/毒爆炸8", cast.AimPlace() + coverPos + Vec3{x, y}).Sounding("喷发2", 1, 1, 0.5f);
    };
    co_await cast.Play("skill2");
    burst(0, -0.2f);
    co_await cast.Wait(0.1f);
    burst(-0.4f, 0.2f);
    co_await cast.Wait(0.1f);
    co_await burst(0.4f, 0.3f).Cue();
    cast.Deal({{cast.Value(1) * static_cast<float>(cast.Caster().GetAtk()), Poison}}, withAttackEffects);
}

static Routine StealSoul(Cast& cast)
{
    const auto feed = [&cast](int phase)
    {
        if (phase != 1)
            return;
        GameBattler& caster = cast.Caster();
        AudioPlayer::PlaySE("治疗1");
        cast.ShowOn("炎舞/恢复", caster);
        MakeHpRecover(caster, caster, cast.Value(3) * static_cast<float>(caster.GetMaxHp()));
    };
    const Battlers targets = cast.Targets();
    const auto life = static_cast<float>(targets.empty() ? 0 : targets.front()->GetMaxHp());
    return ShiFa(cast, {{cast.Value(1) * cast.attack + cast.Value(2) * life, Magic}},
                 {.effect = "炎舞/夺魂", .track = "skill2", .phase = feed});
}

// Along the line

static Vec3 LineStart(const Cast& cast)
{
    return Cast::Place(cast.Along(cast.skill->skillData->castingScope.minDistance));
}

static Vec3 LineEnd(const Cast& cast)
{
    return Cast::Place(cast.Along(cast.Reach()));
}

// Three tornadoes fan out. All targets are hit when the middle one arrives.
static Routine HuoLongJuan(Cast& cast)
{
    const auto release = [&cast](int aside)
    {
        const Vec3 side = Cast::Place(cast.Along(0, aside)) - cast.Home();
        return cast.Show("蝎子/火龙卷", LineStart(cast) + side * 0.5f + topPos)
            .Fly(LineEnd(cast) + side + topPos, {.speed = 3, .turned = false});
    };
    cast.Play("skill2");
    co_await cast.Cue(0);
    AudioPlayer::PlaySE("风1");
    co_await cast.Cue(1);
    release(-1);
    release(1);
    co_await release(0);
    cast.Deal({cast.Part(1, Fire)});
    LeavesCounts(StateIndex::灼烧, 2)(cast);
}

static Routine XiaBingMengPai(Cast& cast)
{
    cast.Play("skill2");
    cast.ShowOnSelf("虾兵/刀光2", topPos);
    co_await cast.Wait(0.8f);
    AudioPlayer::PlaySE("水3", 2);
    const Effect wave = cast.Show("虾兵/水浪", cast.Home() + coverPos).Mirrored(cast.FacesLeft());
    co_await wave.Fly(LineEnd(cast) + coverPos, {.speed = 8, .turned = false, .lingers = true});
    cast.Deal({cast.Part(1, Water)});
    co_await wave.End();
}

static Routine GroundWave(Cast& cast, Rows rows, Harm harm)
{
    co_await cast.Play("skill1");
    SendWave(cast, rows, harm);
}

SkillFamily FoeSpells()
{
    const Aftermath numbs = LeavesByChance(StateIndex::麻痹, 2);
    const SkillHooks springs = As(GroundWave, Rows{"虾兵/喷水", "喷发1"}, Harm{{Water}});
    const SkillHooks spikes = As(GroundWave, Rows{"龟/土锥2", "插地2"}, Harm{});
    return {
        {教徒_落雷, As(LuoLei, "skill1", "落雷/落雷-金", numbs)},
        {教徒_落雷2, As(LuoLei, "skill1", "落雷/落雷2", numbs)},
        {骷髅兵_召雷, As(LuoLei, "skill2", "落雷/落雷4", Aftermath{})},
        {天雷咒_法僧, As(HeavensThunder, "skill1")},
        {寒冰震击, {HanBingZhenJi}},
        {羽魔落雷, As(Conjure, Spell{"落雷/紫电", "skill3"}, Sound{"雷击1"}, Harm{{Thunder}, numbs})},
        {蜘蛛精_毒爆, As(Conjure, Spell{"毒/毒坠落", "skill2"}, Sound{"打击8", 1, 1.3f}, Harm{{Poison}})},
        {蜘蛛长老_毒爆, As(Conjure, Spell{"毒/毒爆炸9", "skill2"}, Sound{"喷发2", 1, 1.5f}, Harm{{Poison}})},
        {蜘蛛女王_毒灭, {DuMie}},
        {夺魂, {StealSoul}},

        {教徒_狂风, As(Whirlwind, "skill1", "风/龙卷风2")},
        {羽魔狂风, As(Whirlwind, "skill3", "风/龙卷风2")},
        {赤焰风暴, {HuoLongJuan}},
        {虾兵统领_猛击, {XiaBingMengPai}},
        {魔气斩, As(SwordWave, "NPC特效/剑气")},
        {撼地泉涌1, springs},
        {撼地泉涌2, springs},
        {撼地泉涌3, springs},
        {土锥一, spikes},
        {土锥二, spikes},
        {摄魄一, {YanWuShePo}},
        {摄魄二, {YanWuShePo}},
    };
}
