#include "tasks/Bounties.h"

#include "Log.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/GameTaskType.h"
#include "config/registries/CityConfig.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "foundation/CommonTools.h"
#include "foundation/RandomSelectManager.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/Errand.h"
#include "tasks/TaskRewards.h"

namespace
{

using Kind = Bounties::Kind;
using Choices = std::vector<Errand::Choice>;

constexpr int indexesPerCity = 100;

struct Board
{
    CityIndex city{};
    Choices minions, elites, leaders, materials;
};

struct Orders
{
    int level = 0;
    Choices orders;
};

std::string Problem(const Board& board)
{
    const auto isFoe = [](const Errand::Choice& choice)
    {
        return GameEvent::KindOf(GameEventType{choice.number}) == GameEvent::Kind::Foes;
    };
    for (const Choices* foes : {&board.minions, &board.elites, &board.leaders})
        if (foes->empty() || !std::ranges::all_of(*foes, isFoe))
            return "minions, elites and leaders must each name foes of the map";
    const bool areItems =
        std::ranges::all_of(board.materials, [](const auto& choice) { return choice.items.size() == 1; });
    return board.materials.empty() || !areItems ? "materials: must name items" : "";
}

const Board* BoardOf(CityIndex city)
{
    static const auto boards = ReadTable<Board>("bounties",
                                                {{Key("city"), &Board::city},
                                                 {"minions", &Board::minions},
                                                 {"elites", &Board::elites},
                                                 {"leaders", &Board::leaders},
                                                 {"materials", &Board::materials}},
                                                Problem);
    const auto board = std::ranges::find(boards, city, &Board::city);
    return board == boards.end() ? nullptr : &*board;
}

const Choices& OrdersOf(CityIndex city)
{
    static const auto levels =
        ReadTable<Orders>("bounty_orders", {{Key("level"), &Orders::level}, {"orders", &Orders::orders}});
    static const Choices none;
    const auto level = std::ranges::find(levels, CityConfig::GetCityLevel(city), &Orders::level);
    return level == levels.end() ? none : level->orders;
}

const ReadAtStart atStart([] { BoardOf({}), OrdersOf({}); });

// By the name of the task.
CityIndex CityOf(GameTaskIndex taskIndex)
{
    const std::string_view name = NameOf(taskIndex);
    return Parse<CityIndex>(name.substr(0, name.find('_'))).value_or(CityIndex::Null);
}

// The task remembers the choice by its place in the list.
const Errand::Choice& Draw(GameTask& task, const Choices& choices)
{
    const std::size_t drawn = RandomSelectManager::GetRandomIndex(choices).value_or(0);
    task.subType = static_cast<int>(drawn);
    return choices[drawn];
}

std::string NameOfFoes(GameEventType foes)
{
    // Leaders have names of their own, by which the map knows them.
    const EnemyData* leader = EnemyGroup::GetEnemyGroup(foes, 0).LeaderEnemy();
    if (leader && leader->grade == EnemyGrade::BOSS)
        return (leader->mutantFlag ? "魔化·" : "") + leader->battlerName;
    const std::string name(NameOf(foes));
    return name.ends_with(possessedEnding) ? "魔化·" + name.substr(0, name.size() - possessedEnding.size())
                                           : name;
}

void FillInHunt(GameTask& task, EnemyGrade grade, const Choices& candidates)
{
    task.difficulty = static_cast<int>(grade);
    if (!task.initComplete)
        task.eventType = GameEventType{Draw(task, candidates).number};
    const std::string foes =
        CommonTools::GetColorTextString(EnemyGroup::GetEnemyColor(grade), NameOfFoes(task.eventType));
    task.title = "剿灭" + foes;
    task.discription =
        CityConfig::GetCityName(task.cityIndex) +
        (grade == EnemyGrade::BOSS ? "附近出现了令人闻风丧胆的" + foes + "作乱，请有能力的侠士前往将其剿灭！"
                                   : "附近出现" + foes + "作乱，请尽快前去剿灭！");
}

void FillInOrder(GameTask& task)
{
    if (!task.initComplete)
        task.subType = Draw(task, OrdersOf(task.cityIndex)).number;
    const EquipmentOrder order(task.subType);
    task.difficulty = order.difficulty;
    task.title = "收集" + CommonTools::GetColorTextString(GameConfig::GetItemColor(order.grade),
                                                          order.GetEquipmentTypeString(false));
    task.discription = "收集" + order.GetEquipmentString() + "。";
}

// The rarer the material, the less of it.
int CountOf(const GameItem& material, int difficulty)
{
    constexpr int counts[3][4] = {{10, 20, 30, 50}, {5, 10, 15, 25}, {1, 2, 3, 5}};
    return counts[std::clamp(material.grade(), 1, 3) - 1][difficulty];
}

void FillInCollection(GameTask& task, int difficulty, const Choices& materials)
{
    task.difficulty = difficulty;
    if (!task.initComplete)
    {
        const GameItemPtr material = MakeItem(Draw(task, materials).items.front().index);
        material->count = CountOf(*material, difficulty);
        task.taskItems = {material};
    }
    if (task.taskItems.empty())
        return;
    task.title = "收集" + task.taskItems.front()->ColorName();
    task.discription = "收集如下材料：";
}

// Its place and its treasure come from the dungeon in which it is found.
void FillInTreasureMap(GameTask& task)
{
    task.title = "藏宝图任务";
    task.discription = "根据藏宝图，找到埋藏的宝藏！追踪任务即可找到藏宝地点。";
    task.showRewards = false;
}

} // namespace

std::optional<GameTaskIndex> Bounties::IndexOf(CityIndex city, Kind kind)
{
    const auto first = Parse<GameTaskIndex>(CityConfig::GetCityName(city) + "_普通敌人");
    if (!first || !KindOf(*first))
        return std::nullopt;
    return GameTaskIndex{static_cast<int>(*first) + static_cast<int>(kind)};
}

std::optional<Kind> Bounties::KindOf(GameTaskIndex taskIndex)
{
    const CityIndex city = CityOf(taskIndex);
    if (GameTask::GetTaskType(taskIndex) != GameTaskType::Reward || !BoardOf(city) || OrdersOf(city).empty())
        return std::nullopt;
    return Kind{static_cast<int>(taskIndex) % indexesPerCity};
}

void Bounties::FillIn(GameTask& task)
{
    if (task.taskIndex == GameTaskIndex::藏宝图任务)
        return FillInTreasureMap(task);
    const std::optional<Kind> kind = KindOf(task.taskIndex);
    if (!kind)
    {
        stage::Log::Debug("任务城镇解析失败！", static_cast<int>(task.taskIndex));
        return;
    }
    task.cityIndex = CityOf(task.taskIndex);
    const Board& board = *BoardOf(task.cityIndex);
    switch (*kind)
    {
    case Kind::Minions:
        FillInHunt(task, EnemyGrade::Minion, board.minions);
        break;
    case Kind::Elites:
        FillInHunt(task, EnemyGrade::Elite, board.elites);
        break;
    case Kind::Leader:
        FillInHunt(task, EnemyGrade::BOSS, board.leaders);
        break;
    case Kind::Equipment:
        FillInOrder(task);
        break;
    default:
        FillInCollection(task, static_cast<int>(*kind) - static_cast<int>(Kind::Materials1), board.materials);
    }
    if (!task.initComplete)
        task.rewards = TaskRewards::OfBounty(task);
}
