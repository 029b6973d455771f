#include "Errors.h"
#include "Unit.h"
#include "battle/BattleField.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/StateConfig.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"

#include <gtest/gtest.h>

using enum AttributeType;
using enum StateIndex;

// The counts of a state's stacks, the oldest first.
static std::vector<int> Stacks(const GameBattler& unit, StateIndex index)
{
    std::vector<int> counts;
    if (const GameState* state = unit.GetState(index))
        for (const StateData& stack : state->stateDatas)
            counts.push_back(stack.count);
    return counts;
}

static StateObject& Kind(StateIndex index)
{
    return const_cast<StateObject&>(*StateConfig::getStateData(index));
}

// Gives a kind of state other rules for as long as it lives.
class Ruled
{
public:
    Ruled(StateIndex index, auto change) : kind(Kind(index)), before(kind) { change(kind); }
    ~Ruled() { kind = before; }

private:
    StateObject& kind;
    StateObject before;
};

TEST(States, AllAreDescribed)
{
    for (const StateIndex index : Members<StateIndex>())
    {
        const StateObject* kind = StateConfig::getStateData(index);
        ASSERT_TRUE(kind) << NameOf(index);
        EXPECT_FALSE(kind->iconSprite.empty()) << NameOf(index);
        EXPECT_EQ(kind->shieldType != ShieldType::Null,
                  kind->stateDescription.find("抵挡") != std::string::npos)
            << NameOf(index);
    }
}

TEST(States, ASecondOneRefreshesOrLiesBeside)
{
    Unit unit;
    unit.AddState(潮湿, 1);
    unit.AddState(潮湿, 2);
    EXPECT_EQ(Stacks(unit, 潮湿), std::vector{3});

    const Ruled beside(破风, [](StateObject& kind) { kind.overlayType = 1, kind.maxCount = 3; });
    unit.AddState(破风, 2);
    unit.AddState(破风, 2);
    EXPECT_EQ(Stacks(unit, 破风), (std::vector{1, 2})); // the oldest makes room
    unit.AddState(破风, 5);
    EXPECT_EQ(Stacks(unit, 破风), std::vector{3});
}

TEST(States, CountsGoFromTheOldestOn)
{
    const Ruled beside(破风, [](StateObject& kind) { kind.overlayType = 1, kind.maxCount = 0; });
    Unit unit;
    unit.AddState(破风, 2);
    unit.AddState(破风, 2);
    unit.ReduceStateCount(破风, 3);
    EXPECT_EQ(Stacks(unit, 破风), std::vector{1});
    unit.ReduceStateCount(破风, 4);
    EXPECT_FALSE(unit.GetState(破风));
}

TEST(States, AnAddThatLeavesNoCountLeavesNoState)
{
    Unit unit;
    unit.AddState(灼烧, 0);
    EXPECT_FALSE(unit.GetState(灼烧));
    unit.AddState(狮吼功护盾, 50);
    unit.AddState(狮吼功护盾, -20);
    EXPECT_EQ(unit.GetStateCount(狮吼功护盾), 30);
    unit.AddState(狮吼功护盾, -30);
    EXPECT_FALSE(unit.GetState(狮吼功护盾));
}

TEST(States, TheBonusIsForEachCount)
{
    const Ruled giving(神力符,
                       [](StateObject& kind) { kind.attributeEntries = {{AtkExtra, 1}}, kind.maxCount = 0; });
    Unit unit;
    unit.AddState(神力符, 3, {{AtkExtra, 10}});
    EXPECT_EQ(unit.GetAtk(), 33);
}

