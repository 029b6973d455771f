// Holds the shipped map to what the story, the tasks and the people's words take for granted.

#include "Atlas.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/RandomEventMgrType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SpecialEventIndex.h"

#include "config/Table.h"
#include "config/registries/CityConfig.h"
#include "dungeon/Treasure.h"
#include "foundation/Numbers.h"

#include <gtest/gtest.h>

#include <deque>

using namespace atlas;
using stage::Rect;

namespace
{

constexpr GridPos east{1, 0}, north{0, 1}, west{-1, 0}, south{0, -1};

// When the party can first stand on each of these, or bump into it.
const std::pair<int, std::string_view> firstMet[] = {
    {1, "永安城 平安村 灵汐派 关外_树林1 关外_野猪洞 牛半山打劫 蒋老板的字画 糟蹋庄稼的野猪"},
    {2, "抚远镇 黄土村 关外_山寨 关外_树林2 关外_狼穴 关外_蝎子洞 禁止入关提示 北漠天星 古城遗迹"},
    {3, "泾阳城 长安城 张河村 落华寺 关中_树林 关中_石妖山洞 关中_圣天教 关中_圣天教密道 张河村密道 "
        "胡长老 潼关守卫"},
    {4, "关中_老鼠窝"},
    {6, "洛阳城 庐州城 齐州城 即墨城 南侯村 武义村 临海村 霁月谷 落霞山庄 中原_树林 中原_邪派据点 "
        "中原_将军墓 中原_魔族据点 中原_雪山洞窟 中原_熊窟 中原_浅滩漩涡 中原_黑袍尊者密道 "
        "逆天盟密道 发现魔族据点 中原桥一 中原桥二 中原古魔 断桥 骷髅兵 广野原结界"},
    {7, "中原_邪派总舵 逆天盟密道占位"},
    {9, "临安城 金陵城 抚州城 岳阳城 长乐村 青丘宫 江南_竹林 江南_帮派据点 江南_树林 江南_蜘蛛洞 "
        "江南_杀手据点 江南_罗刹堂密道 紫夜 黑袍尊者 云雾"},
    {10, "仙人居 江南_海湾漩涡 江南_海底漩涡 玄武 罗刹堂宝库 旋涡"},
    {11, "渝州城 西蜀_山洞 西蜀_上古遗迹 西蜀密道入口"},
    {12, "九黎城 茅草屋 西蜀_魔族据点 西蜀_蚩尤冢 西蜀密道出口 陆鼎天 魔渊旋涡"},
    {13, "永宁城 幽州城 碧原村 西蜀_魔渊 北荒_树林 北荒_赤练蜘蛛洞 北荒_遗迹 北荒_土龟洞 东海_龙宫 "
         "魔渊入口古魔 靠近魔渊提示 紫色晶石 绿色晶石 蓝色晶石 红色晶石 女娲石 荷叶桥 传送门1"},
    {15, "万年玄土龟"},
    {never, "阵眼1 阵眼2 阵眼3 阵眼4 阵眼5 阵眼6 阵眼7 阵眼8 阵眼9 传送门2"},
};

const Land& TheLand()
{
    return Land::Get();
}

std::vector<std::string> Words(std::string_view text)
{
    std::vector<std::string> words;
    ReadCell(text, words);
    return words;
}

std::vector<GridPos> TilesOf(const Rect& rect)
{
    std::vector<GridPos> tiles;
    for (int x = Round(rect.x); x < Round(rect.x + rect.width); ++x)
        for (int y = Round(rect.y); y < Round(rect.y + rect.height); ++y)
            tiles.push_back({x, y});
    return tiles;
}

bool IsOfTheStory(const Thing& thing)
{
    return thing.kind <= Thing::Special;
}

bool IsDry(GridPos pos)
{
    return TheLand().CanStand(pos, false);
}

bool IsRoad(GridPos pos)
{
    return TheLand().At(pos).block == Land::Block::路 || TheLand().At(pos).Bridge();
}

bool Within(int distance, GridPos centre, const std::function<bool(GridPos)>& is)
{
    for (int x = -distance; x <= distance; ++x)
        for (int y = std::abs(x) - distance; y <= distance - std::abs(x); ++y)
            if (is(centre + GridPos{x, y}))
                return true;
    return false;
}

Flood Without(std::string_view name)
{
    return Flood({.barred = [shut = At(name)](GridPos, GridPos to)
                  {
                      return to == shut;
                  }});
}

// 1 关外, 2 关中, 3 中原, 4 江南, 5 all beyond, 0 out of reach.
int TierOf(GridPos pos)
{
    const int stage = StageOf(pos);
    return stage <= 2 ? 1 : stage <= 4 ? 2 : stage <= 7 ? 3 : stage <= boat ? 4 : stage < never ? 5 : 0;
}

// How many free tiles a rectangle has. All of them must be in reach by a stage.
int RoomIn(const Rect& rect, int stage, const std::string& whose, float leastShare = 0.4f)
{
    int room = 0;
    std::optional<GridPos> late;
    for (const GridPos pos : TilesOf(rect))
        if (IsFree(pos))
        {
            ++room;
            late = StageOf(pos) > stage ? pos : late;
        }
    EXPECT_FALSE(late) << whose << " may lead to " << *late << ", which is out of reach then";
    EXPECT_GE(static_cast<float>(room), leastShare * rect.width * rect.height)
        << whose << " lacks room from " << rect.x << ", " << rect.y;
    return room;
}

// On foot, before there is a boat.
int FewestBridges(GridPos from, GridPos to)
{
    std::vector<char> seen(TheLand().Count());
    std::deque<std::pair<GridPos, int>> open{{from, 0}};
    while (!open.empty() && open.front().first != to)
    {
        const auto [pos, bridges] = open.front();
        open.pop_front();
        if (std::exchange(seen[TheLand().Number(pos)], true))
            continue;
        for (const GridPos step : steps)
            if (!TheLand().Holds(pos + step) || !IsDry(pos + step))
                continue;
            else if (TheLand().At(pos + step).Bridge() && !TheLand().At(pos).Bridge())
                open.emplace_back(pos + step, bridges + 1);
            else
                open.emplace_front(pos + step, bridges);
    }
    return open.empty() ? -1 : open.front().second;
}

// Its open neighbours don't join each other within the eight tiles around it.
bool IsNeck(GridPos pos, bool hasBoat)
{
    constexpr GridPos around[] = {{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}};
    const auto open = [&](int i)
    {
        return TheLand().CanStand(pos + around[i % 8], hasBoat);
    };
    int ways = 0;
    for (int i = 0; i < 8; i += 2)
        ways += open(i) && !(open(i + 1) && open(i + 2));
    return ways > 1;
}

} // namespace

