#include "Costume.h"
#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "skills/Families.h"
#include "skills/Formulas.h"
#include "skills/party/Arts.h"

// The blow that everybody has, by weapon or element.

using namespace formulas;

// The rage that each stroke gives.
static constexpr int attackRpRecover = 5;

// Estimates

// As many as the attack speed grants for sure.
static auto SureSwings()
{
    return Expect({{Attack}}, Max(Speed, 1));
}

// The computer player expects only a physical blow against targets close by, although AttackMagic always
// deals the element.
static auto Bolt(DamageType element)
{
    const Formula close = AroundDistance <= 1;
    return Expect({{If(close, Attack)}, {If(!close, Attack), element}});
}

// Performances

static Routine Attacks(Cast& cast, Action<> strike)
{
    return Swings(cast, "attack", CommonTools::GetRandomInt(cast.Caster().GetAtkSpd()), std::move(strike));
}

// The hand decides whether an axe is heard, not the skill: foes with a blade and a shield have 普攻斧, too.
static Routine NormalAttack(Cast& cast, const char* sound, bool sparks = true)
{
    const bool hasAxe = stage::Costume(cast.Caster().Look(), {}).Cell("weapon") == "大斧";
    return Attacks(cast,
                   [=, &cast]
                   {
                       AudioPlayer::PlaySE(hasAxe ? "斧1" : sound, 1, 1, 0.5f);
                       if (sparks)
                           cast.ShowOnTargets();
                       cast.Deal({cast.Part(1)}, withAttackEffects);
                       cast.Caster().RecoverRp(attackRpRecover);
                   });
}

static Routine AttackYanGang(Cast& cast)
{
    const bool bloodied = cast.Caster().GetState(StateIndex::浴血);
    if (bloodied)
        cast.ShowOnSelf("岩刚/血刀光1", topPos).Turned(AimsUp(cast) ? 20 : -20);
    return NormalAttack(cast, "斧1", !bloodied);
}

static Routine ShootArrow(Cast& cast)
{
    const auto hit = [&cast](GameBattler& target)
    {
        cast.ShowOn("普攻特效/普攻特效", target);
        AudioPlayer::PlaySE("弓1", 1, 1, 0.5f);
        cast.DealTo({&target}, {cast.Part(1)}, withAttackEffects);
    };
    const auto enrage = [&cast]
    {
        cast.Caster().RecoverRp(attackRpRecover);
    };
    return Attacks(cast, [=, &cast] { cast.When(Volley(cast, ArrowOf(cast.Caster()), hit), enrage); });
}

static Routine AttackMagic(Cast& cast, DamageType element, const char* effect, const char* sound)
{
    co_await cast.Play("attack");
    std::vector<Moment> ends;
    for (GameBattler* target : cast.Targets())
    {
        const Effect burst = cast.Show(effect, Cast::Centre(*target)).Sounding(sound, 0.7f, 1, 0.5f);
        cast.When(burst.Cue(),
                  [&cast, element, struck = stage::Handle(target)]
                  {
                      if (struck)
                          cast.DealTo({struck.Get()}, {cast.Part(1, element)}, withAttackEffects);
                  });
        ends.push_back(burst.End());
    }
    for (const Moment& end : ends)
        co_await end;
    cast.Caster().RecoverRp(attackRpRecover);
}

static SkillHooks Melee(const char* sound)
{
    return {.SkillStart = [sound](Cast& cast) { return NormalAttack(cast, sound); },
            .GetDamageRate = SureSwings()};
}

static SkillHooks Magical(DamageType element, const char* effect, const char* sound)
{
    SkillHooks hooks;
    hooks.SkillStart = [=](Cast& cast)
    {
        return AttackMagic(cast, element, effect, sound);
    };
    if (element >= Wind)
        hooks.GetDamageRate = Bolt(element);
    return hooks;
}

SkillFamily NormalAttacks()
{
    return {
        {普攻剑, Melee("剑1")},
        {普攻斧, Melee("打击2")},
        {普攻匕首, Melee("打击12")},
        {普攻枪, Melee("打击11")},
        {普攻通用1, Melee("打击2")},
        {普攻通用2, Melee("打击2")},
        {普攻射箭, {.SkillStart = ShootArrow, .GetDamageRate = SureSwings()}},
        {普攻风, Magical(Wind, "攻击特效/风2", "风3")},
        {普攻火, Magical(Fire, "攻击特效/火2", "爆炸5")},
        {普攻雷, Magical(Thunder, "攻击特效/雷3", "雷击2")},
        {普攻冰, Magical(Ice, "攻击特效/冰1", "冰1")},
        {普攻水, Magical(Water, "攻击特效/水2", "水1")},
        {普攻毒, Magical(Poison, "毒/毒爆炸6", "喷发2")},
        {普攻炎舞, Magical(Magic, "攻击特效/法术", "爆炸5")},
        {普攻岩刚, {.SkillStart = AttackYanGang}},
    };
}