TEST(States, TheyEndAfterTheirRounds)
{
    struct Case
    {
        StateRemoveTiming timing;
        int duration;
        bool acted;
        int turns; // begun or ended, until it is gone
    };
    using enum StateRemoveTiming;
    const Case cases[] = {
        {RoundBegin, 2, false, 2},         {RoundBegin, 2, true, 2}, {RoundBeginNeedStart, 2, false, 2},
        {RoundBeginNeedStart, 2, true, 3}, {RoundEnd, 1, true, 1},   {RoundEndNeedStart, 1, true, 2}};
    for (const Case& c : cases)
    {
        const Ruled lasting(破风, [&](StateObject& kind)
                            { kind.duration = c.duration, kind.removeTiming = c.timing; });
        const bool atBegin = c.timing == RoundBegin || c.timing == RoundBeginNeedStart;
        Unit unit;
        unit.acted = c.acted;
        unit.AddState(破风);
        int turns = 0;
        for (; unit.GetState(破风) && turns < 9; turns++)
        {
            unit.UpdateStateRoundBeginOrEnd(!atBegin);
            unit.UpdateStateRoundBeginOrEnd(atBegin);
        }
        EXPECT_EQ(turns, c.turns) << NameOf(c.timing) << (c.acted ? " after acting" : "");
    }
}

TEST(States, OneOfSeveralAlikeEndsAlone)
{
    const Ruled parallel(破风, [](StateObject& kind) { kind.overlayType = 2, kind.duration = 2; });
    Unit unit;
    unit.AddState(破风);
    unit.UpdateStateRoundBeginOrEnd(true);
    unit.AddState(破风);
    unit.UpdateStateRoundBeginOrEnd(true);
    EXPECT_EQ(unit.stateList.size(), 1u);
}

TEST(States, WhoeverShowsOneHearsOfEachChange)
{
    const Ruled stacking(破风, [](StateObject& kind)
                         { kind.overlayType = 1, kind.maxCount = 0, kind.duration = 3; });
    Unit unit;
    const auto look = [&]
    {
        const GameState* state = unit.GetState(破风);
        return state ? std::pair(state->Count(), state->currentDuration()) : std::pair(0, 0);
    };
    std::pair<int, int> shown;
    const auto listening = unit.attributeChangeActions.Add([&] { shown = look(); });
    const auto arrive = [&]
    {
        unit.AddState(破风);
    };
    const auto pass = [&]
    {
        unit.UpdateStateRoundBeginOrEnd(true);
    };
    const std::tuple<const char*, std::function<void()>, std::pair<int, int>> changes[] = {
        {"a first stack", arrive, {1, 3}},
        {"one round less", pass, {1, 2}},
        {"a second stack", arrive, {2, 3}},
        {"more rounds", [&] { unit.SetStateDuration(破风, 5); }, {2, 5}},
        {"one round less for both", pass, {2, 4}},
        {"an ended stack", pass, {1, 3}},
        {"a stack taken off", [&] { unit.ReduceStateCount(破风, 1); }, {0, 0}}};
    for (const auto& [what, change, after] : changes)
    {
        change();
        EXPECT_EQ(look(), after) << what;
        EXPECT_EQ(shown, after) << what;
    }
}

TEST(States, SomeKeepOthersOff)
{
    Unit unit;
    unit.AddState(中毒, 3);
    unit.AddState(免疫毒); // drives out what was there
    EXPECT_FALSE(unit.GetState(中毒));
    unit.AddState(中毒, 3);
    EXPECT_FALSE(unit.GetState(中毒));
}

TEST(States, FrozenUnitsWaitATurn)
{
    Unit unit;
    unit.AddState(冰冻);
    EXPECT_FALSE(unit.CanAct() || unit.CanMove());
    unit.UpdateStateRoundBeginOrEnd(true);
    EXPECT_FALSE(unit.CanAct());
    unit.UpdateStateRoundBeginOrEnd(false);
    EXPECT_TRUE(unit.CanAct() && unit.CanMove());
}

