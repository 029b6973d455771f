#include "skills/Cast.h"
#include "Bout.h"
#include "Figure.h"
#include "Files.h"
#include "Settings.h"
#include "config/SystemConfig.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "skills/patterns/Patterns.h"

#include <gtest/gtest.h>

using stage::Routine;

class Casts : public testing::Test
{
protected:
    Casts()
    {
        stage::Files::SetDataFolder(testing::TempDir() + "casts");
        stage::Settings::Reload();
        SystemConfig::SetBattleAccelerate(1);
    }
    ~Casts() override { SystemConfig::SetBattleAccelerate(1); }

    // A new bout, in which somebody has begun this performance against one foe.
    void Begin(std::function<Routine(Cast&)> performance)
    {
        bout.reset();
        bout = std::make_unique<Bout>();
        data.hooks.SkillStart = std::move(performance);
        caster = &bout->Caster({SkillIndex::剑气斩});
        foe = &bout->Foe({1, 0});
        caster->GetSkillList().front()->skillData = &data;
        bout->Begin(*caster, {1, 0});
    }

    stage::Driver driver;
    Errors errors;
    SkillData data;
    std::unique_ptr<Bout> bout;
    Fighter *caster = nullptr, *foe = nullptr;
};

static Routine HitAfterASecond(Cast& cast)
{
    co_await cast.Wait(1);
    cast.Deal({{cast.attack}});
}

TEST_F(Casts, EndOnceAMomentAfterThePerformanceAtTheBattlesSpeed)
{
    for (const int speed : {1, 2})
    {
        SystemConfig::SetBattleAccelerate(speed);
        Begin(HitAfterASecond);
        caster->AddState(StateIndex::神力符, {{AttributeType::AtkExtra, 500}});
        Bout::Pass(1.2f / speed);
        EXPECT_EQ(foe->combatStatistics.hurt, 100) << "by the attack that it began with";
        EXPECT_EQ(bout->ended, 0);
        Bout::Pass(0.24f / speed);
        EXPECT_EQ(bout->ended, 1);
        Bout::Pass(2);
        EXPECT_EQ(bout->ended, 1);
    }
}

static Routine FailInTheAir(Cast& cast)
{
    cast.Dash(cast.AimPlace(), {.seconds = 5});
    cast.HoldPose(true);
    co_await cast.Rise(2, 0.1f);
    throw std::runtime_error("a slip");
}

static Routine WaitForEver(Cast& cast)
{
    cast.Play("skill1");
    cast.HoldPose(true);
    co_await cast.Finish();
}

static Routine WaitForWhatIsMissing(Cast& cast)
{
    cast.Play("skill4");
    co_await cast.Cue(7);
    co_await cast.Show("没有/这种特效", {}).Cue(3);
    co_await cast.Repeat(0, 0.1f, [](int) { FAIL(); });
}

TEST_F(Casts, EndWhateverGoesWrongAndLeaveTheCasterOnItsCell)
{
    const struct
    {
        Routine (*performance)(Cast&);
        float seconds;
        std::size_t errors;
    } cases[] = {
        {nullptr, 0.4f, 0}, {FailInTheAir, 0.6f, 1}, {WaitForEver, 62, 1}, {WaitForWhatIsMissing, 2, 1}};
    for (const auto& c : cases)
    {
        errors.said.clear();
        Begin(c.performance);
        Bout::Pass(c.seconds);
        EXPECT_EQ(bout->ended, 1) << c.seconds;
        EXPECT_EQ(errors.said.size(), c.errors) << c.seconds;
        Bout::Pass(1);
        EXPECT_EQ(caster->animator->GetPosition(), Cast::Place({0, 0}));
        EXPECT_EQ(caster->animator->SkeletonTransfrom().position, stage::Vec3());
        EXPECT_FALSE(caster->animator->Playing());
    }
}

TEST_F(Casts, OutliveCasterAndTargets)
{
    Begin(HitAfterASecond);
    bout->Vacate(*caster);
    bout->fighters.pop_front();
    Bout::Pass(2);
    EXPECT_EQ(bout->ended, 1);
    EXPECT_EQ(foe->combatStatistics.hurt, 0);

    Begin(HitAfterASecond);
    bout->Vacate(*foe);
    bout->fighters.pop_back();
    Bout::Pass(2);
    EXPECT_EQ(bout->ended, 1);
    EXPECT_EQ(caster->combatStatistics.damage, 0);
    EXPECT_EQ(errors.said, std::vector<std::string>());
}

