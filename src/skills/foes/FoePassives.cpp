#include "Random.h"
#include "battle/BattleField.h"
#include "battle/BattlerAnimator.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "skills/Rules.h"
#include "skills/foes/FoeArts.h"
#include "state/GameParty.h"

#include <limits>

// What foes have by nature, and their stronger kin of the trials. A parameter `value` is the number of
// one of the skill's values.

using enum AttributeType;
using State = StateIndex;
using BlowHook = SkillHooks::Hook<Blow&>;
using OwnerHook = SkillHooks::Hook<GameBattler&>;

// What most of them are made of

namespace
{

// An attribute that a state raises or lowers by one of the skill's values.
struct Change
{
    AttributeType type;
    int value;
    float sign;
};
using Changes = std::vector<Change>;

} // namespace

static Change Up(AttributeType type, int value)
{
    return {type, value, 1};
}

static Change Down(AttributeType type, int value)
{
    return {type, value, -1};
}

static std::vector<AttributeEntry> EntriesOf(const GameSkill& skill, const Changes& changes)
{
    std::vector<AttributeEntry> entries;
    for (const auto& [type, value, sign] : changes)
        entries.push_back({type, sign * ValueOf(skill, value)});
    return entries;
}

static SkillHooks::Bonus Innate(AttributeType type, int value)
{
    return {type, [value](const GameSkill& skill, const GameBattler&)
            {
                return ValueOf(skill, value);
            }};
}

// A state for whoever is struck: the owner's victim after its own blow, the owner after another's.
static BlowHook OnTheStruck(State state, Changes changes = {})
{
    return [=](GameSkill& skill, Blow& blow)
    {
        blow.target.AddState(state, EntriesOf(skill, changes));
    };
}

static OwnerHook OnItself(State state, Changes changes)
{
    return [=](GameSkill& skill, GameBattler& owner)
    {
        owner.AddState(state, EntriesOf(skill, changes));
    };
}

static OwnerHook OnItsSide(State state, Changes changes)
{
    return [=](GameSkill& skill, GameBattler& owner)
    {
        for (GameBattler* ally : BattleField::GetAliveFriends(owner))
            ally->AddState(state, EntriesOf(skill, changes));
    };
}

// An aura for itself and its friends within V1 steps.
static OwnerHook Radiates(State state, AttributeType type)
{
    return [=](GameSkill& skill, GameBattler& owner)
    {
        owner.AddHalo(state, Truncate(skill.Value1()), TargetType::Friend, {{type, skill.Value2()}});
    };
}

// So many times the attack on top of each hit.
static BlowHook Imbued(DamageType type, int value = 1)
{
    return Add(type, [value](const GameSkill& skill, const Blow& blow)
               { return ValueOf(skill, value) * static_cast<float>(blow.attacker.GetAtk()); });
}

static auto InTurn(auto first, auto second)
{
    return [=](GameSkill& skill, auto& subject)
    {
        first(skill, subject);
        second(skill, subject);
    };
}

static BlowHook IfCritical(BlowHook hook)
{
    return [hook](GameSkill& skill, Blow& blow)
    {
        if (blow.damageInfo.isCritical)
            hook(skill, blow);
    };
}

// True the first time that it is asked in a battle.
static bool FirstTime(GameSkill& skill)
{
    if (skill.currentCD > 0)
        return false;
    skill.currentCD = std::numeric_limits<int>::max();
    return true;
}

static float LifeShare(const GameBattler& battler, float share)
{
    return share * static_cast<float>(battler.GetMaxHp());
}

static float CountOf(const GameBattler& battler, State state)
{
    return static_cast<float>(battler.GetStateCount(state));
}

// Strength in numbers

static float OthersOfItsSide(const GameBattler& owner, bool (*counts)(const GameBattler&))
{
    int count = 0;
    BattleField::EachAlive(owner, TargetType::Friend, [&](GameBattler& ally) { count += counts(ally); });
    return static_cast<float>(std::max(count - 1, 0));
}

static float PerFriend(const GameSkill& skill, const GameBattler& owner)
{
    return skill.Value1() * OthersOfItsSide(owner, [](const GameBattler&) { return true; });
}

static bool IsTrialMonk(const GameBattler& battler)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    return enemy && (enemy->index == EnemyIndex::试炼_武僧 || enemy->index == EnemyIndex::试炼_法僧);
}

