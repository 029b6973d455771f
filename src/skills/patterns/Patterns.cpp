#include "skills/patterns/Patterns.h"

#include "Random.h"
#include "battle/BattlerAnimator.h"
#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameEnemy.h"

using stage::Handle;
using stage::Random;
using stage::Routine;
using stage::Vec3;

// Strike, shot and spell

Routine SingleAttackSkill(Cast& cast, Damages damageList, Strike strike)
{
    const bool shows = !strike.effect.empty();
    if (shows && !strike.effectDelay)
        cast.ShowOnSelf(strike.effect, strike.effectPos);
    co_await cast.Play(strike.track);
    if (shows && strike.effectDelay)
        co_await cast.ShowOnSelf(strike.effect, strike.effectPos).Cue();
    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    cast.ShowOnTargets(strike.hitEffect);
    cast.Deal(damageList);
}

static Routine Burst(Cast& cast, Effect effect, Damages damageList, Action<int> phase)
{
    Run(phase, 0);
    co_await effect.Cue();
    Run(phase, 1);
    cast.Deal(damageList, withAttackEffects);
    Run(phase, 2);
}

static Vec3 AimPoint(const Cast& cast, bool onBattler)
{
    GameBattler* aimed = onBattler ? cast.Aimed() : nullptr;
    return aimed ? Cast::Centre(*aimed) : cast.AimPlace() + coverPos;
}

static Routine Arrow(Cast& cast, Damages damageList, Shot shot)
{
    const Vec3 point = AimPoint(cast, true);
    co_await cast.Shoot(shot.arrow, point, {.speed = shot.arrowSpeed});
    co_await Burst(cast, cast.Show(shot.effect, point), damageList, shot.phase);
}

Routine SheJian(Cast& cast, Damages damageList, Shot shot)
{
    return Swings(
        cast, shot.track, shot.attackCount, [=, &cast] { cast.Meanwhile(Arrow(cast, damageList, shot)); },
        shot.speed);
}

Routine ShiFa(Cast& cast, Damages damageList, Spell spell)
{
    co_await cast.Play(spell.track);
    const Effect effect = cast.Show(spell.effect, AimPoint(cast, spell.effectOnBattler));
    co_await Burst(cast, effect.Scaled(spell.effectSize).Mirrored(cast.FacesLeft()), damageList, spell.phase);
}

// Many hits

Routine Swings(Cast& cast, std::string track, int count, Action<> strike, float speed)
{
    for (int swing = 1;; swing++)
    {
        co_await cast.Play(track, speed);
        strike();
        if (swing >= count)
            co_return;
        co_await cast.Finish();
    }
}

static Routine Arrows(Cast& cast, std::string arrow, Action<GameBattler&> hit)
{
    std::vector<Moment> arrivals;
    for (GameBattler* target : cast.Targets())
        arrivals.push_back(cast.When(cast.Shoot(arrow, Cast::Centre(*target)),
                                     [hit, struck = Handle(target)]
                                     {
                                         if (struck)
                                             hit(*struck);
                                     }));
    for (const Moment& arrival : arrivals)
        co_await arrival;
}

Moment Volley(Cast& cast, std::string arrow, Action<GameBattler&> hit)
{
    return cast.Meanwhile(Arrows(cast, std::move(arrow), std::move(hit)));
}

std::string ArrowOf(const GameBattler& archer)
{
    // The ancient demons are numbered by their element.
    const auto* enemy = dynamic_cast<const GameEnemy*>(&archer);
    const int number = enemy ? static_cast<int>(enemy->index) : 0;
    if (number < 3900 || number > 4018)
        return "箭矢/箭矢1";
    return number < 4000 ? "古魔/火箭" : "古魔/冰箭";
}

Moment Hail(Cast& cast, int count, Action<> loose, Action<> hit)
{
    cast.Repeat(30, 0.01f, [loose](int) { loose(); });
    return cast.Repeat(count, 0.3f / static_cast<float>(std::max(count - 1, 1)), [hit](int) { hit(); }, 0.3f);
}

Moment ArrowRain(Cast& cast, int count, Damages parts, BatchRules rules)
{
    const auto lob = [&cast]
    {
        const Vec3 bow{Random::Float(-0.05f, 0.05f), Random::Float(0, 0.2f)};
        const Vec3 spread{Random::Float(-1, 1), 0.5f * Random::Float(-1, 1), -1};
        cast.Show("箭矢/箭矢11", Cast::Centre(cast.Caster()) + bow)
            .Scaled(0.5f)
            .Fly(cast.AimPlace() + spread, {.seconds = 0.3f, .arc = 1.5f});
    };
    cast.Repeat(15, 0.02f, [](int) { AudioPlayer::PlaySE("弓6", 0.5f, 1, 0.5f); }, 0.3f);
    return Hail(cast, count, lob, [=, &cast] { cast.Deal(parts, rules); });
}

Routine Dance(Cast& cast, std::string flash, int count, Damages parts)
{
    const auto show = [=, &cast](int turn)
    {
        const Vec3 offsets[] = {{-0.1f, 0.2f}, {0.1f, 0}, {-0.1f, -0.2f}};
        cast.Show(flash, cast.TargetCentre() + offsets[turn - 1]).Sounding("打击2", 0.8f, 1, 0.1f);
        AudioPlayer::PlaySE("打击2", 0.8f, 1, 0.1f);
    };
    cast.HoldPose(true);
    cast.Repeat(3, 0.1f, show);
    const float interval = 0.5f / static_cast<float>(std::max(count, 1));
    co_await cast.Repeat(count, interval, [=, &cast](int) { cast.Deal(parts); }, 0.1f);
    cast.HoldPose(false);
    co_await cast.Finish();
}

