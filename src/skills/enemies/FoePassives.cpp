#include "battle/BattleField.h"
#include "battle/BattlerAnimator.h"
#include "config/names/EnemyIndex.h"
#include "config/names/Sex.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameEnemy.h"
#include "skills/PassiveDeeds.h"
#include "skills/enemies/FoeArts.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"

#include <limits>

// What foes have by nature, and their stronger kin of the trials.

using enum AttributeType;
using namespace formulas;
using BlowHook = SkillHooks::Hook<Blow&>;

// What several of them share

static float LifeShare(const GameBattler& battler, float share)
{
    return share * static_cast<float>(battler.GetMaxHp());
}

// An aura for itself and its friends within V1 steps.
static Deed Radiates(State state, AttributeType type)
{
    return Aura(state, V1, TargetType::Friend, {{type, V2}});
}

// Strength in numbers

static float TrialMonk(const Occasion& at)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&at.subject);
    return enemy && (enemy->index == EnemyIndex::试炼_武僧 || enemy->index == EnemyIndex::试炼_法僧);
}

// How many others of its side meet a condition that it meets itself.
static Formula OthersOfItsSide(Formula condition)
{
    return Max(Count(TargetType::Friend, condition) - 1, 0);
}

static void ShelterTheFaithful(GameSkill& skill, GameBattler& owner)
{
    owner.AddHalo(State::圣主, std::numeric_limits<int>::max(), TargetType::FriendExceptSelf,
                  {{DmgReduce, skill.Value1()}});
}

// When it falls

static void StunTheFaithful(GameSkill&, Blow& blow)
{
    for (GameBattler* ally : BattleField::GetAliveFriends(blow.target))
        ally->AddState(State::眩晕);
}

static void LeaveTheHerd(GameSkill&, Blow& blow)
{
    for (GameBattler* ally : BattleField::GetAliveFriends(blow.target))
        ally->ReduceStateCount(State::野猪王光环, 1);
}

static void LeaveBones(GameSkill& skill, Blow& blow)
{
    GameBattler& fallen = blow.target;
    const auto healing = static_cast<float>(Round(LifeShare(fallen, skill.Value2())));
    for (GameBattler* ally : BattleField::GetAliveFriends(fallen))
    {
        if (ally->IsDead() ||
            BattleField::GetBattlerDistanceInTilemap(fallen, *ally) > Truncate(skill.Value1()))
            continue;
        MakeHpRecover(fallen, *ally, healing);
        ally->AddState(State::遗骨, {{AtkAddition, skill.Value3()}, {DefAddition, skill.Value3()}});
    }
}

static void ReturnToTheTortoise(GameSkill& skill, Blow& blow)
{
    GameBattler& fallen = blow.target;
    for (GameBattler* ally : BattleField::GetAliveFriends(fallen))
    {
        if (ally->IsDead() || !ally->GetSkill(玄武))
            continue;
        MakeHpRecover(fallen, *ally, static_cast<float>(Round(LifeShare(fallen, skill.Value1()))));
        ally->AddState(State::玄武分身, {{AtkBase, static_cast<float>(fallen.GetAtk())},
                                         {DefBase, static_cast<float>(fallen.GetDef())}});
        Effect("龟/玄武恢复", BattlerAnimator::Of(*ally).Owner(), ally->templateData->centerOffset + topPos);
    }
}

// What its hits leave

static void Envenom(GameSkill& skill, Blow& blow)
{
    const float count = skill.Value1() + static_cast<float>(blow.attacker.GetAtk()) / skill.Value2();
    blow.target.AddState(State::中毒, Truncate(count));
}

static void EnvenomAfresh(GameSkill& skill, Blow& blow)
{
    Envenom(skill, blow);
    if (GameState* poison = blow.target.GetState(State::中毒))
        for (StateData& stack : poison->stateDatas)
            stack.duration = poison->duration();
}

// Gains and losses gather in one stack.
static void Hoard(GameBattler& battler, float attack, float defence)
{
    const std::vector<AttributeEntry> entries{{AtkExtra, attack}, {DefExtra, defence}};
    GameState* state = battler.GetState(State::贪敛);
    if (!state)
        return battler.AddState(State::贪敛, entries);
    std::vector<AttributeEntry>& gathered = state->stateDatas.front().attributeEntries;
    gathered = AttributeEntry::CombineAttributeList(entries, gathered);
    battler.AttributeChangeNotify();
}