TEST(Atlas, TheRimIsClosedAllRound)
{
    ASSERT_EQ(TheLand().Bounds(), (Rect{-65, -211, 400, 250}));
    for (const Rect side :
         {Rect{-65, -211, 400, 1}, {-65, 38, 400, 1}, {-65, -211, 1, 250}, {334, -211, 1, 250}})
        for (const GridPos pos : TilesOf(side))
            EXPECT_FALSE(TheLand().CanStand(pos, true)) << "one can walk off the map at " << pos;
}

TEST(Atlas, EverythingStandsOnceAndAlone)
{
    std::map<std::string, int> counts;
    std::set<GridPos> taken;
    for (const Thing& thing : Things())
    {
        ++counts[thing.name];
        EXPECT_TRUE(taken.insert(thing.pos).second) << thing.name << " shares " << thing.pos;
    }
    const auto expectOnce = [&](auto member)
    {
        EXPECT_EQ(counts[std::string(NameOf(member))], 1) << NameOf(member);
    };

    for (const CityIndex city : Members<CityIndex>())
        if (const auto pos = CityConfig::GetCityPos(city))
        {
            expectOnce(city);
            EXPECT_EQ(At(NameOf(city)), *pos) << NameOf(city) << " must stand where the table of cities says";
        }
    using enum SecretPlaceIndex;
    const std::set withoutEntrance{Null, 落华寺降魔阵, 中原_邪派密道, 西蜀_密道, 灵汐派_禁地};
    for (const SecretPlaceIndex dungeon : Members<SecretPlaceIndex>())
        if (dungeon < 魔界裂缝1_1 && !withoutEntrance.contains(dungeon))
            expectOnce(dungeon);
    for (const SpecialEventIndex event : Members<SpecialEventIndex>())
        if (event != SpecialEventIndex::逆天盟密道占位)
            expectOnce(event);
    for (const MapFixedEventType type : Members<MapFixedEventType>())
        if (type < MapFixedEventType::敌人_结尾 && !NameOf(type).ends_with("结尾") &&
            !NameOf(type).ends_with("起始"))
            expectOnce(type);
}

