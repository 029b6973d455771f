#include "battle/Arena.h"

#include "Random.h"
#include "Scenes.h"
#include "Stage.h"
#include "battle/BattleManager.h"
#include "config/names/GameEventType.h"
#include "config/names/SceneIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/effects/RVTimer.h"
#include "model/GameActor.h"
#include "model/GameBattler.h"
#include "state/GameParty.h"

static constexpr float frame = 0.1f;

static void Settle()
{
    while (!stage::Scenes::Settled())
        stage::Stage::Frame(frame);
}

Arena::Arena(std::uint64_t seed)
{
    stage::Random::Seed(seed);
    for (const SceneIndex scene : Members<SceneIndex>())
        stage::Scenes::Describe(static_cast<int>(scene), {"nothing", [](stage::Object&) {}});
    GameParty::StartNewGame(0);
    Settle();
}

Arena::~Arena()
{
    GameParty::EndGame();
}

GameActor& Arena::Join(CharacterIndex who, int level)
{
    GameParty::StarPartyDic()[StarDiskIndex::出战人数Ⅰ] = 6;
    GameCharacter& character = *CharacterConfig::GetGameCharacter(who);
    GameParty::RecruitCharacter(character, false, false);
    character.actor()->level = level;
    character.actor()->RecoverAll();
    return *character.actor();
}

void Arena::Ask(Story::Enemies enemies, const Story::BattleMap& map)
{
    BattleManager::GotoBattleScene(enemies, map,
                                   [this](EventTriggerResult result) { results.push_back(result); });
}

BattleShow Arena::Show()
{
    return {BattlerAnimator::Of,
            [this](const std::vector<GameActor*>&, const GameRewards& rewards, const Action<>& closed)
            {
                spoils = rewards;
                RVTimer::StartDelay(0, [closed](RVTimerData&) { closed(); });
            }};
}

BattleCrtl& Arena::Enter(Story::Enemies enemies, const Story::BattleMap& map)
{
    Ask(enemies, map);
    return Prepare();
}

BattleCrtl& Arena::Prepare()
{
    Settle();
    battle = stage::Scenes::Root().AddChild("battle").Add<BattleCrtl>(Show());
    battle->BattlePrepare();
    return *battle;
}

namespace
{

struct OnOpenGround : BattleCrtl
{
    OnOpenGround(BattleShow show_, std::set<GridPos> walls_)
        : BattleCrtl(std::move(show_)), walls(std::move(walls_))
    {
    }
    bool PosPassable(GridPos pos) const override { return !walls.contains(pos); }

    std::set<GridPos> walls;
};

} // namespace

BattleCrtl& Arena::Stage(const std::vector<Companion>& party, const std::vector<Foe>& foes,
                         const Action<BattleCrtl&>& dress)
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

bool Arena::Cast(GameBattler& caster, const GameSkillPtr& skill, GridPos aimed)
{
    const auto cells = skill->skillData->GetTargetScope(&caster, caster.currentPos, aimed);
    const auto ended = std::make_shared<bool>(false);
    caster.UseSkill(*skill, battle->GetSkillTargetList(caster, *skill, cells), &battle->GetSquare(aimed),
                    [ended] { *ended = true; });
    return WaitFor([&] { return *ended; });
}

bool Arena::AwaitPlayer()
{
    return WaitFor([this] { return !battle || battle->battleEnd || battle->TakesCommands(); });
}

bool Arena::PassRound()
{
    battle->EndBattlersAction();
    return AwaitPlayer();
}

bool Arena::PlayOut()
{
    BattleCrtl::AutoBattle() = true;
    battle->AutoBattleSwitch();
    battle->BattleStart();
    const bool ended = WaitFor([this] { return !battle; }, 3600);
    BattleCrtl::AutoBattle() = false;
    return ended;
}

bool Arena::WaitFor(const std::function<bool()>& condition, float seconds)
{
    for (; !condition() && seconds > 0; seconds -= frame)
        stage::Stage::Frame(frame);
    return condition();
}

void Arena::Wait(float seconds)
{
    WaitFor([] { return false; }, seconds);
}