static void Plunder(GameSkill& skill, Blow& blow)
{
    const float attack = std::max(skill.Value1() * static_cast<float>(blow.target.GetAtk()), 1.f);
    const float defence = std::max(skill.Value1() * static_cast<float>(blow.target.GetDef()), 1.f);
    Hoard(blow.target, -attack, -defence);
    Hoard(blow.attacker, attack, defence);
}

// What makes its hits heavier

static float OnTheFullyMarked(const GameSkill& skill, const Blow& blow)
{
    const GameState* mark = blow.target.GetState(State::赤练印记);
    return mark && mark->Count() >= mark->maxCount() ? skill.Value4() : 0;
}

static void DevourRage(GameSkill& skill, Blow& blow)
{
    const int hunger = Round(skill.Value1());
    if (blow.target.GetRp() < hunger)
        blow.damageInfo.damage *= 1 + skill.Value2();
    blow.target.ReduceRp(hunger);
}

static BlowHook DevoursMana(Formula share)
{
    return [raise = Raise((1 - Other(MpRate)) * share)](GameSkill& skill, Blow& blow)
    {
        blow.target.ReduceMp(Round(skill.Value1()));
        raise(skill, blow);
    };
}

static SkillHooks Beguiles(Sex sex)
{
    return {.MakeDamageNotifyStep2 = Raise(If(Other(OfSex(sex)), V1)),
            .WillInjuredNotify = Raise(If(OfSex(sex), -V2))};
}

// When it is struck

static float AgainstHeavyBlows(const GameSkill& skill, const Blow& blow)
{
    return blow.damageInfo.damage > LifeShare(blow.target, skill.Value1()) ? -skill.Value2() : 0;
}

// Once in a battle, when its life falls below such a share.
static Deed AtBay(Formula share, Deed deed)
{
    return When(Ready && Other(HpRate) < share, ToOther(deed).Then(SpendForGood));
}

// A hit that answers this splash isn't splashed back, or two units with this skill would never stop.
static void SplashBack(GameSkill& skill, Blow& blow)
{
    if (skill.tempValue != 0)
        return;
    GameBattler& owner = blow.target;
    const float water = skill.Value3() * static_cast<float>(owner.GetAtk());
    DamageInfo splash{.damage = static_cast<float>(CalculateFinalDamage(water, Water, owner, blow.attacker)),
                      .ignoreDmgBlock = true};
    skill.tempValue = 1;
    MakeDamage(owner, blow.attacker, splash, blow.currentSkill);
    skill.tempValue = 0;
}

// Shields

static Deed RenewsShell(Formula layers)
{
    const Deed rest([](const Event& at) { at.skill.currentCD = at.skill.CD(); });
    return When(Ready, Gain(State::土龟盾, {}, Rounded(layers - Stacks(State::土龟盾))).Then(rest));
}

// It strikes with its element, shields itself once when hard pressed, and is stronger behind the shield.
static SkillHooks AncientDemon(DamageType element, State shield)
{
    return {.MakeDamageNotifyStep1 = Add(element, V1 * Attack),
            .MakeDamageNotifyStep2 = Raise(If(Stacks(shield), V4)),
            .AfterInjuredNotify = AtBay(V2, Gain(shield, {}, Rounded(V3 * MaxLife)))};
}

// The trials

// The value of this number, and the next one for each degree of difficulty.
static float ByDifficulty(const GameSkill& skill, int value)
{
    const LevelList* values = skill.skillData->valueLists;
    return values[value - 1].At(skill.level) +
           static_cast<float>(GameParty::partyData->level) * values[value].At(skill.level);
}

static std::string TellMight(const GameSkill& skill)
{
    return "减伤增加" + CommonTools::GetPercentString(ByDifficulty(skill, 1)) + "，受到的灼烧伤害降低" +
           CommonTools::GetPercentString(ByDifficulty(skill, 3)) + "，且被冰冻后下一回合将免疫冰冻。";
}

