#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "skills/Families.h"
#include "skills/party/Arts.h"

// Bows and crossbows.

// 洛羽

static Routine JianYu(Cast& cast)
{
    const int hits = HitCount(cast);
    cast.ShowOnSelf("洛羽/射击特效", coverPos + Vec3{-0.1f, 0});
    co_await cast.Play("skill1");
    ArrowRain(cast, hits, {cast.Part(3)});
}

static Routine ZhuiFengZhuYue(Cast& cast)
{
    const int hits = HitCount(cast);
    const auto loose = [&cast]
    {
        const Vec3 aside{0, stage::Random::Float(-0.2f, 0.2f)};
        const Vec3 bow = Cast::Centre(cast.Caster()) + cast.Body().SkeletonTransfrom().position;
        cast.Show("箭矢/箭矢6", bow + aside)
            .Scaled(0.5f)
            .Fly(cast.AimPlace() + BattlerCenterOffset + aside, {.seconds = 0.3f});
    };
    const auto hit = [&cast]
    {
        AudioPlayer::PlaySE("弓1", 1, 1, 0.5f);
        cast.Deal({cast.Part(3)});
    };
    cast.Play("skill2");
    cast.ShowOnSelf("洛羽/翅膀特效");
    co_await cast.Cue(0);
    cast.Rise(2, 0.3f);
    co_await cast.Cue(1);
    AudioPlayer::PlaySE("弓4");
    Hail(cast, hits, loose, hit);
    co_await cast.Cue(2);
    co_await cast.Fall(0.3f);
}

// 啸天

// The poison of the fallen bursts over the foes around them.
static void SpreadPoison(const Cast& cast, const GameBattler& fallen, float damage, bool mastered)
{
    Battlers near = BattleField::GetAliveEmeny(cast.Caster());
    std::erase_if(
        near, [&](const GameBattler* foe)
        { return foe == &fallen || BattleField::GetBattlerAroundDistanceInTilemap(*foe, fallen) > 1; });
    if (const int poison = fallen.GetStateCount(StateIndex::中毒); mastered && poison > 0)
        for (GameBattler* foe : near)
            foe->AddState(StateIndex::中毒, poison);
    cast.DealTo(near, {{damage, Poison}}, {.canCri = mastered});
}

static Routine DuBaoJian(Cast& cast)
{
    const bool mastered = cast.Caster().GetSkill(啸天二) != nullptr;
    cast.ShowOnSelf("啸天/技能1");
    co_await cast.Play("skill1");
    co_await cast.Shoot("箭矢/毒箭", cast.TargetCentre(), {.seconds = 0.2f});
    AudioPlayer::PlaySE("弓命中1", 1, 1, 0.5f);
    cast.Show("毒/毒爆炸1", cast.TargetCentre());
    if (cast.Targets().empty())
        co_return;

    const stage::Handle<GameBattler> target = cast.Targets().front();
    const float damage =
        cast.Value(1) * cast.attack + cast.Value(2) * target->GetStateCount(StateIndex::中毒);
    cast.Deal({{damage, Poison}}, {.canCri = mastered});
    if (target->IsAlive())
        co_return target->removeState(StateIndex::中毒);
    const Vec3 feet = Cast::Place(target->currentPos) + cast.Caster().templateData->bottomOffset;
    co_await cast.Show("毒/毒爆炸5", feet).Sounding("爆炸4").Cue();
    if (target)
        SpreadPoison(cast, *target, damage * cast.Value(3), mastered);
}

static Routine KuangDuJianYu(Cast& cast)
{
    const int hits = HitCount(cast);
    const auto hit = [&cast](int)
    {
        AudioPlayer::PlaySE("弓4", 1.5f);
        cast.Deal({cast.Part(3, Poison)});
        PoisonTargets(cast, cast.Value(4), cast.attack, cast.Value(5));
    };
    cast.ShowOnSelf("啸天/技能2");
    co_await cast.Play("skill2");
    co_await cast.Show("毒/毒箭雨", cast.AimPlace() + topPos).Cue();
    cast.Repeat(hits, 0.05f, hit);
}

// 夏菡柳

// The wind that gathers before her bow, pointing where the arrow will go.
static Effect Muzzle(const Cast& cast, Vec3 way)
{
    return cast.ShowOnSelf("夏菡柳/箭射出", cast.Caster().templateData->centerOffset)
        .Turned(CommonTools::AngleOf({cast.FacesLeft() ? -way.x : way.x, way.y}));
}