TEST(Atlas, WhatTheStoryFindsByItsTileIsThere)
{
    const std::pair<const char*, GridPos> tiles[] = {{"女娲石", {127, 28}},
                                                     {"魔渊入口古魔", {17, -116}},
                                                     {"紫夜", {237, -96}},
                                                     {"西蜀密道入口", {-4, -151}},
                                                     {"西蜀密道出口", {-11, -157}}};
    for (const auto& [name, pos] : tiles)
        EXPECT_EQ(At(name), pos) << name;
    for (const char* name : {"中原桥一", "中原桥二", "断桥", "荷叶桥"})
        EXPECT_TRUE(TheLand().At(At(name)).Bridge()) << name << " must stand on a bridge";
    for (const Thing& thing : Things())
        EXPECT_TRUE(thing.kind != Thing::Vortex || TheLand().At(thing.pos).water == Land::Water::浅水)
            << thing.name << " lies dry";
}

TEST(Atlas, TheStoryCanNeitherBeSkippedNorGetStuck)
{
    for (const auto& [stage, names] : firstMet)
        for (const std::string& name : Words(names))
            for (const Thing& thing : Things())
                EXPECT_TRUE(thing.name != name || StageOf(thing.pos) == stage)
                    << name << " is first met at stage " << StageOf(thing.pos) << ", not " << stage;
}

TEST(Atlas, ChestsFoesAndCropsLieInTheirOwnRegions)
{
    constexpr int cropTiers[] = {1, 3, 4, 5, 5};
    for (const Land::Fixed& fixed : TheLand().fixedEvents)
    {
        const int number = static_cast<int>(fixed.index);
        if (number >= 1500 && number < 2000)
            continue;
        const int tier = number >= 2000 ? cropTiers[number - 2000] : std::min(number % 1000 / 100 + 1, 5);
        EXPECT_EQ(TierOf(fixed.pos), tier) << NameOf(fixed.index) << " on " << fixed.pos;
    }
}

TEST(Atlas, GuardsCutOffWhatTheyGuard)
{
    for (const auto& [guard, guarded] : {std::pair{"魔渊旋涡", "西蜀_魔渊"},
                                         {"魔渊入口古魔", "西蜀_魔渊"},
                                         {"靠近魔渊提示", "魔渊入口古魔"},
                                         {"荷叶桥", "万年玄土龟"},
                                         {"发现魔族据点", "中原_魔族据点"},
                                         {"张河村密道", "关中_老鼠窝"}})
        EXPECT_FALSE(Without(guard).Reaches(At(guarded))) << "there is a way round " << guard;

    // The rats' path may never be found.
    const Flood withoutRats = Without("张河村密道");
    for (const Thing& thing : Things())
        if (IsOfTheStory(thing) && StageOf(thing.pos) != never && thing.name != "关中_老鼠窝" &&
            thing.name != "张河村密道")
        {
            EXPECT_TRUE(withoutRats.Reaches(thing.pos)) << thing.name << " lies behind the rats' tree";
        }
}

TEST(Atlas, NoFixedEnemyStandsInTheStorysWay)
{
    std::vector<char> foes(TheLand().Count());
    for (const Thing& thing : Things())
        foes[TheLand().Number(thing.pos)] = thing.kind == Thing::Enemy;
    for (const auto& [stage, names] : firstMet)
    {
        const Flood flood({.stage = std::min(stage, last),
                           .barred = [&](GridPos, GridPos to)
                           {
                               return foes[TheLand().Number(to)];
                           }});
        for (const std::string& name : Words(names))
            EXPECT_TRUE(stage == never || flood.Reaches(At(name)))
                << name << " can't be reached without a fight";
    }
}

