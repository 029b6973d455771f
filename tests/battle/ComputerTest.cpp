#include "battle/ActionSearch.h"
#include "battle/Fighting.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "model/GameActor.h"

using enum CharacterIndex;

namespace
{

constexpr auto wolf = EnemyIndex::郊狼;

class Computer : public Fighting
{
protected:
    // What the computer would do with a skill of the selected companion.
    OptimalAction BestUseOf(const GameSkillPtr& skill)
    {
        ActionSearch search(*battle, *battle->selectBattler, battle->moveSquareList);
        const stage::RoutineRun run = battle->Owner().Run(search.Run());
        WaitFor([&] { return !run.Running(); });
        const auto found = std::ranges::find(search.optimalActionList, skill, &OptimalAction::skill);
        return found == search.optimalActionList.end() ? OptimalAction{} : *found;
    }
};

TEST_F(Computer, AnArcherKeepsAwayAndShootsTheWeakest)
{
    GameActor& archer = Join(洛羽, 10);
    Stage({{&archer, {0, 0}}}, {{wolf, {3, 0}}});
    const OptimalAction shot = BestUseOf(archer.GetAttackSkill());
    EXPECT_EQ(BattleField::GetTilemapDistance(shot.moveSquare, {3, 0}), archer.GetAttackDistanceMax());
    battle->Escape();

    Stage({{&archer, {0, 0}}}, {{wolf, {3, 0}}, {wolf, {3, 1}}, {wolf, {3, -1}}});
    Enemy(1).SetHp(1);
    EXPECT_EQ(BestUseOf(archer.GetAttackSkill()).selectSquare, Enemy(1).currentPos);
    archer.AddState(StateIndex::嘲讽, 1, &Enemy(2));
    EXPECT_EQ(BestUseOf(archer.GetAttackSkill()).selectSquare, Enemy(2).currentPos);
}

TEST_F(Computer, AGuardClosesInWhereThereIsRoom)
{
    GameActor& guard = Join(封玲露, 10);
    Stage({{&guard, {0, 0}}, {&hero, {1, 1}}}, {{wolf, {2, 0}}});
    EXPECT_EQ(BestUseOf(guard.GetAttackSkill()).moveSquare, (GridPos{2, -1}));
}

TEST_F(Computer, AnAxeStrikesAslantToo)
{
    GameActor& axeman = Join(牛半山, 10);
    walls = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    Stage({{&axeman, {0, 0}}}, {{wolf, {1, 1}}});
    EXPECT_EQ(BestUseOf(axeman.GetAttackSkill()).selectSquare, (GridPos{1, 1}));
}

TEST_F(Computer, AnAreaSkillGoesWhereMostStand)
{
    Stage({{&hero, {0, 0}}}, {{wolf, {-2, 0}}, {wolf, {6, 0}}, {wolf, {6, 2}}, {wolf, {7, 1}}});
    hero.SetRp(100);
    Enemy().SetHp(1);
    const GameSkillPtr skill = hero.GetSkill(SkillIndex::五灵剑阵);
    skill->currentCD = 0;
    EXPECT_EQ(BestUseOf(skill).targetList.size(), 3u);
}

TEST_F(Computer, WithNobodyInReachAFoeWalksRoundTheWall)
{
    for (int y = -30; y <= 5; y++)
        walls.insert({9, y});
    Stage({{&hero, {0, 0}}}, {{wolf, {10, 0}}});
    ASSERT_TRUE(PassRound());
    EXPECT_EQ(Enemy().currentPos, (GridPos{10, Enemy().GetMovePoint() / 10}));
}

TEST_F(Computer, TheMostPressingActionIsTaken)
{
    Stage({{&hero, {0, 0}}}, {{wolf, {1, 0}}});
    SkillData healing, single;
    healing.effectType = SkillEffectType::Recover;
    ASSERT_TRUE(ReadCell("25", single.rpCostList));
    const GameSkillPtr attack = hero.GetAttackSkill(), area = hero.GetSkill(SkillIndex::五灵剑阵),
                       heal = std::make_shared<GameSkill>(), dear = std::make_shared<GameSkill>();
    heal->skillData = &healing;
    dear->skillData = &single;
    GameBattler *const me = &hero, *const foe = &Enemy();
    const auto use = [](const GameSkillPtr& skill, std::vector<GameBattler*> targets)
    {
        return OptimalAction{skill, {}, {}, std::move(targets)};
    };

    const struct
    {
        const char* what;
        float life;
        int rage;
        std::vector<OptimalAction> actions;
        GameSkillPtr taken;
    } cases[] = {
        {"the healthy aren't healed", 0.6f, 0, {use(heal, {me})}, nullptr},
        {"the dying come first", 0.2f, 100, {use(area, {foe, foe, foe}), use(heal, {me})}, heal},
        {"the last target decides", 0.2f, 0, {use(heal, {me, foe})}, nullptr},
        {"two are worth an area skill", 1, 0, {use(attack, {foe}), use(area, {foe, foe})}, area},
        {"plenty of rage is spent", 1, 51, {use(attack, {foe}), use(dear, {foe})}, dear},
        {"and the last of it", 0.2f, 25, {use(attack, {foe}), use(dear, {foe})}, dear},
    };
    for (const auto& [what, life, rage, actions, taken] : cases)
        for (int draw = 0; draw < 20; draw++)
        {
            hero.SetHp(static_cast<int>(life * static_cast<float>(hero.GetMaxHp())));
            hero.SetRp(rage);
            EXPECT_EQ(SelectOptimalAction(hero, actions).value_or(OptimalAction{}).skill, taken) << what;
        }
    hero.AddState(StateIndex::嘲讽, 1, foe);
    EXPECT_EQ(SelectOptimalAction(hero, {use(heal, {me}), use(attack, {foe})})->skill, attack);
}

TEST_F(Computer, ASearchThatFailsCostsOnlyThatTurn)
{
    GameActor& archer = Join(洛羽, 10);
    Stage({{&hero, {0, 0}}, {&archer, {0, 1}}}, {{wolf, {1, 0}}});
    SkillData broken = *Enemy().GetAttackSkill()->skillData;
    broken.castingScope.maxDistance = 3;
    broken.hooks.GetDamageRate = [](auto&&...) -> std::vector<GameDamage>
    {
        throw std::runtime_error("no estimate");
    };
    Enemy().GetAttackSkill()->skillData = &broken;
    ASSERT_TRUE(PassRound());
    EXPECT_EQ(battle->round, 2);
    EXPECT_EQ(std::exchange(errors.said, {}).size(), 1u);
    EXPECT_NE(driver.Text("说明").find("异常：no estimate"), std::string::npos);
    battle->Owner().Destroy();
}

} // namespace
