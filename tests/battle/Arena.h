#pragma once

#include "Driver.h"
#include "Handle.h"
#include "battle/BattleCrtl.h"
#include "config/Names.h"
#include "foundation/telling/GameRewards.h"
#include "story/Deeds.h"

#include <functional>
#include <set>
#include <vector>

// A run that consists of battles only, fought without a window. All other scenes are empty.
//
//     Arena arena;
//     GameActor& hero = arena.Join(CharacterIndex::zud, 20);
//     BattleCrtl& battle = arena.Stage({{&hero, {0, 0}}}, {{EnemyIndex::郊狼, {1, 0}}});
//     arena.Cast(hero, hero.GetAttackSkill(), {1, 0});
//     arena.PlayOut();
class Arena
{
public:
    struct Companion
    {
        GameActor* actor;
        GridPos pos;
    };
    struct Foe
    {
        EnemyIndex kind;
        GridPos pos;
    };

    explicit Arena(std::uint64_t seed = 1);
    ~Arena();

    // Into the party and its line-up, which grows as needed.
    GameActor& Join(CharacterIndex who, int level = 1);

    // A battle as the game sets it up, in its formation step.
    BattleCrtl& Enter(Story::Enemies enemies, const Story::BattleMap& map = {});
    // The same for a battle for which the test itself has asked BattleManager.
    BattleCrtl& Prepare();
    // A battle of just these, on endless ground with `walls`. It has begun, and the party has the turn.
    // `dress` may change the units before.
    BattleCrtl& Stage(const std::vector<Companion>& party, const std::vector<Foe>& foes,
                      const Action<BattleCrtl&>& dress = {});

    // Any unit casts any skill, whoever's turn it is. The turn doesn't pass, and the fallen stay where they
    // are. False if the cast doesn't end.
    bool Cast(GameBattler& caster, const GameSkillPtr& skill, GridPos aimed);
    // Runs the game until the player can give commands again, or the battle is over. False if neither comes.
    bool AwaitPlayer();
    // Ends the party's turn, and lets the enemies take theirs. Answers as AwaitPlayer does.
    bool PassRound();
    // The computer plays both sides until the battle's scene is gone. False if that takes an hour.
    bool PlayOut();

    // Runs the game in long frames until the condition holds; false if it doesn't within so many seconds of
    // play.
    static bool WaitFor(const std::function<bool()>& condition, float seconds = 300);
    static void Wait(float seconds);

    stage::Driver driver;
    std::set<GridPos> walls; // for the next Stage
    stage::Handle<BattleCrtl> battle;
    std::vector<EventTriggerResult> results; // of the battles so far
    GameRewards spoils;                      // of the last victory

private:
    void Ask(Story::Enemies enemies, const Story::BattleMap& map);
    // Figures that show nothing, and a result that closes by itself.
    BattleShow Show();
};
