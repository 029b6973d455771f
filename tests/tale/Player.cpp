// What the player does wherever he is: reading, answering, and letting the computer fight.

#include "tale/Player.h"

#include "Keys.h"
#include "Label.h"
#include "Scenes.h"
#include "Templates.h"
#include "Time.h"
#include "battle/BattleCrtl.h"
#include "battle/BattleManager.h"
#include "battle/Captain.h"
#include "battle/Upkeep.h"
#include "config/SystemConfig.h"
#include "config/Table.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/SceneIndex.h"
#include "config/names/ShortcutType.h"
#include "config/registries/CityConfig.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "state/PartyPlace.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"
#include "story/CityPeople.h"
#include "story/Condition.h"
#include "story/SpecialEvent.h"
#include "tasks/GameTask.h"
#include "world/events/GameEventManager.h"
#include "world/screens/ActorController.h"

#include <ctime>
#include <filesystem>

using namespace stage;

namespace
{

constexpr const char *choice = "交互选择视图", *alert = "AlertCanvas", *victory = "战斗结算Canvas";

bool InBattle()
{
    return Scenes::Settled() && Scenes::Current() == static_cast<int>(SceneIndex::BattleScene);
}

bool IsVanishing(const GameEventPtr& event)
{
    return event->willRemove && event->spriteObj;
}

void PrintFighters(const BattleCrtl& battle)
{
    const auto print = [](const GameBattler& unit)
    {
        std::printf("          %s: life %d of %d, attack %d, defence %d, dealt %s\n", unit.Name().c_str(),
                    unit.GetHp(), unit.GetMaxHp(), unit.GetAtk(), unit.GetDef(),
                    std::to_string(unit.combatStatistics.damage).c_str());
    };
    for (const GameActor* fighter : battle.actorList)
        print(*fighter);
    for (const auto& foe : battle.enemyList)
        print(*foe);
}

} // namespace

Player::Player(Driver& driver_) : driver(driver_)
{
    constexpr float longestFrame = 0.1f;
    driver.frame = longestFrame;
    reader.decidesFights = false;
    reader.interjects = [this]
    {
        return Interject();
    };
    reader.watches = [this]
    {
        Proofread(reader.lines.back());
        Run(watches);
    };
}

// Steps

Player::Step::Step(Player& player_, std::string what, const Answers& answers)
    : player(player_), outerAnswers(std::exchange(player.answersLeft, {answers.begin(), answers.end()}))
{
    player.stepNumber += player.doing.empty();
    player.doing.push_back(std::move(what));
    if (player.traces)
        std::printf("%6.1f s, day %d: %s\n", static_cast<double>(std::clock()) / CLOCKS_PER_SEC,
                    GameParty::Time() / GameParty::stepPerDay, player.Whereabouts().c_str());
}

Player::Step::~Step()
{
    player.NoteFaults();
    player.answersLeft = std::move(outerAnswers);
    if (std::uncaught_exceptions() > 0)
        return;
    Run(player.watches);
    player.doing.pop_back();
}

void Player::Step::Done() const
{
    if (!player.answersLeft.empty() && player.expectsQuestions)
        throw Stuck("nobody has asked what " + player.answersLeft.front() + " would answer");
}

void Player::Do(const std::string& what, const Answers& answers, const std::function<void()>& deed)
{
    const auto once = [&]
    {
        const Step step(*this, what, answers);
        deed();
        step.Done();
    };
    if (!perseveres || !doing.empty())
        return once();
    const auto persevering = std::exchange(perseveres, {});
    persevering(once);
    perseveres = persevering;
}

bool Player::IsAtTheTask() const
{
    if (GameParty::InSecretPlace())
        return !improvises;
    const GridPos here = GameParty::Pos();
    const auto isMet = [&](const auto& event)
    {
        return dynamic_cast<const SpecialEvent*>(event.get()) && event->isActive() && !event->isPassable() &&
               std::abs(event->pos.x - here.x) + std::abs(event->pos.y - here.y) <= 1;
    };
    return std::ranges::any_of(FixedEvent::All(), isMet);
}

void Player::BeginChapter(std::string name)
{
    chapter = std::move(name);
    stepNumber = 0;
    doing.clear();
    improvises = waits = false;
}

std::string Player::Whereabouts() const
{
    std::string text = chapter + ", step " + std::to_string(stepNumber);
    for (const std::string& what : doing)
        text += ": " + what;
    return text;
}