TEST(States, FireAndPoisonHurtAtTheStartOfATurn)
{
    const struct
    {
        StateIndex state;
        int count;
        AttributeEntry reduction;
        int damage;
    } cases[] = {{灼烧, 2, {}, 60},
                 {灼烧, 2, {BurnDamageReduce, 1}, 0},
                 {中毒, 3, {PoisonDmgReduce, 0.5f}, 15},
                 {中毒, 1, {PoisonDmgReduce, 0.75f}, 2}}; // half a point goes to the even side
    for (const auto& c : cases)
    {
        Unit unit;
        unit.AddState(神力符, {c.reduction});
        unit.AddState(c.state, c.count);
        unit.RoundStartState();
        EXPECT_EQ(unit.GetHp(), 1000 - c.damage) << NameOf(c.state) << c.count;
    }

    GameEnemy boss(EnemyIndex::野猪王);
    const int life = boss.GetHp();
    boss.AddState(灼烧, 10);
    boss.RoundStartState();
    EXPECT_NEAR(life - boss.GetHp(), static_cast<float>(life) * 0.1f, 1);
}

TEST(States, ShieldsTakeBlows)
{
    Unit unit;
    const auto hit = [&](float damage)
    {
        DamageInfo info{.damage = damage};
        const auto states = unit.stateList;
        for (const auto& state : states)
            state->WillInjuredNotify2(unit, info);
        for (const auto& state : states)
            state->WillInjuredNotify3(unit, info);
        return info.damage;
    };
    unit.AddState(勇往无前护盾, 100);
    EXPECT_EQ(hit(30), 0);
    EXPECT_EQ(unit.GetStateCount(勇往无前护盾), 70);
    EXPECT_EQ(hit(90), 20);
    EXPECT_FALSE(unit.GetState(勇往无前护盾));

    unit.AddState(寒霜护盾, 2);
    unit.AddState(勇往无前护盾, 5);
    EXPECT_EQ(hit(9999), 0);
    EXPECT_EQ(hit(9999), 0);
    EXPECT_EQ(hit(9999), 9994);
}

TEST(States, SomeChangeBlowsByTheirValues)
{
    struct Case
    {
        StateIndex index;
        std::vector<float> values;
        float dealt, taken;
    };
    const Case cases[] = {
        {侠客增伤, {0.2f}, 120, 100},          {术士增伤, {0.2f}, 120, 100},
        {侠客减伤, {0.2f}, 100, 80},           {术士减伤, {1.5f}, 100, 0},
        {增伤易伤, {0.2f}, 100, 120},          {攻速易伤, {0.2f}, 100, 120},
        {贪欲伤害降低, {0.2f, 0.5f}, 50, 100}, {贪欲受伤增加, {0.2f, 0.5f}, 100, 150},
        {贪欲伤害降低, {0.2f}, 100, 100},      {爆伤易伤, {0.2f}, 100, 100},
    };
    for (const Case& each : cases)
    {
        GameState state(each.index);
        state.AddCount(1, nullptr, {}, each.values);
        DamageInfo dealt{.damage = 100}, taken{.damage = 100};
        state.MakeDamageNotifyStep2(dealt);
        state.WillInjuredNotify1(Unit(), taken);
        EXPECT_FLOAT_EQ(dealt.damage, each.dealt) << NameOf(each.index);
        EXPECT_FLOAT_EQ(taken.damage, each.taken) << NameOf(each.index);
    }
}

TEST(States, OnlyMenFallForTheFox)
{
    GameState mark(妖艳印记);
    mark.AddCount(1, nullptr, {}, {0.2f});
    const auto factor = [&](CharacterIndex attacker)
    {
        DamageInfo info{.damage = 100};
        mark.WillInjuredNotify1(GameActor(attacker), info);
        return info.damage;
    };
    EXPECT_FLOAT_EQ(factor(CharacterIndex::牛半山), 120);
    EXPECT_FLOAT_EQ(factor(CharacterIndex::凛月), 100);
}