TEST(Atlas, EntrancesAreDeadEndsThatOpenToTheSouth)
{
    for (const Thing& thing : Things())
    {
        if (thing.kind > Thing::Dungeon)
            continue;
        const GridPos before = thing.pos + south;
        SCOPED_TRACE(thing.name);
        EXPECT_EQ(StageOf(before), StageOf(thing.pos));
        EXPECT_EQ(Holds(before), thing.name == "西蜀_魔渊");
        if (!IsDry(thing.pos))
            continue;
        EXPECT_TRUE(IsDry(before) && !IsFree(before));
        for (const GridPos side : {east, north, west})
            EXPECT_FALSE(IsDry(thing.pos + side));
    }
}

TEST(Atlas, ThePartyIsPutDownOnOpenGround)
{
    for (const auto& [pos, stage] : {std::pair<GridPos, int>{{140, -38}, 7},
                                     {{-4, -151}, 11},
                                     {{-4, -152}, 11},
                                     {{-11, -157}, 12},
                                     {{-11, -158}, 12},
                                     {{83, 30}, 13},
                                     {{66, 29}, never}})
    {
        EXPECT_TRUE(IsDry(pos)) << pos;
        EXPECT_EQ(StageOf(pos), stage) << pos;
    }
}

TEST(Atlas, WhoTurnsThePartyBackStandsInALane)
{
    for (const auto& [name, whence] : {std::pair{"牛半山打劫", east},
                                       {"禁止入关提示", north},
                                       {"广野原结界", south},
                                       {"中原桥一", east},
                                       {"中原桥二", south}})
    {
        const GridPos pos = At(name), before = pos + whence, aside{whence.y, whence.x};
        SCOPED_TRACE(name);
        EXPECT_TRUE(IsDry(before) && IsDry(pos - whence) && !IsDry(pos + aside) && !IsDry(pos - aside));
        EXPECT_FALSE(IsFree(before) || Holds(before));
    }
}

TEST(Atlas, NothingHindersTheWalksOfTheStory)
{
    for (const GridPos pos : TilesOf({96, -83, 1, 20}))
        EXPECT_TRUE(IsDry(pos)) << "the border of 中原 at " << pos;
    for (const Rect way : {Rect{220, -104, 1, 4}, {220, -104, 26, 1}, {237, -104, 1, 8}})
        for (const GridPos pos : TilesOf(way))
            EXPECT_TRUE(IsDry(pos) && !IsFree(pos) && (!Holds(pos) || pos == At("金陵城")))
                << "the way to 紫夜 at " << pos;
}

TEST(Atlas, TheAmbushesCannotBeMissed)
{
    const auto goesRound = [](const char* from, const char* to, const char* ambush, GridPos heading)
    {
        const auto barred = [&, at = At(ambush)](GridPos here, GridPos there)
        {
            return there == at && there - here == heading;
        };
        return Flood({.stage = boat - 1, .from = At(from), .barred = barred}).Reaches(At(to));
    };
    EXPECT_FALSE(goesRound("落霞山庄", "洛阳城", "中原桥二", north));
    EXPECT_FALSE(goesRound("落霞山庄", "中原桥一", "中原桥二", north));
    EXPECT_FALSE(goesRound("落霞山庄", "洛阳城", "中原桥一", west));
    EXPECT_FALSE(goesRound("洛阳城", "即墨城", "中原桥一", east));
}