void Player::NoteFaults()
{
    for (const std::string& line : std::exchange(log.said, {}))
        Note(line);
    const std::string toast = driver.Text("ToastCanvas");
    for (const char* trouble : {"异常", "失败", "缺失", "数目为0"})
        if (toast.find(trouble) != std::string::npos)
            Note(toast);
}

void Player::Proofread(const std::string& line)
{
    if (line.find_first_of("[]{}<>\\") != std::string::npos)
        Note("a mark shows raw in " + line);
}

// A scene that moves a story on must retell every task that speaks of it, and whoever is to be seen must
// wait where the log says.
void Player::ReadTheLog()
{
    for (const GameTaskPtr& task : GameParty::AcceptTasks())
    {
        if (task->IsRandomTask())
            continue;
        const std::string& text = task->discription;
        if (text != GameTask(task->taskIndex).discription)
            Note("the log still says " + text);
        if (!task->eventCharacter)
            continue;
        const auto town = WhereToMeet(task->eventCharacter->character);
        if (town && town != GameParty::CityIndex() && text.find(CityConfig::GetCityName(*town)) == text.npos)
            Note("the log doesn't send to " + CityConfig::GetCityName(*town) + ": " + text);
    }
}

void Player::Note(const std::string& fault)
{
    if (faults.empty())
    {
        const std::string picture = std::filesystem::temp_directory_path() / "fault.png";
        driver.TakePicture(picture);
        faults.push_back(Whereabouts() + ", as " + picture + " shows: " + fault);
    }
    else if (!faults.back().ends_with(fault))
        faults.push_back(Whereabouts() + ": " + fault);
}

void Player::Expect(std::string_view condition)
{
    const Step step(*this, "expect " + std::string(condition));
    Condition expected;
    if (!ReadCell(condition, expected))
        throw Stuck("that is no condition");
    if (!expected.Holds())
        throw Stuck("it isn't so");
}

// Playing on

void Player::PlayOn(const Answers& answers)
{
    const Step step(*this, "play on", answers);
    Settle();
    step.Done();
}

void Player::Settle()
{
    constexpr int mostStories = 100;
    reader.skips = skips;
    // A scene tells its own story a frame after another one has ended.
    for (int stories = 0, calmFrames = 0; calmFrames < 2; driver.Frames(1))
    {
        calmFrames = IsFree() ? calmFrames + 1 : 0;
        if (calmFrames > 0)
            continue;
        if (++stories > mostStories)
            throw Stuck("the game doesn't let him go on");
        if (!Interject() && !reader.Finish(driver) && Script::Running())
            throw Stuck("the story doesn't end");
    }
    ReadTheLog();
    if (regroups && std::exchange(regroupedAfter, battles.size()) < battles.size())
        regroups();
}

bool Player::IsFree() const
{
    if (!Scenes::Settled() || InBattle() || Script::Running() || ActorController::CheckUpdatePause())
        return false;
    if (improvises && Explorer::OpenScreen())
        return false;
    return !ActorController::Current() ||
           (Walker::IsFree() && std::ranges::none_of(GameEventManager::GetGameEvents(), IsVanishing));
}

// False if there is only something to read.
bool Player::Interject()
{
    NoteFaults();
    if (Object* question = driver.Find(alert))
        Answer(*question);
    else if (InBattle())
        FightBattle();
    else if (Object* options = driver.Find(choice))
        Answer(*options);
    else if (!picks.empty() && driver.Shows("物品选择"))
        PickItem();
    else if (driver.Shows("通关结算Canvas"))
        hand.Click(driver.Shows("下一页") ? "下一页" : "收卷");
    else if (driver.Shows("副本翻牌Canvas"))
        TurnCard();
    else
        return improvises && Improvise();
    return true;
}

void Player::Answer(Object& question)
{
    const std::vector<Object*> buttons = Hand::Buttons(question);
    if (Object* meant = answersLeft.empty() ? nullptr : Hand::ButtonSaying(question, answersLeft.front()))
    {
        answersLeft.pop_front();
        return hand.Click(*meant);
    }
    if (buttons.size() == 1)
        return hand.Click(*buttons.front());
    // Who has lost grows stronger before he tries again.
    if (Object* back = Hand::ButtonSaying(question, "回到之前"))
        return hand.Click(*back);
    // All who could break through have done so.
    if (Object* on = Hand::ButtonSaying(question, "不必等了"))
        return hand.Click(*on);
    if (!improvises || buttons.empty())
        throw Stuck("he has no answer to " + Hand::Captions(question));
    const bool leadsAway = Hand::ButtonSaying(question, "小游戏") || Hand::ButtonSaying(question, "重铸");
    hand.Click(leadsAway ? *buttons.back() : *buttons.front());
}

