#include "Stage.h"
#include "config/names/AchievementID.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SpecialEventIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "state/PartyScenes.h"
#include "state/Playing.h"
#include "state/saves/GlobalDataManager.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/Deeds.h"
#include "story/StoryRuns.h"
#include "world/Land.h"
#include "world/Walker.h"

namespace
{

using LastChapters = StoryRuns;
using Event = SpecialEventIndex;
using Place = CityIndex;
using Foes = GameEventType;

constexpr GridPos east{1, 0}, north{0, 1}, south{0, -1};
const std::string friends = "with(顾梦瑶) with(封玲露) with(紫夜) ";

std::function<void()> IsOn(GridPos tile)
{
    return [tile]
    {
        EXPECT_TRUE(GameParty::isInWorldScene());
        EXPECT_EQ(GameParty::Pos(), tile);
    };
}

TEST_F(LastChapters, TheSearchForTheImmortal)
{
    const std::string at = friends + "task(海上寻仙) 海上寻仙=";
    Play({
        {.name = "a ship is needed", .given = at + "1", .place = Place::临安城, .then = "海上寻仙=2"},
        {.name = "the guild's street",
         .given = at + "4",
         .place = Place::金陵城,
         .then = "海上寻仙=4",
         .silent = true},
        {.name = "the ship is lent",
         .given = at + "4 has(商会信物)",
         .place = Place::金陵城,
         .knocks = true,
         .then = "海上寻仙=5 取玄武甲片=1 task(取玄武甲片) has(如意舟)=1 !has(商会信物)"},
        {.name = "the immortal",
         .given = at + "5",
         .place = Place::仙人居,
         .then = "海上寻仙=6 寻找轩辕剑=1 done(海上寻仙) task(寻找轩辕剑)",
         .endsAt = GridPos{}},
        {.name = "the great formation",
         .given = at + "6 九转乾坤阵=1",
         .place = Place::仙人居,
         .then = "九转乾坤阵=2",
         .says = "九处阵眼",
         .after = IsOn({66, 29})},
        {.name = "no business with foxes", .given = "寻找轩辕剑=3", .place = Place::青丘宫, .silent = true},
        {.name = "the fox's errand",
         .given = friends + "寻找轩辕剑=2",
         .place = Place::青丘宫,
         .then = "狐姥姥的委托=1 task(狐姥姥的委托) with(苏七七)"},
        {.name = "the fox's thanks",
         .given = friends + "寻找轩辕剑=2 狐姥姥的委托=5 task(狐姥姥的委托) with(苏七七) has(狐妖妖丹)",
         .place = Place::青丘宫,
         .then = "狐姥姥的委托=6 done(狐姥姥的委托) !with(苏七七) has(驻颜丹)=1 !has(狐妖妖丹)"},
        {.name = "the merchant is away", .given = "前往西蜀=1", .place = Place::抚州城, .then = "前往西蜀=2"},
    });
}

TEST_F(LastChapters, TheSeaAndTheWaterfall)
{
    const std::string afloat = "海上寻仙=5 ";
    Play({
        {.name = "the turtle sleeps",
         .given = afloat,
         .event = Event::玄武,
         .then = "取玄武甲片=0",
         .says = "快走"},
        {.name = "not ready for the turtle",
         .given = afloat + "取玄武甲片=1",
         .event = Event::玄武,
         .answers = {"还没准备好"},
         .then = "取玄武甲片=2"},
        {.name = "the turtle wins",
         .given = afloat + "取玄武甲片=1",
         .event = Event::玄武,
         .answers = {"准备好了"},
         .loses = {0},
         .fights = {Foes::玄武},
         .then = "取玄武甲片=2 !has(玄武甲片)"},
        {.name = "the turtle's plate",
         .given = afloat + "取玄武甲片=2",
         .event = Event::玄武,
         .answers = {"准备好了"},
         .fights = {Foes::玄武},
         .then = "取玄武甲片=3 has(玄武甲片)=1"},
        {.name = "no second plate",
         .given = afloat + "取玄武甲片=3",
         .event = Event::玄武,
         .then = "!has(玄武甲片)",
         .says = "已经赐给"},
        {.name = "the vault is locked",
         .given = afloat,
         .event = Event::罗刹堂宝库,
         .then = "罗刹堂宝物=0",
         .says = "锁眼"},
        {.name = "the vault opens",
         .given = afloat + "has(宝库钥匙)",
         .event = Event::罗刹堂宝库,
         .then = "罗刹堂宝物=1 !has(宝库钥匙) has(灵血丹)=2 has(罗刹炼狱甲)=1",
         .gold = 10000,
         .stars = 3,
         .earns = AchievementID::罗刹堂宝藏},
        {.name = "the vault is empty",
         .given = afloat + "has(宝库钥匙) 罗刹堂宝物=1",
         .event = Event::罗刹堂宝库,
         .silent = true},
    });
}

TEST_F(LastChapters, TheRoadToTheWest)
{
    const std::string at = friends + "with(唐风) with(唐果) with(唐彬) task(前往西蜀) 前往西蜀=";
    const std::vector both{Foes::黑袍尊者, Foes::江南古魔炎};
    Play({
        {.name = "the black robe escapes",
         .given = at + "4",
         .event = Event::黑袍尊者,
         .fights = both,
         .then = "前往西蜀=6",
         .prestige = 1000,
         .stars = 6},
        {.name = "the robe wins",
         .given = at + "4",
         .event = Event::黑袍尊者,
         .from = east,
         .loses = {0},
         .fights = {Foes::黑袍尊者},
         .then = "前往西蜀=4",
         .endsAt = east},
        {.name = "the fire lord wins",
         .given = at + "4",
         .event = Event::黑袍尊者,
         .loses = {1},
         .fights = both,
         .then = "前往西蜀=6",
         .prestige = 500,
         .stars = 3},
        {.name = "the fog stays",
         .given = at + "6",
         .event = Event::云雾,
         .from = north,
         .then = "驱散云雾=0",
         .endsAt = north},
        {.name = "the fog lifts",
         .given = at + "7",
         .event = Event::云雾,
         .from = north,
         .then = "驱散云雾=1"},
        {.name = "the escort goes home",
         .given = at + "7",
         .place = Place::渝州城,
         .then =
             "前往西蜀=8 前往九黎城=1 done(前往西蜀) task(薛万财备货) !with(唐风) !with(唐果) !with(唐彬)",
         .says = "混沌魔气"},
    });
}

TEST_F(LastChapters, ThePassageAndTheBarrier)
{
    const auto isInside = []
    {
        ASSERT_TRUE(GameParty::InSecretPlace());
        EXPECT_EQ(GameParty::SecretPlaceData()->index, SecretPlaceIndex::西蜀_密道);
    };
    const std::string war = friends + "广野原主线=5 task(阻止魔族交战)";
    Play({
        {.name = "only a rock face",
         .given = "前往九黎城=1",
         .event = Event::西蜀密道入口,
         .then = "西蜀密道=0",
         .endsAt = south},
        {.name = "the passage can wait",
         .given = "前往九黎城=2",
         .event = Event::西蜀密道入口,
         .answers = {"暂不进入"},
         .then = "西蜀密道=1",
         .endsAt = south},
        {.name = "into the passage",
         .given = "前往九黎城=2",
         .event = Event::西蜀密道入口,
         .answers = {"立即进入"},
         .after = isInside},
        {.name = "the passage stands open",
         .given = "西蜀密道=1",
         .event = Event::西蜀密道入口,
         .after = isInside},
        {.name = "through the passage",
         .given = "西蜀密道=2",
         .event = Event::西蜀密道入口,
         .after = IsOn({-11, -157})},
        {.name = "back through the passage",
         .given = "西蜀密道=2",
         .event = Event::西蜀密道出口,
         .after = IsOn({-4, -151})},
        {.name = "the barrier from the north",
         .event = Event::广野原结界,
         .from = north,
         .endsAt = north,
         .says = "广野原"},
        {.name = "the barrier from the south",
         .event = Event::广野原结界,
         .from = south,
         .endsAt = south,
         .says = "中原"},
        {.name = "the slaughter goes on",
         .given = war,
         .event = Event::广野原结界,
         .loses = {0},
         .fights = {Foes::广野原呼延昭},
         .then = "广野原主线=5 魔劫降临主线=0",
         .endsAt = south},
        {.name = "the armies part",
         .given = war,
         .event = Event::广野原结界,
         .fights = {Foes::广野原呼延昭},
         .then = "广野原主线=6 魔劫降临主线=1 done(阻止魔族交战) task(回霁月谷取寻魔盘)",
         .prestige = 800,
         .stars = 3},
    });
}

TEST_F(LastChapters, TheDemonsCity)
{
    const std::string told = "魔劫降临主线=6 正魔恩怨=1 task(阻止洛阳正魔大战) ";
    Play({
        {.name = "among demons",
         .given = friends + "前往九黎城=2 task(前往九黎城)",
         .place = Place::九黎城,
         .then = "前往九黎城=3 广野原主线=1 done(前往九黎城) task(开启魔渊封印)"},
        {.name = "news of war",
         .given = friends + "广野原主线=4 task(返回九黎城)",
         .place = Place::九黎城,
         .then = "广野原主线=5 done(返回九黎城) task(阻止魔族交战)"},
        {.name = "the bargain",
         .given = friends + "魔劫降临主线=5 task(加固魔渊封印) has(女娲石) has(神农鼎)",
         .place = Place::九黎城,
         .then = told + "done(加固魔渊封印) has(女娲石) has(神农鼎)"},
        {.name = "no seal to mend",
         .given = friends + "魔劫降临主线=5",
         .place = Place::九黎城,
         .then = told + "!done(加固魔渊封印)"},
        {.name = "the raid is stopped",
         .given = "正魔恩怨=2 最终决战=5",
         .place = Place::九黎城,
         .fights = {Foes::冰魔_魔},
         .then = "保护九黎城支线=1",
         .prestige = 500,
         .stars = 1,
         .says = "没有七十年功力"},
        {.name = "the raiders win",
         .given = "正魔恩怨=2",
         .place = Place::九黎城,
         .loses = {0},
         .fights = {Foes::冰魔_魔},
         .then = "保护九黎城支线=0",
         .endsAt = GridPos{}},
        {.name = "too late for the raid",
         .given = "正魔恩怨=2 最终决战=6",
         .place = Place::九黎城,
         .silent = true},
    });
}

TEST_F(LastChapters, TheCrystalCircle)
{
    const std::string sent = friends + "魔劫降临主线=3 ",
                      three = "女娲石=2 紫色晶石=2 绿色晶石=2 蓝色晶石=2 ";
    Play({
        {.name = "strange crystals",
         .given = "魔劫降临主线=2 has(紫色晶石)",
         .event = Event::紫色晶石,
         .then = "女娲石=0 紫色晶石=0"},
        {.name = "the circle is understood",
         .given = sent + "has(紫色晶石)",
         .event = Event::紫色晶石,
         .then = "女娲石=1 紫色晶石=0",
         .says = "箱子"},
        {.name = "the first crystal",
         .given = sent + "女娲石=1 has(绿色晶石)",
         .event = Event::绿色晶石,
         .then = "女娲石=2 绿色晶石=2 !has(绿色晶石)",
         .says = "试试吧"},
        {.name = "awake already",
         .given = sent + three + "has(蓝色晶石)",
         .event = Event::蓝色晶石,
         .then = "女娲石=2 has(蓝色晶石)=1"},
        {.name = "the wrong colour",
         .given = sent + three + "has(蓝色晶石)",
         .event = Event::红色晶石,
         .then = "女娲石=2 红色晶石=0",
         .says = "箱子"},
        {.name = "the last crystal",
         .given = sent + three + "has(红色晶石)",
         .event = Event::红色晶石,
         .then = "女娲石=3 红色晶石=2",
         .says = "激活了此处"},
        {.name = "the stone comes first",
         .given = sent + "女娲石=3 神农鼎=2",
         .event = Event::女娲石,
         .then = "女娲石=4 has(女娲石)=1 魔劫降临主线=3"},
        {.name = "the stone comes second",
         .given = sent + "女娲石=3 神农鼎=3",
         .event = Event::女娲石,
         .then = "女娲石=4 has(女娲石)=1 魔劫降临主线=4"},
        {.name = "an eye of the formation", .event = Event::阵眼5, .says = "无法激活"},
    });
}

TEST_F(LastChapters, TheTortoiseBeyondTheLake)
{
    Play({
        {.name = "no leaf", .event = Event::荷叶桥, .from = east, .then = "荷叶桥=0", .endsAt = east},
        {.name = "the leaf is laid",
         .given = "has(荷叶)",
         .event = Event::荷叶桥,
         .from = east,
         .then = "荷叶桥=1 !has(荷叶)"},
        {.name = "over the leaf",
         .given = "荷叶桥=1 has(荷叶)",
         .event = Event::荷叶桥,
         .from = east,
         .then = "has(荷叶)=1",
         .endsAt = GridPos{},
         .silent = true},
        {.name = "the tortoise wins",
         .event = Event::万年玄土龟,
         .loses = {0},
         .fights = {Foes::万年玄土龟},
         .then = "神农鼎=1 !task(东海龙宫取神农鼎)"},
        {.name = "the tortoise tells",
         .given = "神农鼎=1",
         .event = Event::万年玄土龟,
         .fights = {Foes::万年玄土龟},
         .then = "神农鼎=2 task(东海龙宫取神农鼎)"},
        {.name = "the tortoise has told",
         .given = "神农鼎=2",
         .event = Event::万年玄土龟,
         .then = "神农鼎=2",
         .says = "东海龙宫"},
        {.name = "the cauldron is fetched",
         .given = "神农鼎=3",
         .event = Event::万年玄土龟,
         .then = "神农鼎=3",
         .says = "取来了？"},
    });
}

TEST_F(LastChapters, TheAbyssAndTheEnd)
{
    const std::string hunt = friends + "最终决战=7 陆鼎天坐标x=-4 陆鼎天坐标y=-97 task(追杀陆鼎天)";
    const auto hidesOnFreeGround = []
    {
        const GridPos tile{Story::Get(VariableIndex::陆鼎天坐标x), Story::Get(VariableIndex::陆鼎天坐标y)};
        EXPECT_TRUE(Land::Get().CanStand(tile, false));
    };
    Play({
        {.name = "the guard holds",
         .given = friends + "魔劫降临主线=4",
         .event = Event::魔渊入口古魔,
         .loses = {0},
         .fights = {Foes::炎魔统领_魔},
         .then = "魔劫降临主线=4",
         .endsAt = south},
        {.name = "the abyss is open",
         .given = friends + "魔劫降临主线=4",
         .event = Event::魔渊入口古魔,
         .fights = {Foes::炎魔统领_魔},
         .then = "魔劫降临主线=5",
         .gold = 1000,
         .stars = 2},
        {.name = "the council",
         .given = friends + "最终决战=2",
         .place = Place::灵汐派,
         .then = "最终决战=3 task(重启魔渊封印)"},
        {.name = "the abyss is stormed",
         .given = friends + "最终决战=3",
         .event = Event::靠近魔渊提示,
         .then = "最终决战=4"},
        {.name = "the hunt begins",
         .given = friends + "最终决战=6",
         .place = Place::灵汐派,
         .then = "最终决战=7 task(追杀陆鼎天)",
         .after = hidesOnFreeGround},
        {.name = "the last fight is lost",
         .given = hunt,
         .event = Event::陆鼎天,
         .loses = {0},
         .fights = {Foes::陆鼎天逃走},
         .then = "最终决战=7 task(追杀陆鼎天)",
         .says = "暂时撤退"},
        {.name = "the end",
         .given = hunt,
         .event = Event::陆鼎天,
         .fights = {Foes::陆鼎天逃走},
         .then = "最终决战=8 done(追杀陆鼎天)",
         .says = "恭喜你游戏已通关",
         .afterwords = 2},
    });
}

// A run that began at the title, so that there is somebody to settle it for.
using TheEnding = Playing;

TEST_F(TheEnding, TheEpiloguesLeadToTheSettlementAndTheLaurels)
{
    constexpr GridPos lair{-4, -97};
    Begin();
    GameParty::partyData->level = 2;
    Story::Set(VariableIndex::灵汐派下山, 2);
    Story::Set(VariableIndex::陆鼎天坐标x, lair.x);
    Story::Set(VariableIndex::陆鼎天坐标y, lair.y);
    Story::Accept(GameTaskIndex::追杀陆鼎天);
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = lair + south;
    GameParty::GotoCurrentScence();
    Arrive();

    StoryPlayer player;
    std::vector<std::string> texts;
    std::unique_ptr<SaveData> closedOnTheScore;
    player.interjects = [&]
    {
        if (driver.Shows("通关结算Canvas") && !closedOnTheScore)
        {
            stage::Stage::whenClosed();
            closedOnTheScore = SaveManager::GetAutoSaveData(SaveManager::GetAutoSaveDataPreivews().at(0));
        }
        const std::string text = driver.Text("旁白");
        if (text.empty() || (!texts.empty() && texts.back() == text))
            return false;
        texts.push_back(text);
        if (texts.size() == 1 + 14u)
        {
            driver.Wait(3);
            for (const char* layer : {"远景", "台上"})
                EXPECT_EQ(driver.Find(layer)->Children().size(), 1u) << "the page before has given way";
        }
        return false;
    };
    ASSERT_TRUE(player.Finish(driver, [&] { Walker(driver, player).StepTo(lair); }));

    ASSERT_EQ(texts.size(), 1 + 14u) << "the closing words, then the epilogues";
    EXPECT_TRUE(texts.back().starts_with("苏七七"));
    EXPECT_TRUE(GlobalDataManager::GetSettlementData(GameParty::partyData->uuid));
    for (const auto laurel : {AchievementID::简单通关, AchievementID::普通通关, AchievementID::困难通关})
        EXPECT_TRUE(HasEarned(laurel)) << NameOf(laurel);
    EXPECT_FALSE(HasEarned(AchievementID::地狱通关));

    ASSERT_TRUE(closedOnTheScore);
    GameParty::StartGame(std::move(closedOnTheScore));
    Arrive();
    EXPECT_GE(Story::Get(VariableIndex::最终决战), 8) << "won, although the window was closed on the score";
    EXPECT_TRUE(driver.WaitFor([&] { return driver.Shows("通关结算Canvas"); }, 10));
}

} // namespace