TEST(Atlas, PeopleTellTheWayRightly)
{
    const std::pair<GridPos, std::vector<const char*>> told[] = {
        {east,
         {"永安城 关外_树林1", "黄土村 关外_蝎子洞", "泾阳城 长安城", "洛阳城 南侯村", "南侯村 中原_魔族据点",
          "武义村 逆天盟密道", "临安城 仙人居", "岳阳城 罗刹堂宝库", "渝州城 西蜀_上古遗迹",
          "长安城 关中_圣天教", "长安城 潼关守卫", "武义村 中原_邪派总舵", "九黎城 西蜀_魔渊",
          "西蜀_魔渊 茅草屋", "碧原村 东海_龙宫"}},
        {north,
         {"抚远镇 黄土村", "平安村 关外_野猪洞", "张河村 关中_老鼠窝", "长安城 落华寺",
          "长安城 关中_圣天教密道", "洛阳城 武义村", "南侯村 中原_将军墓", "即墨城 中原古魔",
          "临安城 江南_竹林", "西蜀密道出口 九黎城"}},
        {west,
         {"永安城 抚远镇", "抚远镇 关外_狼穴", "黄土村 古城遗迹", "洛阳城 广野原结界",
          "岳阳城 江南_罗刹堂密道", "云雾 渝州城", "茅草屋 西蜀_魔渊", "碧原村 荷叶桥", "荷叶桥 万年玄土龟",
          "碧原村 北荒_赤练蜘蛛洞", "抚州城 江南_蜘蛛洞", "抚州城 岳阳城", "岳阳城 云雾", "幽州城 女娲石"}},
        {south,
         {"平安村 糟蹋庄稼的野猪", "抚远镇 泾阳城", "洛阳城 霁月谷", "即墨城 临安城", "岳阳城 江南_杀手据点",
          "幽州城 碧原村", "仙人居 玄武", "传送门2 阵眼9"}},
        {north + east, {"泾阳城 张河村", "洛阳城 即墨城", "九黎城 广野原结界"}},
        {north + west,
         {"永安城 关外_山寨", "永安城 平安村", "泾阳城 关中_石妖山洞", "洛阳城 中原_邪派据点",
          "长乐村 江南_帮派据点", "九黎城 西蜀_蚩尤冢"}},
        {south + east, {"南侯村 中原桥二", "泾阳城 关中_树林", "长安城 关中_圣天教", "抚州城 青丘宫"}},
        {south + west, {"灵汐派 永安城", "即墨城 落霞山庄", "渝州城 西蜀密道入口"}}};
    for (const auto& [heading, ways] : told)
        for (const char* way : ways)
        {
            const GridPos truly = At(Words(way)[1]) - At(Words(way)[0]);
            const double off = std::atan2(heading.x * truly.y - heading.y * truly.x,
                                          heading.x * truly.x + heading.y * truly.y);
            EXPECT_LE(std::abs(off) * 180 / stage::pi, 55) << way;
        }

    for (const char* near : {"关外_野猪洞 蒋老板的字画", "长安城 胡长老", "江南_杀手据点 黑袍尊者",
                             "中原_将军墓 骷髅兵", "洛阳城 中原桥一", "临海村 断桥"})
        EXPECT_TRUE(Within(28, At(Words(near)[0]),
                           [other = At(Words(near)[1])](GridPos pos) { return pos == other; }))
            << near;
    EXPECT_TRUE(Within(3, At("蒋老板的字画"),
                       [](GridPos pos) { return TheLand().At(pos).water == Land::Water::浅水; }));
    EXPECT_TRUE(Within(3, At("糟蹋庄稼的野猪"),
                       [](GridPos pos) { return TheLand().At(pos).block == Land::Block::田; }));
    EXPECT_EQ(FewestBridges(At("泾阳城"), At("长安城")), 2);
    EXPECT_EQ(FewestBridges(At("洛阳城"), At("庐州城")), 2);
    EXPECT_EQ(FewestBridges(At("洛阳城"), At("即墨城")), 2);
    EXPECT_GE(FewestBridges(At("南侯村"), At("中原_魔族据点")), 1);
}

TEST(Atlas, PlacesLieOnTheGroundOfTheirBattles)
{
    for (const auto& [terrain, names] : {std::pair{Terrain::Desert, "黄土村 关外_蝎子洞 古城遗迹 北漠天星"},
                                         {Terrain::Snow, "霁月谷 中原_雪山洞窟"},
                                         {Terrain::Waste, "西蜀_蚩尤冢 西蜀_魔渊 北荒_遗迹 北荒_土龟洞"},
                                         {Terrain::None, "永安城 永宁城"}})
        for (const std::string& name : Words(names))
            EXPECT_EQ(TheLand().TerrainAt(At(name)), terrain) << name;
}