void Player::PickItem()
{
    const ItemIndex kind = picks.front();
    picks.pop_front();
    hand.ClickItem("物品", hand.ItemIn("物品", kind));
    hand.Click("确定");
}

// Once enough cards are turned, the return key closes the screen.
void Player::TurnCard()
{
    if (driver.Shows("牌背"))
        driver.Click("牌背");
    else
        driver.Press(keyReturn);
    driver.Wait(0.3f);
}

// The boon from which the whole party gains most: one that wards off blows, or fills them with rage.
void Player::PickBoon()
{
    const std::vector<Object*> slips = Hand::Buttons(hand.Find("BuffSelectCanvas"));
    for (const char* boon : {"减伤", "怒气恢复", "攻防", "防御", "伤害格挡", "物理减伤", "攻击", "初始怒气",
                             "暴击爆伤", "法术减伤", "侠客减伤", "刺客减伤", "侠客增伤", "攻速", "增伤"})
        for (Object* slip : slips)
            if (Bind<Label>(*slip, "名称").Plain() == boon)
                return hand.Click(*slip);
    hand.Click("选取");
}

bool Player::Improvise()
{
    const Object* screen = Explorer::OpenScreen();
    if (screen && driver.Shows("BuffSelectCanvas"))
        PickBoon();
    else if (screen && !(deals && deals()))
        driver.Press(keyEscape);
    return screen != nullptr;
}

void Player::Press(ShortcutType key)
{
    driver.Press(ShortcutKeyManager::GetShortcutKeys(key));
}

template <class Units>
static float LifeLeft(const Units& units)
{
    float left = 0, all = 0;
    for (const auto& unit : units)
    {
        left += static_cast<float>(unit->GetHp());
        all += static_cast<float>(unit->GetMaxHp());
    }
    return left / all;
}

void Player::FightBattle()
{
    constexpr float longest = 3600; // seconds
    const double began = Time::Now();
    const Handle<BattleCrtl> battle(Scenes::Root().FindBelow<BattleCrtl>());
    const float life = Upkeep::LifeLeft(), mana = Upkeep::ManaLeft();
    Battle fought{BattleManager::eventType};
    const auto listening = battle->decided.Add(
        [&](EventTriggerResult result)
        {
            fought.won = result == EventTriggerResult::BattleVictory;
            fought.rounds = battle->round;
            fought.foesLeft = LifeLeft(battle->enemyList);
            if (traces && !fought.won)
                PrintFighters(*battle);
        });
    driver.Wait(0.4f); // to see where he is
    if (!battle->battleStart)
        Press(ShortcutType::BattleStart);
    if (SystemConfig::BattleAccelerate() == 1)
        Press(ShortcutType::BattleSpeed);
    const auto leading = battle->roundStarted.Add([this] { BattleCrtl::AutoBattle() = !treats; });
    if (!treats && !BattleCrtl::AutoBattle())
        Press(ShortcutType::AutoBattle);
    const Captain captain{driver, treats};
    const auto isOver = [&]
    {
        return !battle || battle->battleEnd;
    };
    while (driver.WaitFor([&] { return isOver() || (treats && battle->TakesCommands()); }, longest) &&
           !isOver())
        leads ? captain.Lead(*battle) : captain.Support(*battle);
    if (!isOver())
        throw Stuck(Named("there is no end to the battle with", fought.foes));
    if (!driver.WaitFor([&] { return !battle || driver.Shows(victory); }))
        throw Stuck(Named("nothing follows the battle with", fought.foes));
    if (battle)
        driver.Press(keyReturn);
    driver.WaitFor([&] { return !battle; });
    battles.push_back(fought);
    if (traces)
        std::printf("          %s in %d rounds, %.0f seconds, after coming with %.0f %% life, %.0f %% mana\n",
                    Named(fought.won ? "beat" : "LOST to", fought.foes).c_str(), fought.rounds,
                    Time::Now() - began, 100 * life, 100 * mana);
}
