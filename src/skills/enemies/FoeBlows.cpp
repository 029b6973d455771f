#include "Random.h"
#include "battle/BattleField.h"
#include "battle/BattlerAnimator.h"
#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "foundation/effects/RVAnimation.h"
#include "skills/enemies/FoeArts.h"

// Blades, claws, shields and roars: what foes do to those who stand close.

// Single strokes

static Routine Stroke(Cast& cast, Strike strike, Harm harm)
{
    co_await SingleAttackSkill(cast, harm.Parts(cast), std::move(strike));
    Run(harm.aftermath, cast);
}

static SkillHooks Slam(const char* track)
{
    return As(Stroke, Strike{.track = track, .effect = "重击/拍地"}, Harm{});
}

// Its trail shows from the start.
static SkillHooks Cut(const char* track, const char* trail, std::vector<DamageType> types = {Physics})
{
    return As(Stroke, Strike{.track = track, .effect = trail, .effectDelay = false, .effectPos = topPos},
              Harm{std::move(types)});
}

static Routine JiaoLangZhuaJi(Cast& cast, const char* claws, Harm harm)
{
    co_await cast.Play("skill1");
    co_await cast.Show(claws, cast.TargetCentre()).Mirrored(cast.FacesLeft()).Cue();
    AudioPlayer::PlaySE("打击12", 1.2f, 1, 0.5f);
    harm.Inflict(cast);
}

static SkillHooks Claw(const char* claws, DamageType element, Aftermath aftermath)
{
    return As(JiaoLangZhuaJi, claws, Harm{{Physics, element}, std::move(aftermath)});
}

// Shields

// The cell behind is the target's at once, so that no other is pushed there while it slides.
static void KnockBack(Cast& cast, GameBattler& target)
{
    BattleField* field = BattleField::Current();
    const GridPos behind = target.currentPos * 2 - cast.from;
    if (!field || !field->PosCanMoveOn(behind))
        return;
    BattlerAnimator& body = BattlerAnimator::Of(target);
    const Vec3 stood = body.GetPosition(), place = Cast::Place(behind);
    field->SetBattlerTilemapPos(target, behind);
    body.SetPosition(stood);

    Moment slide = Move(body.Owner(), stood, {.seconds = 0.2f});
    body.Owner().Get<RVAnimation>().SetParabolaVector(place - stood, ParabolaType::Rise);
    cast.When(std::move(slide),
              [place, pushed = stage::Handle(body)]
              {
                  if (pushed)
                      pushed->SetPosition(place);
              });
}

static Routine DunJi(Cast& cast)
{
    co_await cast.Play("skill2");
    AudioPlayer::PlaySE("打击4", 1, 1, 0.5f);
    cast.ShowOnTargets();
    cast.Deal({cast.Part(1)});
    cast.AfflictByChance(StateIndex::眩晕, cast.Value(2));
    for (GameBattler* target : cast.Targets())
    {
        if (const float torn = cast.Value(3); torn > 0)
            target->AddState(StateIndex::盾击破甲, {{AttributeType::DefAddition, -torn}});
        KnockBack(cast, *target);
    }
}

static Routine DunPi(Cast& cast)
{
    cast.Play("skill1");
    co_await cast.Cue(0);
    AudioPlayer::PlaySE("打击4", 1, 1, 0.5f);
    cast.Deal({cast.Part(1)});
    cast.AfflictByChance(StateIndex::眩晕, cast.Value(2));
    co_await cast.Cue(1);
    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    cast.Deal({cast.Part(3)});
}

// The bash is only for who stands on the aimed cell; the cleave after the leap is for all.
static Routine DunPi2(Cast& cast)
{
    cast.Play("skill1");
    co_await cast.Cue(0);
    if (GameBattler* aimed = cast.Aimed())
    {
        AudioPlayer::PlaySE("打击4", 1, 1, 0.5f);
        cast.DealTo({aimed}, {cast.Part(1)});
        if (stage::Random::Float() < cast.Value(2))
            aimed->AddState(StateIndex::眩晕);
    }
    co_await cast.Cue(1);
    co_await cast.Rise(1.5f, 0.25f);
    co_await cast.Wait(0.1f);
    co_await cast.Fall(0.15f);
    co_await cast.Cue(2);
    AudioPlayer::PlaySE("打击2", 1, 1, 0.5f);
    cast.ShowOnSelf("重击/拍地");
    cast.Deal({cast.Part(3)});
}

// One blow after another

static Routine MultiAttack(Cast& cast, const char* track)
{
    const auto slash = [&cast]
    {
        Slash(cast, 1, "普攻特效/斩");
    };
    return Swings(cast, track, 2, slash, 1.5f);
}

static Routine ShenTuLianJi(Cast& cast)
{
    cast.Play("skill1");
    cast.ShowOnSelf("申屠狂/刀光1");
    co_await cast.Cue(0);
    if (GameBattler* kicked = cast.Aimed())
    {
        AudioPlayer::PlaySE("打击4", 1, 1, 0.5f);
        cast.ShowOn("普攻特效/普攻特效", *kicked);
        cast.Deal({cast.Part(1)});
    }
    co_await cast.Cue(1);
    Slash(cast, 2);
}

