#include "config/names/SecretPlaceLotType.h"
#include "dungeon/Loot.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLayout.h"
#include "foundation/ExpandMethod.h"
#include "foundation/Numbers.h"
#include "story/Condition.h"

using stage::Random;
using enum SecretPlaceLotType;

namespace
{

using Records = OrderedMap<GridPos, SecretPlaceLotData>;
using Kinds = std::vector<SecretPlaceLotType>;

struct StoryLot
{
    SecretPlaceIndex dungeon{};
    GridPos pos;
    GameTaskIndex task{};
    Condition when;
};

struct Mix
{
    std::vector<SecretPlaceIndex> dungeons;
    int eliteEvery = 0; // one in so many enemies is an elite; 0 for none
    Amount elites;      // besides those
    int bossChance = 0; // out of a hundred
    std::vector<Weighted<ItemIndex>> materials;
};

struct Tables
{
    std::vector<StoryLot> stories =
        ReadTable<StoryLot>("dungeon_stories", {{Key("dungeon"), &StoryLot::dungeon},
                                                {"x", &StoryLot::pos, &GridPos::x},
                                                {"y", &StoryLot::pos, &GridPos::y},
                                                {"task", &StoryLot::task},
                                                {Key("when"), &StoryLot::when}});
    std::vector<Mix> mixes = ReadTable<Mix>("dungeon_lots", {{Key("dungeons"), &Mix::dungeons},
                                                             {"eliteEvery", &Mix::eliteEvery},
                                                             {"elites", &Mix::elites},
                                                             {"bossChance", &Mix::bossChance},
                                                             {"materials", &Mix::materials}});
};

const Tables& All()
{
    static const Tables tables;
    return tables;
}

const ReadAtStart atStart([] { All(); });

const Mix* MixOf(SecretPlace place)
{
    for (const Mix& mix : All().mixes)
        if (place.IsAmong(mix.dungeons))
            return &mix;
    return nullptr;
}

void PlaceStoryLot(SecretPlace place, Records& records)
{
    for (const StoryLot& story : All().stories)
        if (story.dungeon == place.index && story.when.Holds())
        {
            records[story.pos] = {.type = 任务, .dataValue1 = static_cast<int>(story.task)};
            return;
        }
}

void Add(Kinds& kinds, SecretPlaceLotType kind, int count)
{
    kinds.insert(kinds.end(), static_cast<std::size_t>(std::max(count, 0)), kind);
}

void AddServices(Kinds& kinds, int count)
{
    static const std::vector<Weighted<SecretPlaceLotType>> services{
        {装备重铸, 10}, {魂石重铸, 10}, {装备盲盒, 5}, {魂石盲盒, 5}, {黑市商人, 10}};
    for (int i = 0; i < count; ++i)
        kinds.push_back(*DrawOneOf(services));
}

void AddEnemies(Kinds& kinds, const Mix& mix, int count)
{
    const int elites = (mix.eliteEvery > 0 ? count / mix.eliteEvery : 0) + mix.elites.Draw();
    const int bosses = Random::Int(100) < mix.bossChance ? 1 : 0;
    Add(kinds, 精英敌人, elites);
    Add(kinds, BOSS敌人, bosses);
    Add(kinds, 敌人, count - elites - bosses);
}

// At least one for each free lot; a small layout can't take them all.
Kinds DrawKinds(const Mix* mix, int freeLots, int allLots)
{
    const auto n = static_cast<float>(freeLots);
    const auto give = [](int spread)
    {
        return static_cast<float>(Random::Int(-spread, spread + 1));
    };
    Kinds kinds;
    const auto open = [&]
    {
        return freeLots - static_cast<int>(kinds.size());
    };
    AddServices(kinds, Truncate(Random::Float(0.07f * n, 0.08f * n + 0.5f)));
    Add(kinds, 篝火, Truncate(Random::Float(0.3f, 0.01f * n + 1)));
    Add(kinds, 材料, Truncate(0.2f * n + give(1)));
    Add(kinds, 增益, 4);
    Add(kinds, 恢复, allLots / 50 + 3);
    if (mix)
        AddEnemies(kinds, *mix, Truncate(0.3f * n + give(2)));
    Add(kinds, 随机奖励, std::min(Truncate(0.1f * n + 1), open()));
    Add(kinds, 随机事件, open());
    return kinds;
}

SecretPlaceLotType TakeOne(Kinds& kinds)
{
    const auto drawn = kinds.begin() + static_cast<std::ptrdiff_t>(ExpandMethod::RandomIndex(kinds));
    const SecretPlaceLotType kind = *drawn;
    kinds.erase(drawn);
    return kind;
}

SecretPlaceLotData RecordOf(SecretPlaceLotType kind, const Mix* mix)
{
    if (kind != 材料)
        return {.type = kind};
    if (const ItemIndex* material = mix ? DrawOneOf(mix->materials) : nullptr)
        return {.type = 材料, .dataValue1 = static_cast<int>(*material)};
    return {.type = 随机事件};
}

} // namespace

void SecretPlaceLayout::CreateLotDatas(SecretPlace place) const
{
    SecretPlaceInfo& info = place.Info();
    Records& records = info.lotDatas;
    info.unsavedLots.clear();
    if (!records.empty())
    {
        for (const Cell& cell : cells)
            if (!records.contains(cell.pos))
                info.unsavedLots[cell.pos] = {};
        return;
    }
    PlaceStoryLot(place, records);
    const auto isFree = [&](const Cell& cell)
    {
        return cell.painted == 空地 && !records.contains(cell.pos);
    };
    const Mix* mix = MixOf(place);
    Kinds kinds = DrawKinds(mix, static_cast<int>(std::ranges::count_if(cells, isFree)),
                            static_cast<int>(cells.size()));
    for (const Cell& cell : cells)
        if (!records.contains(cell.pos))
            records[cell.pos] = RecordOf(isFree(cell) ? TakeOne(kinds) : cell.painted, mix);
}