Moment Slashes(Cast& cast, const std::string& effect)
{
    std::vector<Effect> slashes;
    for (GameBattler* target : cast.Targets())
        slashes.push_back(cast.ShowOn(effect, *target).Mirrored(cast.FacesLeft()));
    return slashes.empty() ? cast.Wait(0) : slashes.front().Cue();
}

// The ground

void Bursts(Cast& cast, const std::string& effect, Vec3 offset, bool mirrored)
{
    for (const GridPos cell : cast.Covered())
        cast.Show(effect, Cast::Place(cell) + offset).Mirrored(mirrored);
}

static Routine Row(Cast& cast, int row, Rows rows, Action<const Battlers&> hit)
{
    const int halfWidth = std::max(cast.skill->skillData->targetScope.value3, 0);
    AudioPlayer::PlaySE(rows.sound, rows.volume, rows.speed, rows.accelerateEffect);
    std::vector<Effect> effects;
    for (int aside = -halfWidth; aside <= halfWidth; aside++)
        effects.push_back(
            cast.Show(rows.effect, Cast::Place(cast.Along(row, aside)) + coverPos).Mirrored(rows.mirrored));
    co_await effects.back().Cue();

    Battlers foes;
    for (int aside = -halfWidth; aside <= halfWidth; aside++)
        for (GameBattler* foe : cast.FoesOn(cast.Along(row, aside)))
            foes.push_back(foe);
    if (!foes.empty())
        hit(foes);
}

Moment Wave(Cast& cast, Rows rows, Action<const Battlers&> hit)
{
    const int count = cast.Step() == GridPos{} ? 0 : cast.Reach();
    return cast.Repeat(count, 0.1f,
                       [=, &cast](int row) { cast.Meanwhile(Row(cast, row * rows.stride, rows, hit)); });
}

// What the party and its foes both know

Routine SwordWave(Cast& cast, std::string blade)
{
    co_await cast.Play("skill3");
    AudioPlayer::PlaySE("打击2");
    co_await cast.Show(blade, Cast::Place(cast.Along(1)))
        .Mirrored(cast.FacesLeft())
        .Fly(Cast::Place(cast.Along(cast.Reach())), {.speed = 8, .turned = false, .lingers = true});
    cast.Deal({cast.Part(1)});
}

Routine Whirlwind(Cast& cast, std::string track, std::string wind)
{
    const Vec3 start = Cast::Place(cast.Along(cast.skill->skillData->castingScope.minDistance)) + topPos;
    const Vec3 end = Cast::Place(cast.Along(cast.Reach())) + topPos;
    co_await cast.Play(track);
    AudioPlayer::PlaySE("风1", 2, 1.2f, 0.6f);
    co_await cast.Show(wind, start).Fly(end, {.seconds = 0.3f, .turned = false, .lingers = true});
    cast.Deal({cast.Part(1, DamageType::Wind)});
}

Routine HeavensThunder(Cast& cast, std::string track)
{
    co_await cast.Play(track);
    const Effect bolt = cast.Show("戒空/天雷咒", cast.AimPlace() + topPos);
    co_await bolt.Cue(0);
    AudioPlayer::PlaySE("雷击1", 1, 1.5f, 0.6f);
    co_await bolt.Cue(1);
    cast.Deal({cast.Part(1, DamageType::Thunder)});
    for (GameBattler* target : cast.Targets())
        if (target->IsAlive() && Random::Float() < cast.Value(2))
            target->AddState(StateIndex::麻痹);
}

Routine ShenMoYiJian(Cast& cast)
{
    cast.Play("skill1");
    co_await cast.Cue(0);
    co_await cast.Dash(cast.AimPlace(), {.seconds = 0.1f});

    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    const Vec3 way = cast.AimPlace() - cast.Home();
    const int halfWidth = cast.skill->skillData->targetScope.value3;
    for (int aside = -halfWidth; aside <= halfWidth; aside++)
        cast.Show("NPC特效/一闪斩击",
                  Cast::Place(cast.Along(0, aside)) + way * 0.5f + BattlerCenterOffset + topPos)
            .Scaled(way.Length() / 4.5f)
            .Turned(CommonTools::AngleOf(way));
    cast.Land();
    cast.Deal({cast.Part(1)});
}

Routine YanWuShePo(Cast& cast)
{
    cast.ShowOnSelf("炎舞/起舞");
    co_await cast.Play("skill1");
    Wave(cast, {"炎舞/粉色喷涌", "爆炸5", cast.FacesLeft()},
         [&cast](const Battlers& foes) { cast.DealTo(foes, {cast.Part(1, DamageType::Magic)}); });
}

Routine Roar(Cast& cast)
{
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("打击9");
    co_await cast.Show("戒空/狮吼功", cast.Home() + coverPos).Cue();

    Battlers foes = cast.Targets();
    std::erase_if(foes,
                  [&](const GameBattler* target) { return target->IsActor() == cast.Caster().IsActor(); });
    const auto life = static_cast<float>(cast.Caster().GetMaxHp());
    cast.DealTo(foes, {{cast.Value(1) * cast.attack + cast.Value(2) * life}});
    for (GameBattler* foe : foes)
        if (foe->IsAlive())
            foe->AddState(StateIndex::嘲讽, 1, &cast.Caster());
}

void RoarShield(const Cast& cast, GameBattler& shielded, float share)
{
    const int points = Truncate(share * static_cast<float>(cast.Caster().GetMaxHp()));
    shielded.AddState(StateIndex::狮吼功护盾, points - shielded.GetStateCount(StateIndex::狮吼功护盾));
}