static Routine HanPoJianFa(Cast& cast)
{
    cast.Play("skill4");
    cast.ShowOnSelf("NPC特效/连击-赵天龙", topPos);
    co_await cast.Cue(0);
    AudioPlayer::PlaySE("冰1", 1, 1, 0.5f);
    cast.Deal({cast.Part(1, Ice)});
    cast.ShowOnTargets("攻击特效/冰1");
    cast.AfflictByChance(StateIndex::冰冻, cast.Value(2));
    co_await cast.Cue(1);
    Slash(cast, 3);
}

static Routine AnYeZhiWu(Cast& cast)
{
    const Damages cut{cast.Part(2)};
    cast.Play("skill3");
    co_await cast.Cue(0);
    co_await Dance(cast, "杀手/暗夜之舞", Truncate(cast.Value(1)), cut);
}

// Roars

static Routine ShiHouGong(Cast& cast)
{
    co_await Roar(cast);
    RoarShield(cast, cast.Caster(), cast.Value(3));
}

static Routine PaoXiao(Cast& cast)
{
    const Vec3 maw{0.5f, 0.25f, -1};
    co_await cast.Play("skill1");
    AudioPlayer::PlaySE("打击9");
    co_await cast.ShowOnSelf("狻猊穷奇/咆哮", maw).Turned(cast.AimPlace().y < cast.Home().y ? -45 : 30).Cue();
    cast.Deal({cast.Part(1, Magic)});
    co_await cast.Finish();
}

SkillFamily FoeBlows()
{
    const SkillHooks twice = As(MultiAttack, "attack"), twoThrusts = As(MultiAttack, "skill2");
    const SkillHooks windClaw = Claw("郊狼/狂风爪击", Wind, BreaksArmour(StateIndex::风狼破甲, 3));
    const SkillHooks wetCut = Cut("skill1", "虾兵/刀光", {Physics, Water});
    return {
        {蝎钳重击, As(Stroke, Strike{.effect = "蝎子/蝎钳重击", .effectPos = topPos}, Harm{})},
        {熊_猛拍, Slam("skill1")},
        {熊王_猛拍, Slam("skill1")},
        {海龟_拍地1, Slam("skill1")},
        {海龟_拍地2, Slam("skill1")},
        {山猿_捶地, Slam("skill2")},
        {山猿王_捶地, Slam("skill2")},
        {虾兵_竖劈, wetCut},
        {虾兵统领_竖劈, wetCut},
        {蜘蛛精_竖劈, Cut("skill1", "蜘蛛精/刀光绿", {Physics, Poison})},
        {火刺, Cut("attack", "古魔/火刺", {Physics, Fire})},
        {冰刺, Cut("attack", "古魔/冰刺", {Physics, Ice})},
        {力劈_岳野, Cut("attack", "NPC特效/刀光-岳野")},
        {力劈_岳千山, Cut("attack", "NPC特效/刀光-岳千山")},
        {力劈_赵天龙, Cut("attack", "NPC特效/刀光-赵天龙", {Physics, Ice})},
        {斩击黑_尊者, Cut("attack", "NPC特效/刀光-尊者")},
        {斩击_陆鼎天, Cut("attack", "NPC特效/刀光-陆鼎天")},

        {狂风爪击, windClaw},
        {狂风爪击_试炼, windClaw},
        {烈焰爪击, Claw("郊狼/烈焰爪击", Fire, Leaves(StateIndex::灼烧))},
        {雷霆爪击, Claw("郊狼/雷霆爪击", Thunder, Leaves(StateIndex::麻痹))},
        {寒霜爪击, Claw("郊狼/寒霜爪击", Ice, LeavesByChance(StateIndex::冰冻, 3))},

        {盾击, {DunJi}},
        {盾击_试炼, {DunJi}},
        {骷髅兵_盾劈, {DunPi}},
        {骷髅将军_盾劈, {DunPi}},
        {魔族部众_盾劈, {DunPi2}},
        {魔族统领_盾劈, {DunPi2}},

        {二连击, twice},
        {鼠妖_二连击, twice},
        {邪派弟子_连劈, twice},
        {邪派长老_连劈, twice},
        {杀手_连击, twice},
        {古魔_连击, twice},
        {魔族部众_连刺, twoThrusts},
        {魔族统领_连刺, twoThrusts},
        {申屠连击, {ShenTuLianJi}},
        {连击_赵天龙, {HanPoJianFa}},
        {暗夜之舞, {AnYeZhiWu}},

        {狮吼功_武僧, {ShiHouGong}},
        {狮吼功_武僧魔, {ShiHouGong}},
        {狮吼功_试炼, {ShiHouGong}},
        {咆哮一, {PaoXiao}},
        {咆哮二, {PaoXiao}},
    };
}