static Routine FengXiJian(Cast& cast)
{
    const Vec3 chest = cast.Caster().templateData->centerOffset;
    const Vec3 start = Cast::Place(cast.Along(cast.skill->skillData->castingScope.minDistance)) + chest;
    const Vec3 end = Cast::Place(cast.Along(cast.Reach())) + chest;
    cast.Play("skill1");
    cast.ShowOnSelf("夏菡柳/蓄风");
    co_await cast.Cue(0);
    AudioPlayer::PlaySE("弓5", 1, 1, 0.5f);
    co_await Muzzle(cast, end - start).Cue();
    co_await cast.Show("箭矢/箭矢2", start).Fly(end);
    cast.Deal({cast.Part(1, Wind)});
}

static Routine StormArrow(Cast& cast)
{
    const Vec3 place = cast.AimPlace() + topPos;
    const auto beside = [=, &cast]
    {
        for (const float aside : {1.f, -1.f})
            cast.Show("夏菡柳/风炸裂3", place + Vec3{aside, 0});
    };
    co_await cast.Shoot("箭矢/箭矢8", cast.AimPlace(), {.speed = 12});
    AudioPlayer::PlaySE("弓命中1", 2, 1.5f, 0.3f);
    cast.When(cast.Wait(0.1f), beside);
    co_await cast.Show("夏菡柳/风炸裂3", place).Mirrored(cast.FacesLeft()).Cue();
    cast.Deal({cast.Part(1, Wind)});
}

static Routine KuangFengBaoLieJian(Cast& cast)
{
    cast.Play("skill2");
    cast.ShowOnSelf("夏菡柳/蓄风");
    co_await cast.Cue(0);
    cast.Rise(2, 0.2f);
    co_await cast.Cue(1);
    Muzzle(cast, cast.AimPlace() - Cast::Centre(cast.Caster()) - cast.Body().SkeletonTransfrom().position);
    co_await cast.Cue(2);
    cast.Meanwhile(StormArrow(cast));
    co_await cast.Cue(3);
    co_await cast.Fall(0.2f);
}

// 紫夜

static Routine LightningRod(Cast& cast)
{
    co_await cast.Shoot("紫夜/雷矢", cast.AimPlace());
    AudioPlayer::PlaySE("雷击1", 0.6f, 1.8f, 0.3f);
    co_await cast.Show("紫夜/引雷爆炸", cast.AimPlace()).Cue();
    cast.Deal({cast.Part(1), cast.Part(2, Thunder)});
    cast.Afflict(StateIndex::引雷);
}

static Routine YinLeiJian(Cast& cast)
{
    cast.Play("skill1");
    cast.ShowOnSelf("紫夜/蓄雷");
    co_await cast.Cue(0);
    cast.Rise(2, 0.2f);
    co_await cast.Cue(1);
    cast.Meanwhile(LightningRod(cast));
    co_await cast.Cue(2);
    co_await cast.Fall(0.2f);
}

static Routine KuangLeiJiShe(Cast& cast)
{
    const int volleys = CommonTools::GetRandomInt(cast.Caster().GetAtkSpd() * cast.Value(1));
    const auto hit = [&cast](GameBattler& target)
    {
        AudioPlayer::PlaySE("弓1", 1, 1, 0.5f);
        cast.ShowOn("普攻特效/普攻特效-紫", target);
        cast.DealTo({&target}, {cast.Part(2), cast.Part(3, Thunder)}, withAttackEffects);
    };
    cast.ShowOnSelf("紫夜/蓄雷");
    return Swings(cast, "skill2", volleys, [=, &cast] { Volley(cast, "紫夜/雷矢", hit); }, 2);
}

SkillFamily BowArts()
{
    return {
        {箭雨, {JianYu}},
        {天羽疾风矢, {ZhuiFengZhuYue}},
        {毒爆箭, {DuBaoJian}},
        {狂毒箭雨, {KuangDuJianYu}},
        {风息箭, {FengXiJian}},
        {风息箭_敌人, {FengXiJian}},
        {狂风爆裂箭, {KuangFengBaoLieJian}},
        {狂风爆裂箭_敌人, {KuangFengBaoLieJian}},
        {引雷箭, {YinLeiJian}},
        {狂雷激射, {KuangLeiJiShe}},
    };
}
