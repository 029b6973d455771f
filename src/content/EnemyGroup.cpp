#include "content/EnemyGroup.h"

#include "Costume.h"
#include "Random.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/registries/EnemyConfig.h"
#include "content/EnemyData.h"
#include "foundation/CommonTools.h"
#include "model/GameEnemy.h"

#include <map>

namespace
{

using ::ReadCell;

// "野猪迅 野猪*2"
struct Company
{
    EnemyIndex enemy{};
    int count = 1;
};

bool ReadCell(std::string_view cell, Company& company)
{
    const std::size_t star = cell.find('*');
    return ReadCell(cell.substr(0, star), company.enemy) &&
           (star == cell.npos || (ReadCell(cell.substr(star + 1), company.count) && company.count > 0));
}

struct GroupRow
{
    GameEventType event{};
    int subType = 0;
    std::vector<Company> enemies;
    std::vector<std::string> looks;
};

using Groups = std::map<GameEventType, std::vector<EnemyGroup>>;

// Puts a line-up in its place among those of its event, or says why it can't go there.
std::string Enter(std::vector<EnemyGroup>& lineUps, const GroupRow& row)
{
    constexpr int lastSubType = 99;
    if (row.enemies.empty())
        return "names no enemies";
    if (row.subType < 0 || row.subType > lastSubType)
        return "subType: must be 0 to " + std::to_string(lastSubType);
    for (const std::string& look : row.looks)
        if (!stage::Costume::Exists(look))
            return "looks: dresses.tsv has no \"" + look + "\"";
    const auto place = static_cast<std::size_t>(row.subType);
    lineUps.resize(std::max(lineUps.size(), place + 1));
    for (const Company& company : row.enemies)
        lineUps[place].indexList.insert(lineUps[place].indexList.end(), company.count, company.enemy);
    lineUps[place].looks = row.looks;
    return "";
}

// Saves may point at a line-up that was left out: the next one stands in for it.
void FillGaps(std::vector<EnemyGroup>& lineUps)
{
    for (std::size_t next = lineUps.size(); next-- > 1;)
        if (lineUps[next - 1].indexList.empty())
            lineUps[next - 1] = lineUps[next];
}

Groups ReadGroups()
{
    Groups groups;
    ReadTable<GroupRow>("enemy_groups",
                        {{Key("event"), &GroupRow::event},
                         {Key("subType"), &GroupRow::subType},
                         {"enemies", &GroupRow::enemies},
                         {"looks", &GroupRow::looks}},
                        [&](const GroupRow& row) { return Enter(groups[row.event], row); });
    for (auto& [event, lineUps] : groups)
        FillGaps(lineUps);
    return groups;
}

} // namespace

std::span<const EnemyGroup> EnemyGroup::GetEnemyGroups(GameEventType eventType)
{
    static const Groups groups = ReadGroups();
    const auto found = groups.find(eventType);
    return found == groups.end() ? std::span<const EnemyGroup>() : found->second;
}

static const ReadAtStart atStart([] { EnemyGroup::GetEnemyGroups({}); });

const EnemyGroup& EnemyGroup::GetEnemyGroup(GameEventType eventType, int subType)
{
    static const EnemyGroup nobody;
    const auto groups = GetEnemyGroups(eventType);
    return groups.empty() ? nobody : groups[std::clamp(subType, 0, static_cast<int>(groups.size()) - 1)];
}

int EnemyGroup::GetRandomSubType(GameEventType eventType)
{
    return stage::Random::Int(static_cast<int>(GetEnemyGroups(eventType).size()));
}

const EnemyData* EnemyGroup::LeaderEnemy() const
{
    const EnemyData* leader = nullptr;
    for (const EnemyIndex index : indexList)
    {
        const EnemyData& enemy = EnemyConfig::GetEnemyData(index);
        if (!leader || enemy.grade > leader->grade)
            leader = &enemy;
    }
    return leader;
}

std::vector<std::unique_ptr<GameEnemy>> EnemyGroup::GetEnemyList() const
{
    std::vector<std::unique_ptr<GameEnemy>> enemies;
    for (const EnemyIndex index : indexList)
        enemies.push_back(std::make_unique<GameEnemy>(index));
    for (std::size_t i = 0; i < std::min(looks.size(), enemies.size()); ++i)
        enemies[i]->ownLook = looks[i];
    return enemies;
}

std::string EnemyGroup::GetEnemyGroupGradeName(float gradeFontSize) const
{
    const EnemyData* leader = LeaderEnemy();
    if (!leader)
        return "";

    const auto title = [&](const stage::Color& color, const std::string& rank)
    {
        return "<b>" + CommonTools::GetColorTextString(color, gradeFontSize, rank) + "</b>\n" +
               leader->battlerName;
    };
    if (leader->grade != EnemyGrade::Minion)
        return title(GetEnemyColor(leader->grade),
                     (leader->mutantFlag ? "魔化·" : "") + std::string(leader->GradeString()));
    return leader->mutantFlag ? title(GameConfig::GetItemColor(2), "魔化") : leader->battlerName;
}

stage::Color EnemyGroup::GetEnemyColor(EnemyGrade grade)
{
    return GameConfig::GetItemColor(grade == EnemyGrade::BOSS ? 5 : grade == EnemyGrade::Elite ? 3 : 1);
}