TEST_F(Casts, StopInABattleThatIsDecidedOrLeft)
{
    Begin(HitAfterASecond);
    bout->battleEnd = true;
    Bout::Pass(2);
    EXPECT_EQ(foe->combatStatistics.hurt, 0);
    EXPECT_EQ(bout->ended, 0);

    Begin(HitAfterASecond);
    const BattleField next;
    Bout::Pass(2);
    EXPECT_EQ(foe->combatStatistics.hurt, 0);
    EXPECT_EQ(bout->ended, 0);
}

TEST_F(Casts, WaitForWhatABlowCallsForth)
{
    data.hooks.AfterMakeDamageNotify = [](GameSkill&, Blow& blow)
    {
        if (Cast* cast = blow.GetCast(); blow.damageInfo.damage == 100)
            cast->When(cast->Wait(1), [cast] { cast->Deal({{7}}); });
    };
    Begin(HitAfterASecond);
    Bout::Pass(1.8f);
    EXPECT_EQ(bout->ended, 0);
    Bout::Pass(0.7f);
    EXPECT_EQ(foe->combatStatistics.hurt, 107);
    EXPECT_EQ(bout->ended, 1);
}

TEST_F(Casts, TeachTheCaster)
{
    data.maxLevel = 2;
    data.levelUpExpList = {100};
    data.expGainValue = 10;
    Begin(HitAfterASecond);
    caster->AddState(StateIndex::神力符, {{AttributeType::SkillExpAddition, 0.5f}});
    Bout::Pass(2);
    EXPECT_EQ(caster->GetSkillList().front()->exp, 15);
}

TEST_F(Casts, ShotsTellTheirPhasesForEachArrow)
{
    std::string phases;
    const auto note = [&](int phase)
    {
        phases += std::to_string(phase) + ":" + std::to_string(foe->combatStatistics.hurt) + " ";
    };
    Begin([&](Cast& cast)
          { return SheJian(cast, {{10}}, {"箭矢/箭矢1", "攻击特效/火1", "skill3", 10, 2, 1, note}); });
    Bout::Pass(4);
    EXPECT_EQ(phases, "0:0 1:0 2:10 0:10 1:10 2:20 ");
    EXPECT_EQ(bout->ended, 1);
}

TEST_F(Casts, StrikesLandWithTheirEffectOrWithTheHand)
{
    for (const bool effectDelay : {false, true})
    {
        Begin(
            [=](Cast& cast)
            {
                return SingleAttackSkill(cast, {{10}},
                                         {.effect = "攻击特效/火1", .effectDelay = effectDelay});
            });
        while (caster->animator->SkeletonTransfrom().Children().empty())
            Bout::Pass(0.02f);
        EXPECT_EQ(caster->animator->Played() > 0, effectDelay);
        EXPECT_EQ(foe->combatStatistics.hurt, 0);
        Bout::Pass(2);
        EXPECT_EQ(foe->combatStatistics.hurt, 10);
    }
}

// The bodies that casts move

TEST_F(Casts, BodiesFlinchUnlessTheyActOrAreFrozen)
{
    Bout field;
    Fighter& hero = field.Add({0, 0}, {}, true, "zud");
    BattlerAnimator& body = *hero.animator;
    const stage::Figure& figure = *body.SkeletonTransfrom().Find<stage::Figure>();
    const stage::Vec2 ahead{1, 0}, behind{-1, 0};
    body.ShowHurt(ahead);
    EXPECT_EQ(figure.Track(), "hurt");
    Bout::Pass(1);
    EXPECT_EQ(figure.Track(), "idle");
    body.ShowHurt(behind);
    EXPECT_EQ(figure.Track(), "stagger");
    Bout::Pass(1);

    body.Play("attack");
    body.ShowHurt(ahead);
    EXPECT_EQ(figure.Track(), "attack");
    hero.AddState(StateIndex::冰冻);
    Bout::Pass(1);
    body.ShowHurt(ahead);
    EXPECT_EQ(figure.Track(), "swim");
    hero.removeState(StateIndex::冰冻);
    EXPECT_EQ(figure.Track(), "idle");
}

TEST_F(Casts, BodiesWalkTheirPathAndReportTheirDeath)
{
    Bout field;
    Fighter& hero = field.Caster({});
    int arrived = 0, faded = 0;
    hero.animator->Walk({{1, 0}, {1, 1}, {0, 1}}, 1, [&] { arrived++; });
    Bout::Pass(1.1f);
    EXPECT_EQ(hero.GetTilemapPos(), (GridPos{1, 1}));
    EXPECT_EQ(arrived, 0);
    Bout::Pass(0.7f);
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(hero.animator->GetPosition(), Cast::Place({0, 1}));
    EXPECT_EQ(hero.direction, Direction::Left);

    hero.animator->SetDead([&] { faded++; });
    hero.animator->Owner().Destroy();
    Bout::Pass(1);
    EXPECT_EQ(faded, 1);
}