TEST(Atlas, TasksOfACityLeadWhereThePartyCanGo)
{
    struct City
    {
        std::string name;
        std::vector<std::string> areas;
    };
    for (const City& city :
         ReadTable<City>("cities", {{"name", &City::name}, {"x"}, {"y"}, {"areas", &City::areas}}))
    {
        float room = 0, all = 0;
        for (const std::string& text : city.areas)
        {
            Rect area;
            ASSERT_EQ(std::sscanf(text.c_str(), "%f,%f,%f,%f", &area.x, &area.y, &area.width, &area.height),
                      4);
            room += static_cast<float>(RoomIn(area, StageOf(At(city.name)), "a task of " + city.name));
            all += area.width * area.height;
            EXPECT_TRUE(std::ranges::none_of(TilesOf(area),
                                             [](GridPos pos) { return IsFree(pos) && StageOf(pos) == 4; }))
                << "a task of " << city.name << " may lead behind the rats' tree";
        }
        EXPECT_GE(room, all * 0.55f) << city.name;
    }
}

// The words of one column, by the first cell of their row.
std::map<std::string, std::vector<std::string>> WordsOf(std::string_view name, std::string_view column)
{
    std::map<std::string, std::vector<std::string>> words;
    for (Table table(name); table.NextRow();)
        ReadCell(table.Cell(table.Place(column)), words[std::string(table.Cell(0))]);
    return words;
}

TEST(Atlas, BountiesAreSetOnFoesThatRoamNearby)
{
    auto regions = WordsOf("cities", "areas"), roaming = WordsOf("area_events", "foes");
    // In the region, or on its border, as the snow apes do south of 洛阳城.
    const auto roamsIn = [&](const std::string& foe, const std::string& region)
    {
        Rect rect;
        std::sscanf(region.c_str(), "%f,%f,%f,%f", &rect.x, &rect.y, &rect.width, &rect.height);
        for (const Land::Area& area : Land::Get().areas)
            if (area.rect.x <= rect.x + rect.width && rect.x <= area.rect.x + area.rect.width &&
                area.rect.y <= rect.y + rect.height && rect.y <= area.rect.y + area.rect.height)
                for (const std::string& met : roaming[std::string(NameOf(area.type))])
                    if (met.starts_with(foe + "*"))
                        return true;
        return false;
    };
    constexpr int common = 20; // by weight
    for (const auto& [city, wanted] : WordsOf("bounties", "minions"))
        for (const std::string& word : wanted)
        {
            const std::string foe = word.substr(0, word.find('*'));
            EXPECT_TRUE(
                std::stoi(word.substr(foe.size() + 1)) < common ||
                std::ranges::any_of(regions[city], [&](auto& region) { return roamsIn(foe, region); }))
                << foe << " is wanted in " << city << ", but never met there";
        }
}

TEST(Atlas, TreasuresAreBuriedWhereThePartyCanGo)
{
    // A dungeon of each land, and the stage that ends its chapter.
    using enum SecretPlaceIndex;
    const std::pair<SecretPlaceIndex, int> lands[] = {{关外_树林1, 2}, {关中_树林, 3},  {中原_树林, 7},
                                                      {江南_竹林, 10}, {西蜀_山洞, 12}, {北荒_树林, 13}};
    for (const auto& [dungeon, stage] : lands)
    {
        const std::vector<Rect> areas = TreasureAreas(SecretPlace(dungeon));
        EXPECT_FALSE(areas.empty()) << NameOf(dungeon);
        for (const Rect& area : areas)
            RoomIn(area, stage, "a treasure map");
    }
    const Rect wilds{-47, -133, 86, 44};
    RoomIn(wilds, last, "the hunt for 陆鼎天", 0.5f);
    for (const GridPos pos : TilesOf(wilds))
        ASSERT_TRUE(!IsFree(pos) || StageOf(pos) >= StageOf(At("九黎城"))) << pos << " isn't in 广野原";
}