TEST(States, TextsTellTheirNumbers)
{
    GameState mark(妖艳印记);
    mark.AddCount(1, nullptr, {}, {0.25f});
    EXPECT_EQ(mark.Description(), "心神被勾，受到男性角色攻击时伤害提高25%。");
    GameState bond(同心);
    bond.AddCount(1, nullptr, {{AtkAddition, 0.08f}, {DefAddition, 0.08f}}, {});
    EXPECT_EQ(bond.Description(), "与同伴心意相通，攻击+8%，防御+8%。");
}

TEST(States, TellWhatAllStacksGiveUnlessTheyTellItOfEach)
{
    const auto told = [](StateIndex index)
    {
        GameState state(index);
        for (const float strength : {42.f, 66.f})
            state.AddCount(1, nullptr, {{AtkExtra, strength}}, {});
        return state.Description();
    };
    EXPECT_EQ(told(攻击), "攻击+108");
    EXPECT_EQ(told(石化皮肤减攻), "震得虎口发麻，每层攻击+42。");
}

TEST(States, AShieldThatLastsUntilItIsSpentHasNoRounds)
{
    for (const StateIndex index : Members<StateIndex>())
        if (const StateObject& kind = *StateConfig::getStateData(index);
            kind.stateDescription.find("直到耗尽") != std::string::npos)
            EXPECT_EQ(kind.duration > 0, kind.stateDescription.find("消散") != std::string::npos)
                << NameOf(index);
}

TEST(States, AnUnknownOneIsLogged)
{
    const Errors errors;
    Unit unit;
    unit.AddState(StateIndex{9999});
    EXPECT_EQ(errors.said.size(), 1u);
    EXPECT_TRUE(unit.stateList.empty());
}

class Auras : public testing::Test
{
protected:
    Auras()
    {
        for (std::size_t i = 0; i < companions.size(); i++)
        {
            companions[i]->RecoverAll();
            field.SetBattlerTilemapPos(*companions[i], {static_cast<int>(i), 0});
        }
        field.aliveActorList = {companions[0].get(), companions[1].get(), companions[2].get()};
    }
    void Move(int who, int x)
    {
        field.SetBattlerTilemapPos(*companions[static_cast<std::size_t>(who)], {x, 0});
    }
    float Defence(int who) const { return companions[static_cast<std::size_t>(who)]->GetDefAddition(); }

    BattleField field;
    std::array<std::unique_ptr<GameActor>, 3> companions{std::make_unique<GameActor>(CharacterIndex::zud),
                                                         std::make_unique<GameActor>(CharacterIndex::萧凌云),
                                                         std::make_unique<GameActor>(CharacterIndex::顾梦瑶)};
};

TEST_F(Auras, ReachWhoeverStandsNear)
{
    companions[0]->AddHalo(佛光, 1, TargetType::FriendExceptSelf, {{DefAddition, 0.1f}});
    field.UpdateAllHalo();
    EXPECT_EQ(Defence(0), 0);
    EXPECT_FLOAT_EQ(Defence(1), 0.1f);
    EXPECT_EQ(Defence(2), 0);

    Move(1, 5);
    EXPECT_EQ(Defence(1), 0);
    Move(2, 1);
    EXPECT_FLOAT_EQ(Defence(2), 0.1f);
    companions[0]->SetHp(0);
    field.UpdateHalo(*companions[0]);
    EXPECT_TRUE(companions[2]->haloStateList.empty());
}

TEST_F(Auras, OneOfTwoComesBackWithItsBearer)
{
    const Ruled twice(佛光, [](StateObject& kind) { kind.maxCount = 0; });
    companions[0]->AddHalo(佛光, 2, TargetType::Friend, {{DefAddition, 0.1f}});
    companions[2]->AddHalo(佛光, 9, TargetType::Friend, {{DefAddition, 0.1f}});
    field.UpdateAllHalo();
    EXPECT_FLOAT_EQ(Defence(1), 0.2f);
    Move(1, 5);
    EXPECT_FLOAT_EQ(Defence(1), 0.1f);
    Move(1, 1);
    EXPECT_FLOAT_EQ(Defence(1), 0.2f);
}
