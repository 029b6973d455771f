#include "battle/EnemySlots.h"

#include "Find.h"
#include "battle/BattleGrid.h"
#include "config/names/BattleGridIndex.h"
#include "content/EnemyData.h"

#include <algorithm>
#include <deque>
#include <map>

namespace
{

using Row = std::vector<const BattlerPosition*>;

struct Range
{
    int first, last;
};

// The enemies of one kind that still have no marker, each as a pointer to its entry in the result.
struct Group
{
    const EnemyData* kind;
    std::deque<const BattlerPosition**> waiting;

    void Take(Row& row, Row::iterator marker)
    {
        *waiting.front() = *marker;
        waiting.pop_front();
        row.erase(marker);
    }
};

// The rows of an index, the foremost first. Nullptr if every marker is a row of its own.
const std::vector<Range>* RangesOf(BattleGridIndex index)
{
    using enum BattleGridIndex;
    static const std::map<BattleGridIndex, std::vector<Range>> ranges{
        {BattleGrid_1_1, {{0, 4}, {5, 9}}},
        {BattleGrid_1_2, {{0, 4}, {5, 8}, {9, 11}}},
        {BattleGrid_1_3, {{0, 2}, {3, 5}, {6, 9}}},
        {BattleGrid_2_1, {{0, 4}, {5, 8}, {9, 13}}},
        {BattleGrid_2_2, {{0, 2}, {3, 6}, {7, 9}, {10, 13}}},
        {BattleGrid_2_3, {{0, 4}, {5, 7}, {8, 12}, {13, 15}}},
        {BattleGrid_2_4, {{0, 2}, {3, 6}, {7, 9}, {10, 13}}},
        {圣天教, {{0, 1}, {2, 4}, {5, 8}, {9, 9}}},
        {金陵城, {{0, 2}, {8, 10}, {3, 4}, {11, 12}, {5, 7}, {13, 15}}},
        {灵汐派5533, {{0, 4}, {8, 12}, {5, 7}, {13, 15}}},
    };
    return stage::Find(ranges, index);
}

Row RowOf(std::span<const BattlerPosition> markers)
{
    Row row;
    for (const BattlerPosition& marker : markers)
        row.push_back(&marker);
    return row;
}

std::vector<Row> RowsOf(BattleGridIndex index, std::span<const BattlerPosition> markers)
{
    std::vector<Row> rows;
    if (const std::vector<Range>* ranges = RangesOf(index))
        for (const auto [first, last] : *ranges)
            rows.push_back(RowOf({markers.begin() + first, markers.begin() + last + 1}));
    else
        for (const BattlerPosition& marker : markers)
            rows.push_back({&marker});
    return rows;
}

// The higher chooses first.
int Rank(const Group& group)
{
    using enum BattlerRole;
    static constexpr BattlerRole roles[]{游侠, 铁卫, 术士, 侠客, 刺客};
    const auto place = std::ranges::find(roles, group.kind->role) - roles;
    return 10 * static_cast<int>(group.kind->grade) - static_cast<int>(place);
}

// Takes markers evenly around the row's middle. An even number of enemies leaves the middle of an odd row
// free; of an odd number in an even row, one enemy is left over.
void TakeTheMiddle(Group& group, Row& row)
{
    const auto free = std::ssize(row), waiting = std::ssize(group.waiting);
    const auto count = free <= waiting ? free : waiting - (free % 2 == 0 ? waiting % 2 : 0);
    const bool gap = (free - count) % 2 != 0;
    const auto first = (free - count) / 2;
    for (int taken = 0; taken < count; ++taken)
        group.Take(row, row.begin() + first + (gap && taken >= count / 2 ? 1 : 0));
}

void LineUp(Group& group, std::vector<Row>& rows)
{
    std::vector<Row*> order;
    for (Row& row : rows)
        order.push_back(&row);
    if (group.kind->role == BattlerRole::游侠 || group.kind->role == BattlerRole::术士)
        std::ranges::reverse(order);

    for (Row* row : order)
        TakeTheMiddle(group, *row);
    for (Row* row : order)
        if (!group.waiting.empty() && !row->empty())
            group.Take(*row, row->begin());
}

// Who has no marker of their name takes one that is left: without a cell they would miss the battle.
void LineUpByName(std::vector<Group>& groups, Row free)
{
    for (Group& group : groups)
        while (!group.waiting.empty())
        {
            const auto own = std::ranges::find(free, NameOf(group.kind->index), &BattlerPosition::name);
            if (own == free.end())
                break;
            group.Take(free, own);
        }
    for (Group& group : groups)
        while (!group.waiting.empty() && !free.empty())
            group.Take(free, free.begin());
}

} // namespace

int EnemySlots::MarkersNeeded(BattleGridIndex index)
{
    const std::vector<Range>* ranges = RangesOf(index);
    return ranges ? std::ranges::max(*ranges, {}, &Range::last).last + 1 : 1;
}

std::vector<const BattlerPosition*> EnemySlots::Assign(BattleGridIndex index,
                                                       std::span<const BattlerPosition> markers,
                                                       std::span<const EnemyData* const> enemies)
{
    std::vector<const BattlerPosition*> assigned(enemies.size());
    std::vector<Group> groups;
    for (std::size_t i = 0; i < enemies.size(); ++i)
    {
        auto group = std::ranges::find(groups, enemies[i], &Group::kind);
        if (group == groups.end())
            group = groups.insert(group, {enemies[i], {}});
        group->waiting.push_back(&assigned[i]);
    }

    if (index == BattleGridIndex::自行设置)
    {
        LineUpByName(groups, RowOf(markers));
        return assigned;
    }
    std::ranges::stable_sort(groups, std::greater{}, Rank);
    std::vector<Row> rows = RowsOf(index, markers);
    for (Group& group : groups)
        LineUp(group, rows);
    return assigned;
}
