#pragma once

#include "Driver.h"
#include "Random.h"
#include "Scenes.h"
#include "Stage.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleManager.h"
#include "config/names/GameEventType.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/effects/RVTimer.h"
#include "model/GameActor.h"
#include "model/GameBattler.h"
#include "state/GameParty.h"
#include "story/Deeds.h"

#include <set>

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

    explicit Arena(std::uint64_t seed = 1)
    {
        stage::Random::Seed(seed);
        for (const SceneIndex scene : Members<SceneIndex>())
            stage::Scenes::Describe(static_cast<int>(scene), {"nothing", [](stage::Object&) {}});
        GameParty::StartNewGame(0);
        Settle();
    }
    ~Arena() { GameParty::EndGame(); }

    // Into the party and its line-up, which grows as needed.
    GameActor& Join(CharacterIndex who, int level = 1)
    {
        GameParty::StarPartyDic()[StarDiskIndex::出战人数Ⅰ] = 6;
        GameCharacter& character = *CharacterConfig::GetGameCharacter(who);
        GameParty::RecruitCharacter(character, false, false);
        character.actor()->level = level;
        character.actor()->RecoverAll();
        return *character.actor();
    }

    // A battle as the game sets it up, in its formation step.
    BattleCrtl& Enter(Story::Enemies enemies, const Story::BattleMap& map = {})
    {
        Ask(enemies, map);
        return Prepare();
    }
    // The same for one that the test has asked BattleManager for itself.
    BattleCrtl& Prepare()
    {
        Settle();
        battle = stage::Scenes::Root().AddChild("battle").Add<BattleCrtl>(Show());
        battle->BattlePrepare();
        return *battle;
    }
    // A battle of just these, on endless ground with `walls`. It has begun, and the party has the turn.
    // `dress` may change the units before.
    BattleCrtl& Stage(const std::vector<Companion>& party, const std::vector<Foe>& foes,
                      const Action<BattleCrtl&>& dress = {})
    {
        Ask(GameEventType::强盗精英, {});
        Settle();
        battle = stage::Scenes::Root().AddChild("battle").Add<OnOpenGround>(Show(), walls);
        battle->enemyList.clear();
        for (const auto& [actor, pos] : party)
            battle->Place(*battle->actorList.emplace_back(actor), pos, Direction::Right);
        for (const auto& [kind, pos] : foes)
            battle->Place(*battle->enemyList.emplace_back(std::make_unique<GameEnemy>(kind)), pos,
                          Direction::Left);
        Run(dress, *battle);
        battle->BattleStart();
        return *battle;
    }

    // Any unit casts any skill, whoever's turn it is. The turn doesn't pass, and the fallen stay where they
    // are. False if the cast doesn't end.
    bool Cast(GameBattler& caster, const GameSkillPtr& skill, GridPos aimed)
    {
        const auto cells = skill->skillData->GetTargetScope(&caster, caster.currentPos, aimed);
        const auto ended = std::make_shared<bool>(false);
        caster.UseSkill(*skill, battle->GetSkillTargetList(caster, *skill, cells), &battle->GetSquare(aimed),
                        [ended] { *ended = true; });
        return WaitFor([&] { return *ended; });
    }
    // Until the player has a say again, or the battle is over.
    bool AwaitPlayer()
    {
        return WaitFor([this] { return !battle || battle->battleEnd || battle->TakesCommands(); });
    }
    // The party does nothing more, and the enemies take their turn.
    bool PassRound()
    {
        battle->EndBattlersAction();
        return AwaitPlayer();
    }
    // The computer plays both sides until the battle's scene is gone. False if that takes an hour.
    bool PlayOut()
    {
        BattleCrtl::AutoBattle() = true;
        battle->AutoBattleSwitch();
        battle->BattleStart();
        const bool ended = WaitFor([this] { return !battle; }, 3600);
        BattleCrtl::AutoBattle() = false;
        return ended;
    }

    // In long frames. False if it hasn't come true after so many seconds of the game.
    static bool WaitFor(const std::function<bool()>& condition, float seconds = 300)
    {
        for (; !condition() && seconds > 0; seconds -= frame)
            stage::Stage::Frame(frame);
        return condition();
    }
    static void Wait(float seconds)
    {
        WaitFor([] { return false; }, seconds);
    }

    stage::Driver driver;
    std::set<GridPos> walls;
    stage::Handle<BattleCrtl> battle;
    std::vector<EventTriggerResult> results; // of all battles so far
    GameRewards spoils;                      // of the last victory

private:
    static constexpr float frame = 0.1f;

    struct OnOpenGround : BattleCrtl
    {
        OnOpenGround(BattleShow show_, std::set<GridPos> walls_)
            : BattleCrtl(std::move(show_)), walls(std::move(walls_))
        {
        }
        bool PosPassable(GridPos pos) const override { return !walls.contains(pos); }

        std::set<GridPos> walls;
    };

    void Ask(Story::Enemies enemies, const Story::BattleMap& map)
    {
        BattleManager::GotoBattleScene(enemies, map,
                                       [this](EventTriggerResult result) { results.push_back(result); });
    }
    static void Settle()
    {
        while (!stage::Scenes::Settled())
            stage::Stage::Frame(frame);
    }
    // Figures that show nothing, and a result that closes by itself.
    BattleShow Show()
    {
        return {BattlerAnimator::Of,
                [this](const std::vector<GameActor*>&, const GameRewards& rewards, const Action<>& closed)
                {
                    spoils = rewards;
                    RVTimer::StartDelay(0, [closed](RVTimerData&) { closed(); });
                }};
    }
};
