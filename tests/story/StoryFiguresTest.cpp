#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "npc/GameCharacter.h"
#include "story/StoryRuns.h"

namespace
{

using StoryFigures = StoryRuns;
using enum CharacterIndex;
using Place = CityIndex;
using Foes = GameEventType;

TEST_F(StoryFigures, TheDemonLordsGate)
{
    const std::string shut = "with(紫夜) 广野原主线=1", told = "破界珠支线=1 task(寻找破界珠) region=0";
    const std::string besieged = "正魔恩怨=2 广野原主线=6 保护九黎城支线=1";
    Play({
        {.name = "the gate is left",
         .given = shut,
         .place = Place::九黎城,
         .knocks = true,
         .answers = {"暂时离开"},
         .then = "破界珠支线=0 region=0"},
        {.name = "the gate is forced",
         .given = shut,
         .place = Place::九黎城,
         .knocks = true,
         .answers = {"强行闯入"},
         .fights = {Foes::九黎城护卫},
         .then = told,
         .prestige = 500,
         .stars = 2},
        {.name = "the guards win",
         .given = shut,
         .place = Place::九黎城,
         .knocks = true,
         .answers = {"强行闯入"},
         .loses = {0},
         .fights = {Foes::九黎城护卫},
         .then = told},
        {.name = "the lord is saved",
         .given = besieged,
         .place = Place::九黎城,
         .knocks = true,
         .fights = {Foes::古魔寒獗},
         .then = "保护九黎城支线=2 region=0",
         .prestige = 1000,
         .stars = 3,
         .earns = AchievementID::申屠狂的遗愿},
        {.name = "the siege goes on",
         .given = besieged,
         .place = Place::九黎城,
         .knocks = true,
         .loses = {0},
         .fights = {Foes::古魔寒獗},
         .then = "保护九黎城支线=1 in(九黎城) region=0"},
        {.name = "he remembers the best days",
         .given = "保护九黎城支线=2",
         .place = Place::九黎城,
         .region = 1,
         .person = 呼延昭,
         .answers = {"对话"},
         .says = "不怨你",
         .before =
             []
         {
             Person(呼延昭).favorabilityMax = 300;
         }},
    });
}

TEST_F(StoryFigures, TheImmortalAndTheSkeleton)
{
    const auto immortal = [](StoryRun run)
    {
        run.place = Place::仙人居;
        run.person = 蓬莱仙人;
        run.answers = {"对话"};
        return run;
    };
    Play({
        immortal(
            {.name = "the sword is reforged",
             .given = "寻找轩辕剑=3 task(寻找轩辕剑) has(轩辕剑柄) has(轩辕剑身)",
             .then = "has(轩辕剑伪)=1 !has(轩辕剑柄) !has(轩辕剑身) 寻找轩辕剑=4 前往西蜀=1 task(前往西蜀)"}),
        immortal({.name = "the pupil's present",
                  .given = "寻找轩辕剑=4 取玄武甲片=4 with(付轻歌)",
                  .then = "has(仙灵宝衣)=1 付轻歌的礼物=1",
                  .earns = AchievementID::仙灵宝衣}),
        immortal({.name = "no pupil, no present",
                  .given = "寻找轩辕剑=4 取玄武甲片=4",
                  .then = "!has(仙灵宝衣)",
                  .says = "眉目"}),
        immortal({.name = "sent north",
                  .given = "魔劫降临主线=2 task(请教加固封印之法)",
                  .then = "魔劫降临主线=3 done(请教加固封印之法) task(加固魔渊封印)",
                  .endsAt = GridPos{},
                  .says = "神农鼎"}),
        {.name = "the skeleton's thanks",
         .given = "骷髅兵支线=7",
         .place = Place::南侯村,
         .person = 骷髅兵_李方平,
         .answers = {"对话"},
         .then = "骷髅兵支线=8 has(冥府玉牌)=1"},
        {.name = "he thanks but once",
         .given = "骷髅兵支线=8",
         .place = Place::南侯村,
         .person = 骷髅兵_李方平,
         .answers = {"对话"},
         .then = "!has(冥府玉牌)",
         .says = "投胎"},
    });
}

} // namespace
