#include "story/StoryRuns.h"

namespace
{

using FirstChapters = StoryRuns;
using Event = SpecialEventIndex;
using Foes = GameEventType;

constexpr GridPos east{1, 0}, north{0, 1};

TEST_F(FirstChapters, TheFrontierRoad)
{
    const std::string met = "进入永安城=1 with(顾梦瑶) favor(牛半山)=0 favor(杨成)=0 ";
    Play({
        {.name = "the pass is shut",
         .given = "烈阳古城=2",
         .event = Event::禁止入关提示,
         .from = north,
         .endsAt = north},
        {.name = "the pass is open",
         .given = "烈阳古城=3",
         .event = Event::禁止入关提示,
         .from = north,
         .endsAt = GridPos{},
         .silent = true},
        {.name = "the valley too early",
         .event = Event::牛半山打劫,
         .from = east,
         .endsAt = east,
         .says = "先去永安城"},
        {.name = "the toll is paid",
         .given = met + "gold=500",
         .event = Event::牛半山打劫,
         .from = east,
         .answers = {"交出500两银子"},
         .then = "牛半山打劫=1 favor(牛半山)=30 favor(杨成)=30",
         .gold = -500,
         .endsAt = GridPos{}},
        {.name = "one tael short",
         .given = met + "gold=499",
         .event = Event::牛半山打劫,
         .from = east,
         .answers = {"交出500两银子"},
         .then = "牛半山打劫=0",
         .endsAt = east},
        {.name = "the robbers are beaten",
         .given = met,
         .event = Event::牛半山打劫,
         .from = east,
         .answers = {"要钱没有，要命一条！"},
         .fights = {Foes::牛半山},
         .then = "牛半山打劫=2 favor(牛半山)=0 favor(杨成)=30",
         .prestige = 80,
         .stars = 1,
         .endsAt = GridPos{}},
        {.name = "the robbers win",
         .given = met,
         .event = Event::牛半山打劫,
         .from = east,
         .answers = {"要钱没有，要命一条！"},
         .loses = {0},
         .fights = {Foes::牛半山},
         .then = "牛半山打劫=0",
         .endsAt = east},
        {.name = "too poor to be robbed",
         .given = met,
         .event = Event::牛半山打劫,
         .from = east,
         .answers = {"没有那么多钱"},
         .then = "牛半山打劫=0",
         .endsAt = east},
        {.name = "the paintings",
         .given = "蒋老板的字画=1 own(蒋三财)=1",
         .event = Event::蒋老板的字画,
         .then = "蒋老板的字画=2 has(珍藏的字画)=1",
         .says = "交给蒋三财"},
        {.name = "the boar is driven off",
         .given = "糟蹋庄稼的野猪=1 task(糟蹋庄家的野猪)",
         .event = Event::糟蹋庄稼的野猪,
         .fights = {Foes::野猪王},
         .then = "糟蹋庄稼的野猪=2",
         .says = "告知何林"},
        {.name = "the boar stays",
         .given = "糟蹋庄稼的野猪=1",
         .event = Event::糟蹋庄稼的野猪,
         .loses = {0},
         .fights = {Foes::野猪王},
         .then = "糟蹋庄稼的野猪=1"},
    });
}

} // namespace