static SkillHooks MightOfTheTrial()
{
    const auto bonus = [](int value)
    {
        return [value](const GameSkill& skill, const GameBattler&)
        {
            return ByDifficulty(skill, value);
        };
    };
    return {.GetExtraAttr = {{DmgReduce, bonus(1)}, {BurnDamageReduce, bonus(3)}},
            .GetExtraDesString = TellMight,
            .RoundStartNotify = Remember(Stacks(State::冰冻)),
            .RoundEndNotify = When(Remembered, Gain(State::免疫冰冻))};
}

SkillFamily FoePassives()
{
    const Deed resist = Heal(V2 * MaxLife).Then(Gain(State::顽抗, {{AtkAddition, V3}, {DefAddition, V3}}));
    const Deed sting = When(WithEffects && Chance(V2), Inflict(State::中毒, V1));
    const SkillHooks shell{.BattlerStartNotify = RenewsShell(V1), .RoundStartNotify = RenewsShell(V1)};
    const auto winged = [](DamageType element) -> SkillHooks
    {
        return {.GetExtraAttr = {{IgnoreDefPercent, V1}}, .MakeDamageNotifyStep1 = Add(element, V2 * Attack)};
    };
    const SkillHooks fireDemon = AncientDemon(Fire, State::古魔火盾),
                     iceDemon = AncientDemon(Ice, State::古魔冰盾);
    return {
        {皮糙肉厚, {.AfterInjuredNotify = ToOther(Gain(State::皮糙肉厚, {{DamageBlock, V1}}))}},
        {激怒, {.AfterInjuredNotify = ToOther(Gain(State::狼激怒, {{DmgAddition, V1}}))}},
        {蝎毒Ⅰ, {.AfterMakeDamageNotify = sting}},
        {蝎毒Ⅱ, {.AfterMakeDamageNotify = sting}},
        {蝎毒Ⅲ, {.AfterMakeDamageNotify = sting}},
        {鼠患, {.GetExtraAttr = {{AtkAddition, V1 * OthersOfItsSide(1)}}}},
        {石化皮肤Ⅰ, {.GetExtraAttr = {{DamageBlock, V1}}}},
        {石化皮肤Ⅱ, {.GetExtraAttr = {{DamageBlock, V1}}}},
        {伏魔阵, {.GetExtraAttr = {{DmgReduce, V1 * OthersOfItsSide(1)}}}},
        {圣主, {.BattlerStartNotify = ShelterTheFaithful, .BeKilledNotify = StunTheFaithful}},
        {熊_拍晕, {.AfterMakeDamageNotify = When(WithEffects && Chance(V1), Inflict(State::眩晕))}},
        {无视防御一, {.GetExtraAttr = {{IgnoreDefBase, V1}}}},
        {无视防御二, {.GetExtraAttr = {{IgnoreDefBase, V1}}}},
        {魔族血脉一, {.MakeDamageNotifyStep1 = Add(Physics, V1 + V2 * LostLife)}},
        {魔族血脉二, {.MakeDamageNotifyStep1 = Add(Physics, V1 + V2 * LostLife)}},
        {遗骨, {.BeKilledNotify = LeaveBones}},
        {海之力, {.MakeDamageNotifyStep1 = Add(Water, V1 * Attack)}},
        {乌合之众, {.AfterMakeDamageNotify = ToOther(Gain(State::乌合之众, {{DefExtra, -V1}}))}},
        {帮主,
         {.BattlerStartNotify =
              ToAll(TargetType::Friend, 1, Gain(State::帮主, {{AtkAddition, V1}, {DefAddition, V1}}))}},
        {叠甲, {.RoundEndNotify = Gain(State::叠甲, {{DefAddition, V1}})}},
        {玄龟光环, {.BattlerStartNotify = Radiates(State::玄龟光环, DmgReduce)}},
        {玄武, {.RoundEndNotify = Gain(State::玄武叠甲, {{AtkAddition, V1}, {DefAddition, V1}})}},
        {玄武分身, {.BeKilledNotify = ReturnToTheTortoise}},
        {山猿激怒, {.AfterInjuredNotify = ToOther(Gain(State::山猿激怒, {{CriBase, V1}, {CriDmgBase, V2}}))}},
        {杀手,
         {.MakeDamageNotifyStep2 = Raise(V2 * Other(Stacks(State::流血))),
          .AfterMakeDamageNotify = When(Critical, ToOther(Gain(State::流血, {{HpRecoverBase, -V1}})))}},
        {杀手头目, {.BattlerStartNotify = Radiates(State::杀手光环, CriBase)}},
        {毒蜘蛛, {.AfterMakeDamageNotify = EnvenomAfresh}},
        {顽抗一, {.AfterInjuredNotify = AtBay(V1, resist)}},
        {顽抗二, {.AfterInjuredNotify = AtBay(V1, resist)}},
        {异兽一, {.MakeDamageNotifyStep2 = DevourRage}},
        {异兽二, {.MakeDamageNotifyStep2 = DevourRage}},
        {正道, {.MakeDamageNotifyStep1 = Add(Real, V1 * Attack)}},
        {赤练蜘蛛,
         {.MakeDamageNotifyStep2 = Raise(OnTheFullyMarked),
          .AfterMakeDamageNotify =
              InTurn(Envenom, ToOther(Gain(State::赤练印记, {{PoisonDmgReduce, -V3}})))}},
        {凶兽一, {.MakeDamageNotifyStep2 = DevoursMana(V2)}},
        {凶兽二, {.MakeDamageNotifyStep2 = DevoursMana(V2)}},
        {土盾一, shell},
        {土盾二, shell},
        {龙宫虾兵, {.GetExtraAttr = {{MagDmgReduce, V2}}, .MakeDamageNotifyStep1 = Add(Water, V1 * Attack)}},
        {龙龟光环一, {.BattlerStartNotify = Radiates(State::龙龟光环一, PhyDmgReduce)}},
        {龙龟光环二, {.BattlerStartNotify = Radiates(State::龙龟光环二, DmgReduce)}},
        {羽魔风, winged(Wind)},
        {羽魔雷, winged(Thunder)},
        {炎魔一, fireDemon},
        {炎魔二, fireDemon},
        {冰魔一, iceDemon},
        {冰魔二, iceDemon},
        {妖艳, Beguiles(Sex::male)},
        {淫逸, Beguiles(Sex::female)},
        {战狂, {.GetExtraAttr = {{MovePointBase, If(HpRate < V1, V2)}, {DmgAddition, If(HpRate < V1, V3)}}}},
        {尊者, {.WillInjuredNotify = Raise(AgainstHeavyBlows)}},
        {魔君, {.MakeDamageNotifyStep1 = Add(Real, V1 * Other(MaxLife))}},
        {魔功, {.MakeDamageNotifyStep2 = Raise(Other(LostShare) / V1 * V2)}},
        {贪敛, {.AfterMakeDamageNotify = Plunder}},
    };
}