static float PerMonk(const GameSkill& skill, const GameBattler& owner)
{
    return skill.Value2() * OthersOfItsSide(owner, IsTrialMonk);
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

static void CurseTheSlayer(GameSkill& skill, Blow& blow)
{
    if (BattleField::Current() && FirstTime(skill))
        blow.attacker.AddState(State::遗骨, {{DmgReduce, -skill.Value4()}});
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

static void Sting(GameSkill& skill, Blow& blow)
{
    if (blow.damageInfo.triggerEffect && stage::Random::Float() < skill.Value2())
        blow.target.AddState(State::中毒, Truncate(skill.Value1()));
}

static void Daze(GameSkill& skill, Blow& blow)
{
    if (blow.damageInfo.triggerEffect && stage::Random::Float() < skill.Value1())
        blow.target.AddState(State::眩晕);
}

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

static void Chill(GameSkill& skill, Blow& blow)
{
    if (stage::Random::Float() < skill.Value5() + skill.Value6() * CountOf(blow.target, State::潮湿))
        blow.target.AddState(State::冰冻);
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

static float SpiltBlood(const GameSkill& skill, const Blow& blow)
{
    return skill.Value1() +
           skill.Value2() * static_cast<float>(blow.attacker.GetMaxHp() - blow.attacker.GetHp());
}

static float BoilingBlood(const GameSkill& skill, const Blow& blow)
{
    return skill.Value1() * static_cast<float>(blow.attacker.GetAtk()) *
           ((1 - blow.attacker.GetHpRate()) / skill.Value2() + 1);
}

static float OfTheVictimsLife(const GameSkill& skill, const Blow& blow)
{
    return LifeShare(blow.target, skill.Value1());
}

static float OnTheWounded(const GameSkill& skill, const Blow& blow)
{
    return (1 - blow.target.GetHpRate()) / skill.Value1() * skill.Value2();
}

static float OnTheBleeding(const GameSkill& skill, const Blow& blow)
{
    return skill.Value2() * CountOf(blow.target, State::流血);
}

static float OnTheFullyMarked(const GameSkill& skill, const Blow& blow)
{
    const GameState* mark = blow.target.GetState(State::赤练印记);
    return mark && mark->Count() >= mark->maxCount() ? skill.Value4() : 0;
}

static float OnTheGuarded(const GameSkill& skill, const Blow& blow)
{
    return std::max(blow.target.GetDmgReduce() * skill.Value3(), 0.f);
}

static float WhileWet(const GameSkill& skill, const Blow& blow)
{
    return skill.Value2() * CountOf(blow.attacker, State::潮湿);
}

static void DevourRage(GameSkill& skill, Blow& blow)
{
    const int hunger = Round(skill.Value1());
    if (blow.target.GetRp() < hunger)
        blow.damageInfo.damage *= 1 + skill.Value2();
    blow.target.ReduceRp(hunger);
}

static BlowHook DevoursMana(int value)
{
    return [value](GameSkill& skill, Blow& blow)
    {
        blow.target.ReduceMp(Round(skill.Value1()));
        blow.damageInfo.damage *= 1 + (1 - blow.target.GetMpRate()) * ValueOf(skill, value);
    };
}

static void Cow(GameSkill& skill, Blow& blow)
{
    blow.target.ReduceRp(Round(skill.Value2()));
}

static SkillHooks Beguiles(Sex sex)
{
    const auto beguiled = [sex](const GameBattler& battler)
    {
        const auto* actor = dynamic_cast<const GameActor*>(&battler);
        return actor && actor->sex() == sex;
    };
    return {.MakeDamageNotifyStep2 = Raise([=](const GameSkill& skill, const Blow& blow)
                                           { return beguiled(blow.target) ? skill.Value1() : 0; }),
            .WillInjuredNotify = Raise([=](const GameSkill& skill, const Blow& blow)
                                       { return beguiled(blow.attacker) ? -skill.Value2() : 0; })};
}

static SkillHooks::Bonus InFrenzy(AttributeType type, int value)
{
    return {type, [value](const GameSkill& skill, const GameBattler& owner)
            {
                return owner.GetHpRate() < skill.Value1() ? ValueOf(skill, value) : 0;
            }};
}

// When it is struck

static float AgainstHeavyBlows(const GameSkill& skill, const Blow& blow)
{
    return blow.damageInfo.damage > LifeShare(blow.target, skill.Value1()) ? -skill.Value2() : 0;
}

static void FightAtBay(GameSkill& skill, Blow& blow)
{
    GameBattler& owner = blow.target;
    if (owner.GetHpRate() >= skill.Value1() || !FirstTime(skill))
        return;
    MakeHpRecover(owner, owner, LifeShare(owner, skill.Value2()));
    owner.AddState(State::顽抗, {{AtkAddition, skill.Value3()}, {DefAddition, skill.Value3()}});
}

static void NumbTheHand(GameSkill& skill, Blow& blow)
{
    if (stage::Random::Float() < skill.Value2())
        blow.attacker.AddState(State::石化皮肤减攻, {{AtkExtra, -skill.Value3()}});
}

// What comes back in answer to the splash isn't answered again, or two of a kind would never stop.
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

static OwnerHook RenewsShell(int value)
{
    return [value](GameSkill& skill, GameBattler& owner)
    {
        if (skill.currentCD > 0)
            return;
        if (const int lacking = Round(ValueOf(skill, value) - CountOf(owner, State::土龟盾)); lacking > 0)
            owner.AddState(State::土龟盾, lacking);
        skill.currentCD = skill.CD();
    };
}

// It strikes with its element, shields itself once when hard pressed, and is stronger behind the shield.
static SkillHooks AncientDemon(DamageType element, State shield)
{
    const auto shielded = [shield](const GameSkill& skill, const Blow& blow)
    {
        return blow.attacker.GetState(shield) ? skill.Value4() : 0;
    };
    const auto raiseShield = [shield](GameSkill& skill, Blow& blow)
    {
        if (blow.target.GetHpRate() < skill.Value2() && FirstTime(skill))
            blow.target.AddState(shield, Round(LifeShare(blow.target, skill.Value3())));
    };
    return {.MakeDamageNotifyStep1 = Imbued(element),
            .MakeDamageNotifyStep2 = Raise(shielded),
            .AfterInjuredNotify = raiseShield};
}

// The trials

// This value, and the next one for each degree of difficulty.
static float ByDifficulty(const GameSkill& skill, int value)
{
    return ValueOf(skill, value) +
           static_cast<float>(GameParty::partyData->level) * ValueOf(skill, value + 1);
}

static std::string TellMight(const GameSkill& skill)
{
    return "减伤增加" + CommonTools::GetPercentString(ByDifficulty(skill, 1)) + "，受到的灼烧伤害降低" +
           CommonTools::GetPercentString(ByDifficulty(skill, 3)) + "，且被冰冻后下一回合将免疫冰冻。";
}

static void NoteTheFrost(GameSkill& skill, GameBattler& owner)
{
    skill.tempValue = owner.GetState(State::冰冻) ? 1 : 0;
}

static void ShakeOffTheFrost(GameSkill& skill, GameBattler& owner)
{
    if (skill.tempValue == 1)
        owner.AddState(State::免疫冰冻);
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
            .RoundStartNotify = NoteTheFrost,
            .RoundEndNotify = ShakeOffTheFrost};
}

SkillFamily FoePassives()
{
    const SkillHooks shell{.BattlerStartNotify = RenewsShell(1), .RoundStartNotify = RenewsShell(1)};
    const auto winged = [](DamageType element) -> SkillHooks
    {
        return {.GetExtraAttr = {Innate(IgnoreDefPercent, 1)}, .MakeDamageNotifyStep1 = Imbued(element, 2)};
    };
    const SkillHooks fireDemon = AncientDemon(Fire, State::古魔火盾),
                     iceDemon = AncientDemon(Ice, State::古魔冰盾);
    return {
        {皮糙肉厚, {.AfterInjuredNotify = OnTheStruck(State::皮糙肉厚, {Up(DamageBlock, 1)})}},
        {激怒, {.AfterInjuredNotify = OnTheStruck(State::狼激怒, {Up(DmgAddition, 1)})}},
        {蝎毒Ⅰ, {.AfterMakeDamageNotify = Sting}},
        {蝎毒Ⅱ, {.AfterMakeDamageNotify = Sting}},
        {蝎毒Ⅲ, {.AfterMakeDamageNotify = Sting}},
        {鼠患, {.GetExtraAttr = {{AtkAddition, PerFriend}}}},
        {石化皮肤Ⅰ, {.GetExtraAttr = {Innate(DamageBlock, 1)}}},
        {石化皮肤Ⅱ, {.GetExtraAttr = {Innate(DamageBlock, 1)}}},
        {伏魔阵, {.GetExtraAttr = {{DmgReduce, PerFriend}}}},
        {圣主, {.BattlerStartNotify = ShelterTheFaithful, .BeKilledNotify = StunTheFaithful}},
        {熊_拍晕, {.AfterMakeDamageNotify = Daze}},
        {无视防御一, {.GetExtraAttr = {Innate(IgnoreDefBase, 1)}}},
        {无视防御二, {.GetExtraAttr = {Innate(IgnoreDefBase, 1)}}},
        {魔族血脉一, {.MakeDamageNotifyStep1 = Add(Physics, SpiltBlood)}},
        {魔族血脉二, {.MakeDamageNotifyStep1 = Add(Physics, SpiltBlood)}},
        {遗骨, {.BeKilledNotify = LeaveBones}},
        {海之力, {.MakeDamageNotifyStep1 = Imbued(Water)}},
        {乌合之众, {.AfterMakeDamageNotify = OnTheStruck(State::乌合之众, {Down(DefExtra, 1)})}},
        {帮主, {.BattlerStartNotify = OnItsSide(State::帮主, {Up(AtkAddition, 1), Up(DefAddition, 1)})}},
        {叠甲, {.RoundEndNotify = OnItself(State::叠甲, {Up(DefAddition, 1)})}},
        {玄龟光环, {.BattlerStartNotify = Radiates(State::玄龟光环, DmgReduce)}},
        {玄武, {.RoundEndNotify = OnItself(State::玄武叠甲, {Up(AtkAddition, 1), Up(DefAddition, 1)})}},
        {玄武分身, {.BeKilledNotify = ReturnToTheTortoise}},
        {山猿激怒, {.AfterInjuredNotify = OnTheStruck(State::山猿激怒, {Up(CriBase, 1), Up(CriDmgBase, 2)})}},
        {杀手,
         {.MakeDamageNotifyStep2 = Raise(OnTheBleeding),
          .AfterMakeDamageNotify = IfCritical(OnTheStruck(State::流血, {Down(HpRecoverBase, 1)}))}},
        {杀手头目, {.BattlerStartNotify = Radiates(State::杀手光环, CriBase)}},
        {毒蜘蛛, {.AfterMakeDamageNotify = EnvenomAfresh}},
        {顽抗一, {.AfterInjuredNotify = FightAtBay}},
        {顽抗二, {.AfterInjuredNotify = FightAtBay}},
        {异兽一, {.MakeDamageNotifyStep2 = DevourRage}},
        {异兽二, {.MakeDamageNotifyStep2 = DevourRage}},
        {正道, {.MakeDamageNotifyStep1 = Imbued(Real)}},
        {赤练蜘蛛,
         {.MakeDamageNotifyStep2 = Raise(OnTheFullyMarked),
          .AfterMakeDamageNotify =
              InTurn(Envenom, OnTheStruck(State::赤练印记, {Down(PoisonDmgReduce, 3)}))}},
        {凶兽一, {.MakeDamageNotifyStep2 = DevoursMana(2)}},
        {凶兽二, {.MakeDamageNotifyStep2 = DevoursMana(2)}},
        {土盾一, shell},
        {土盾二, shell},
        {龙宫虾兵, {.GetExtraAttr = {Innate(MagDmgReduce, 2)}, .MakeDamageNotifyStep1 = Imbued(Water)}},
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
        {战狂, {.GetExtraAttr = {InFrenzy(MovePointBase, 2), InFrenzy(DmgAddition, 3)}}},
        {尊者, {.WillInjuredNotify = Raise(AgainstHeavyBlows)}},
        {魔君, {.MakeDamageNotifyStep1 = Add(Real, OfTheVictimsLife)}},
        {魔功, {.MakeDamageNotifyStep2 = Raise(OnTheWounded)}},
        {贪敛, {.AfterMakeDamageNotify = Plunder}},
    };
}

SkillFamily TrialPassives()
{
    const BlowHook wets = OnTheStruck(State::潮湿),
                   deepens = OnTheStruck(State::中毒加深, {Down(PoisonDmgReduce, 3)});
    const SkillHooks ofTheSea{.MakeDamageNotifyStep1 = InTurn(Imbued(Water), wets)};
    const auto winged = [](DamageType element) -> SkillHooks
    {
        return {.GetExtraAttr = {Innate(IgnoreDefPercent, 1)},
                .MakeDamageNotifyStep1 = Imbued(element, 2),
                .MakeDamageNotifyStep2 = Raise(OnTheGuarded)};
    };
    SkillHooks fireDemon = AncientDemon(Fire, State::古魔火盾);
    fireDemon.AfterMakeDamageNotify = OnTheStruck(State::炎魔减抗, {Down(FireResist, 5)});
    const SkillHooks iceDemon = AncientDemon(Ice, State::古魔冰盾);
    SkillHooks iceLord = iceDemon;
    iceLord.MakeDamageNotifyStep2 = InTurn(iceDemon.MakeDamageNotifyStep2, Chill);
    return {
        {试炼之力1, MightOfTheTrial()},
        {试炼之力2, MightOfTheTrial()},
        {试炼之力3, MightOfTheTrial()},
        {皮糙肉厚_试炼,
         {.BattlerStartNotify = OnItsSide(State::野猪王光环, {Up(DmgReduce, 3), Up(DmgAddition, 4)}),
          .AfterInjuredNotify = OnTheStruck(State::皮糙肉厚, {Up(DmgAddition, 1), Up(DamageBlock, 2)}),
          .BeKilledNotify = LeaveTheHerd}},
        {激怒_试炼,
         {.AfterMakeDamageNotify = OnTheStruck(State::狼激怒易伤, {Down(DmgReduce, 2)}),
          .AfterInjuredNotify = OnTheStruck(State::狼激怒, {Up(DmgAddition, 1)})}},
        {蝎毒_试炼, {.AfterMakeDamageNotify = InTurn(Envenom, deepens)}},
        {鼠患_试炼, {.AfterMakeDamageNotify = OnTheStruck(State::鼠患减防, {Down(DefExtra, 2)})}},
        {石化皮肤_试炼, {.AfterInjuredNotify = NumbTheHand}},
        {教徒_试炼, {.AfterMakeDamageNotify = OnTheStruck(State::教徒减抗, {Down(FullResist, 1)})}},
        {伏魔阵武僧_试炼, {.GetExtraAttr = {Innate(PhyDmgReduce, 1), {DmgReduce, PerMonk}}}},
        {伏魔阵法僧_试炼, {.GetExtraAttr = {Innate(MagDmgReduce, 1), {DmgReduce, PerMonk}}}},
        {遗骨_试炼, {.BeKilledNotify = InTurn(LeaveBones, CurseTheSlayer)}},
        {雪猿_试炼,
         {.GetExtraAttr = {Innate(IgnoreDefPercent, 1)}, .MakeDamageNotifyStep2 = Raise(WhileWet)}},
        {魔族血脉1_试炼, {.MakeDamageNotifyStep1 = Add(Real, BoilingBlood)}},
        {魔族血脉2_试炼, {.MakeDamageNotifyStep1 = Add(Real, BoilingBlood)}},
        {海之力_试炼, ofTheSea},
        {海龟_试炼,
         {.BattlerStartNotify = Radiates(State::玄龟光环, MagDmgReduce),
          .RoundEndNotify = OnItself(State::玄武叠甲, {Up(AtkAddition, 3), Up(DefAddition, 3)}),
          .AfterMakeDamageNotify = wets}},
        {毒蜘蛛_试炼, {.AfterMakeDamageNotify = InTurn(EnvenomAfresh, deepens)}},
        {杀手_试炼,
         {.BattlerStartNotify = Radiates(State::杀手光环, CriBase),
          .AfterMakeDamageNotify =
              IfCritical(OnTheStruck(State::流血, {Down(HpRecoverBase, 3), Down(DmgReduce, 4)}))}},
        {土盾_试炼,
         {.BattlerStartNotify = InTurn(Radiates(State::龙龟光环一, PhyDmgReduce), RenewsShell(3))}},
        {凶兽_试炼, {.MakeDamageNotifyStep2 = InTurn(Cow, DevoursMana(3))}},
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