TEST(Atlas, NoSingleEventCanPlugAWay)
{
    for (const GridPos pos : TilesOf(TheLand().Bounds()))
        if (IsFree(pos))
        {
            ASSERT_NE(StageOf(pos), never) << pos << " is never reached: mark it 无事件";
            ASSERT_FALSE(IsNeck(pos, false)) << pos << " is a neck: mark it 无事件";
        }
}

TEST(Atlas, RoadsLeadToAllThatMustBeFound)
{
    const auto byRoad = [](const char* from, int stage)
    {
        return Flood({.stage = stage,
                      .from = At(from),
                      .barred = [](GridPos, GridPos to)
                      {
                          return !IsRoad(to);
                      }});
    };
    const Flood fromHome = byRoad("灵汐派", last), inTheNorth = byRoad("永宁城", last);
    for (const Thing& thing : Things())
        if (thing.kind == Thing::Place && thing.name != "仙人居")
        {
            EXPECT_TRUE((StageOf(thing.pos) == 13 ? inTheNorth : fromHome).Reaches(thing.pos))
                << "no road leads to " << thing.name;
        }
    // The hero refuses to fight before he has been there.
    EXPECT_TRUE(byRoad("灵汐派", 1).Reaches(At("永安城")));

    for (const std::string& name :
         Words("蒋老板的字画 糟蹋庄稼的野猪 古城遗迹 胡长老 逆天盟密道 中原古魔 骷髅兵 中原_黑袍尊者密道 "
               "黑袍尊者 江南_罗刹堂密道 西蜀密道入口 北荒宝箱2"))
        EXPECT_TRUE(Within(3, At(name), IsRoad)) << name << " can't be seen from a road";
}

TEST(Atlas, RandomAreasLieInTheirRegionsAndHaveRoom)
{
    std::set<RandomEventMgrType> used;
    for (const Land::Area& area : TheLand().areas)
    {
        SCOPED_TRACE(area.name);
        used.insert(area.type);
        EXPECT_EQ(area.special, area.type == RandomEventMgrType::Type_6_0);
        EXPECT_TRUE(Round(area.rect.width) % 2 == 0 && Round(area.rect.height) % 2 == 0)
            << "its sides must be even";
        // The last type in the list of a region belongs to the next region.
        const int tier = (static_cast<int>(area.type) + 1) / 100 + 1;
        int room = 0;
        for (const GridPos pos : TilesOf(area.rect))
            if (IsFree(pos, area.canOnRiver))
            {
                ++room;
                ASSERT_TRUE(area.special ? TierOf(pos) != 0 : TierOf(pos) == tier)
                    << pos << " lies in another region";
            }
        EXPECT_GE(room, 10 * area.maxEventCount);
    }
    for (const RandomEventMgrType type : Members<RandomEventMgrType>())
        EXPECT_TRUE(used.contains(type) || NameOf(type).ends_with("END")) << "no area is of " << NameOf(type);
}

TEST(Atlas, AreasKeepThePlacesByWhichSavesKnowThem)
{
    const std::vector<std::string> first =
        Words("灵汐山下 永安北野 永安南野 永安东郊 黑风岭 抚远草原 狼原 漠北西 漠北东 泾阳北 泾阳南 "
              "两河间 鼠谷 长安郊 落华山 潼关道 洛阳郊 河北 秦岭南 总舵谷 南侯原 淮东 庐州郊 雪原西 "
              "雪原东 雪山 齐州郊 落霞岭 即墨岬 临海滩 金陵郊 临安郊 野狼岭 长乐山 楠木岭 抚州郊 岳阳郊 "
              "蜀道 东海 蜀东 渝州郊 九黎南 九黎郊 广野原 永宁郊 北荒南 北荒西 幽州郊 北海 魔劫关外 "
              "魔劫关中 魔劫中原西 魔劫中原东 魔劫江南 魔劫西蜀 魔劫广野原 魔劫北荒");
    ASSERT_GE(TheLand().areas.size(), first.size());
    for (std::size_t i = 0; i < first.size(); ++i)
        EXPECT_EQ(TheLand().areas[i].name, first[i]);
}