SkillFamily TrialPassives()
{
    const Formula monks = OthersOfItsSide(Formula(TrialMonk));
    const Formula inBattle([](const Occasion&) -> float { return BattleField::Current() != nullptr; });
    const Deed curse = Gain(State::遗骨, {{DmgReduce, -V4}});
    const BlowHook wets = Inflict(State::潮湿),
                   deepens = ToOther(Gain(State::中毒加深, {{PoisonDmgReduce, -V3}}));
    const SkillHooks ofTheSea{.MakeDamageNotifyStep1 = InTurn(Add(Water, V1 * Attack), wets)};
    const auto winged = [](DamageType element) -> SkillHooks
    {
        return {.GetExtraAttr = {{IgnoreDefPercent, V1}},
                .MakeDamageNotifyStep1 = Add(element, V2 * Attack),
                .MakeDamageNotifyStep2 = Raise(Max(Other(Its(&GameBattler::GetDmgReduce)) * V3, 0))};
    };
    SkillHooks fireDemon = AncientDemon(Fire, State::古魔火盾);
    fireDemon.AfterMakeDamageNotify = ToOther(Gain(State::炎魔减抗, {{FireResist, -V5}}));
    const SkillHooks iceDemon = AncientDemon(Ice, State::古魔冰盾);
    SkillHooks iceLord = iceDemon;
    iceLord.MakeDamageNotifyStep2 =
        InTurn(iceDemon.MakeDamageNotifyStep2,
               When(Chance(V5 + V6 * Other(Stacks(State::潮湿))), Inflict(State::冰冻)));
    return {
        {试炼之力1, MightOfTheTrial()},
        {试炼之力2, MightOfTheTrial()},
        {试炼之力3, MightOfTheTrial()},
        {皮糙肉厚_试炼,
         {.BattlerStartNotify =
              ToAll(TargetType::Friend, 1, Gain(State::野猪王光环, {{DmgReduce, V3}, {DmgAddition, V4}})),
          .AfterInjuredNotify = ToOther(Gain(State::皮糙肉厚, {{DmgAddition, V1}, {DamageBlock, V2}})),
          .BeKilledNotify = LeaveTheHerd}},
        {激怒_试炼,
         {.AfterMakeDamageNotify = ToOther(Gain(State::狼激怒易伤, {{DmgReduce, -V2}})),
          .AfterInjuredNotify = ToOther(Gain(State::狼激怒, {{DmgAddition, V1}}))}},
        {蝎毒_试炼, {.AfterMakeDamageNotify = InTurn(Envenom, deepens)}},
        {鼠患_试炼, {.AfterMakeDamageNotify = ToOther(Gain(State::鼠患减防, {{DefExtra, -V2}}))}},
        {石化皮肤_试炼,
         {.AfterInjuredNotify = When(Chance(V2), Gain(State::石化皮肤减攻, {{AtkExtra, -V3}}))}},
        {教徒_试炼, {.AfterMakeDamageNotify = ToOther(Gain(State::教徒减抗, {{FullResist, -V1}}))}},
        {伏魔阵武僧_试炼, {.GetExtraAttr = {{PhyDmgReduce, V1}, {DmgReduce, V2 * monks}}}},
        {伏魔阵法僧_试炼, {.GetExtraAttr = {{MagDmgReduce, V1}, {DmgReduce, V2 * monks}}}},
        {遗骨_试炼,
         {.BeKilledNotify = InTurn(LeaveBones, When(inBattle && Ready, curse.Then(SpendForGood)))}},
        {雪猿_试炼,
         {.GetExtraAttr = {{IgnoreDefPercent, V1}},
          .MakeDamageNotifyStep2 = Raise(V2 * Stacks(State::潮湿))}},
        {魔族血脉1_试炼, {.MakeDamageNotifyStep1 = Add(Real, V1 * Attack * (LostShare / V2 + 1))}},
        {魔族血脉2_试炼, {.MakeDamageNotifyStep1 = Add(Real, V1 * Attack * (LostShare / V2 + 1))}},
        {海之力_试炼, ofTheSea},
        {海龟_试炼,
         {.BattlerStartNotify = Radiates(State::玄龟光环, MagDmgReduce),
          .RoundEndNotify = Gain(State::玄武叠甲, {{AtkAddition, V3}, {DefAddition, V3}}),
          .AfterMakeDamageNotify = wets}},
        {毒蜘蛛_试炼, {.AfterMakeDamageNotify = InTurn(EnvenomAfresh, deepens)}},
        {杀手_试炼,
         {.BattlerStartNotify = Radiates(State::杀手光环, CriBase),
          .AfterMakeDamageNotify =
              When(Critical, ToOther(Gain(State::流血, {{HpRecoverBase, -V3}, {DmgReduce, -V4}})))}},
        {土盾_试炼, {.BattlerStartNotify = Radiates(State::龙龟光环一, PhyDmgReduce).Then(RenewsShell(V3))}},
        {凶兽_试炼, {.MakeDamageNotifyStep2 = InTurn(ToOther(GainRage(-Rounded(V2))), DevoursMana(V3))}},
        {龙宫虾兵_试炼, ofTheSea},
        {龙龟_试炼,
         {.BattlerStartNotify = Radiates(State::龙龟光环二, DmgReduce),
          .AfterMakeDamageNotify = wets,
          .AfterInjuredNotify = SplashBack}},
        {羽魔风_试炼, winged(Wind)},
        {羽魔雷_试炼, winged(Thunder)},
        {炎魔_试炼, fireDemon},
        {炎魔2_试炼, fireDemon},
        {冰魔_试炼, iceDemon},
        {冰魔2_试炼, iceLord},
    };
}
