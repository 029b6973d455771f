// The main road, as a walkthrough would tell it.

#include "tale/MainRoad.h"

#include "config/names/MapFixedEventType.h"
#include "config/names/VariableIndex.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"
#include "tale/BareNames.h"
#include "tale/Courting.h"
#include "tale/Player.h"
#include "tale/Shopping.h"

using namespace bare;

void StockUpOnCharms(Player& you)
{
    constexpr int enough = 12;
    if (!you.earns)
        RaiseSilver(you, 0);
    const int lacking = enough - GameParty::GetCountOfItem(传送符);
    if (const int count = std::min(lacking, CharmsToSpare(you)); count > 0)
        you.Buy(传送符, count);
}

void LeaveTheSect(Player& you)
{
    you.TalkTo(萧凌云);
    you.GoTo(永安城);
    you.Expect("with(顾梦瑶) task(带顾梦瑶见萧凌云)");
    you.GoTo(灵汐派);
    you.TalkTo(萧凌云);
    you.LeavePlace();
    you.Expect("task(前往抚远镇)");
}

void PassTheRobbers(Player& you)
{
    you.GoTo(Event::牛半山打劫, {"要钱没有"});
}

void CornerTheThief(Player& you)
{
    you.GoTo(抚远镇);
    you.Approach(炎舞);
}

void AskForNews(Player& you)
{
    you.GoTo(抚远镇);
    you.Expect("task(前往漠北)");
}

void ChaseTheThieves(Player& you)
{
    PassTheRobbers(you);
    CornerTheThief(you);
    you.Expect("task(在抚远镇等消息)");
    you.PassDays(3);
    AskForNews(you);
}

void FreeTheVillage(Player& you)
{
    you.GoTo(黄土村);
    you.Expect("task(救洛羽)");
}

void RescueTheGirl(Player& you)
{
    you.Delve(关外_蝎子洞);
    you.Expect("task(祛除蝎毒) with(洛羽) !with(顾梦瑶)");
}

void BrewTheCure(Player& you)
{
    you.Gather(蝎毒, 10);
    you.Gather(蝎尾, 10);
    you.GoTo(黄土村);
    you.TalkTo(洛婆婆, {"已经凑齐"});
}

void StormTheRuin(Player& you)
{
    if (Story::Get(VariableIndex::烈阳古城) == 0)
        you.GoTo(Event::古城遗迹);
    you.GoTo(Event::古城遗迹);
}

void BringBackTheToken(Player& you)
{
    you.GoTo(黄土村);
    you.TalkTo(洛婆婆);
    you.Expect("烈阳古城=3 task(前往长安)");
}

void CrossTheDesert(Player& you)
{
    FreeTheVillage(you);
    RescueTheGirl(you);
    BrewTheCure(you);
    StormTheRuin(you);
    BringBackTheToken(you);
}

void JoinTheCult(Player& you)
{
    you.GoTo(泾阳城);
    you.GoTo(长安城);
    you.TalkTo(赵大婶);
    you.Gather(贡品, 10);
    you.GoTo(长安城);
    you.TalkTo(赵大婶, {"交付贡品"});
    Court(you, {{长安城, 胡长老, 银锭}});
    you.TalkTo(胡长老);
    you.Expect("圣天教主线=4");
}

void BreakTheCult(Player& you)
{
    you.Delve(关中_圣天教);
    you.GoTo(长安城);
    you.GoTo(Event::胡长老, {"动手抓住他"});
    you.Delve(关中_圣天教密道, {"进入"});
    you.Expect("圣天教主线=9");
    you.GoTo(落华寺, {"强行闯入"});
    you.Delve(关中_圣天教);
    you.Expect("圣天教主线=13 task(前往中原)");
}

void CallOnTheSects(Player& you)
{
    StockUpOnCharms(you);
    you.GoTo(洛阳城);
    you.GoTo(霁月谷);
    you.TravelTo(洛阳城);
    you.EnterHall();
    you.PassDays(2);
    you.GoTo(洛阳城);
    you.EnterHall();
    you.Delve(中原_邪派据点);
    you.GoTo(洛阳城);
    you.EnterHall();
    you.Expect("task(助岳野一臂之力)");
}

void FindTheRebels(Player& you)
{
    you.GoTo(武义村);
    you.Do("creep in to the rebels", {},
           [&]
           {
               you.GoTo(Event::逆天盟密道, {"立即进入"});
               you.PlayTaskLot();
           });
    you.ExploreToEnd();
    you.Delve(中原_邪派总舵);
    you.Expect("task(拜访太玄门)");
}

void HuntTheHiddenDemons(Player& you)
{
    you.GoTo(庐州城);
    StockUpOnCharms(you);
    you.EnterHall();
    you.GoTo(南侯村);
    you.Approach(伍广民, {"灵光镜"});
    you.GoTo(Event::发现魔族据点);
    you.TravelTo(庐州城);
    you.EnterHall();
    you.TalkTo(陆鼎天);
    you.TravelTo(南侯村);
    you.Delve(中原_将军墓, {"立即进入"});
    you.TravelTo(庐州城);
    you.EnterHall();
    you.TalkTo(陆鼎天);
    you.Expect("task(武林大会邀请)");
}

void CarryTheLetter(Player& you)
{
    StockUpOnCharms(you);
    you.TravelTo(霁月谷);
    you.TalkTo(曦月师太);
    you.Gather(冰晶石, 20);
    you.Gather(雪猿皮毛, 20);
    you.TravelTo(霁月谷);
    you.TalkTo(曦月师太, {"提交材料"});
    you.TravelTo(南侯村);
    you.GoTo(即墨城);
    you.EnterHall();
    you.Expect("with(沈清雨) with(封玲露) task(拜访落霞山庄)");
}

void EscortTheArms(Player& you)
{
    you.GoTo(落霞山庄);
    you.GoTo(洛阳城);
    you.Expect("落霞山庄运货=4");
    StockUpOnCharms(you);
    you.TravelTo(落霞山庄);
    you.TalkTo(黎震南);
    you.Expect("task(参加武林大会)");
}

void FightInTheTournament(Player& you)
{
    you.TravelTo(即墨城);
    you.EnterHall();
    you.TalkTo(封云扬, {"已经准备好了"});
    you.Expect("task(回双绝门)");
    you.GoTo(即墨城);
    you.Expect("回双绝门=2");
    you.EnterHall();
    you.GoTo(Event::中原古魔);
    you.Delve(中原_浅滩漩涡);
    you.TravelTo(灵汐派);
    you.TalkTo(皇甫川);
    you.Expect("task(海上寻仙)");
}

void GoSouth(Player& you)
{
    you.TravelTo(落霞山庄);
    you.GoTo(临海村);
    you.TalkTo(胡老汉);
    you.Gather(香樟木, 20);
    you.TravelTo(临海村);
    you.TalkTo(胡老汉, {"提交材料"});
    you.GoTo(金陵城, {"详细讲讲"});
    you.Expect("with(紫夜)");
}

void BorrowABoat(Player& you)
{
    StockUpOnCharms(you);
    you.GoTo(临安城);
    you.TalkTo(孙管家);
    you.Delve(江南_竹林);
    you.GoTo(临安城);
    you.TalkTo(孙管家);
    you.TravelTo(金陵城);
    you.EnterHall();
    you.TravelTo(临安城);
    you.GoTo(仙人居);
    you.Expect("task(寻找轩辕剑)");
}

void WinTheBlade(Player& you)
{
    you.TravelTo(临安城);
    you.GoTo(抚州城);
    StockUpOnCharms(you);
    you.AskFor(薛万财, 轩辕剑身);
    you.GoTo(青丘宫);
    you.GoTo(长乐村);
    you.Approach(纪玉辰);
    you.Delve(江南_帮派据点);
    you.TravelTo(抚州城);
    you.TalkTo(汪夫人);
    you.Delve(江南_蜘蛛洞);
    you.TravelTo(青丘宫);
    you.TravelTo(抚州城);
    you.TalkTo(薛万财);
    you.TravelTo(仙人居);
    you.TalkTo(蓬莱仙人);
    you.Expect("task(前往西蜀)");
}

void FollowTheStolenGoods(Player& you)
{
    you.TravelTo(抚州城);
    StockUpOnCharms(you);
    you.GoTo(岳阳城);
    if (Story::Get(VariableIndex::前往西蜀) < 3) // he may have told it already when the party ran an errand
        you.Approach(薛万财);
    you.Delve(江南_杀手据点);
    you.GoTo(Event::黑袍尊者);
    you.GoTo(岳阳城);
    you.TalkTo(薛万财);
    you.Expect("前往西蜀=7");
}

void CrossTheMountains(Player& you)
{
    you.GoTo(Event::云雾);
    you.GoTo(渝州城);
    you.Gather(混沌魔气, 20);
    you.GoTo(渝州城);
    you.TalkTo(薛万财, {"提交货物"});
    you.Do("pass below the mountains", {},
           [&]
           {
               you.GoTo(Event::西蜀密道入口, {"立即进入"});
               you.ExploreToEnd();
           });
    you.GoTo(九黎城);
    you.Expect("task(开启魔渊封印)");
}

void SealTheAbyss(Player& you)
{
    StockUpOnCharms(you);
    you.GoTo(茅草屋);
    you.TalkTo(茅屋老者);
    you.Gather(魔萝果, 20);
    you.TravelTo(茅草屋);
    you.TalkTo(茅屋老者, {"提交材料"});
    you.Delve(西蜀_魔渊);
    you.TravelTo(九黎城);
    you.GoTo(Event::广野原结界);
    you.TravelTo(霁月谷);
    you.TravelTo(仙人居);
    you.TalkTo(蓬莱仙人);
    you.Expect("task(加固魔渊封印)");
}

void WakeTheCrystals(Player& you)
{
    you.TravelTo(洛阳城);
    StockUpOnCharms(you);
    you.GoTo(永宁城);
    RaiseSilver(you, 3000);
    you.TalkTo(刘老三, {"成交"});
    you.Delve(北荒_遗迹);
    you.GoTo(Event::紫色晶石);
    you.GoTo(MapFixedEventType::北荒宝箱2);
    you.GoTo(幽州城);
    Court(you, {{幽州城, 蒲映蓉, 汉宫春晓图}});
    you.AskFor(蒲映蓉, 蓝色晶石);
    you.TravelTo(永宁城);
    for (const Event crystal : {Event::紫色晶石, Event::绿色晶石, Event::蓝色晶石, Event::红色晶石})
        you.GoTo(crystal);
    you.GoTo(Event::女娲石);
    you.Expect("女娲石=4");
}

void FindTheCauldron(Player& you)
{
    you.TravelTo(幽州城);
    StockUpOnCharms(you);
    you.GoTo(碧原村);
    you.TalkTo(王靖);
    you.Delve(北荒_赤练蜘蛛洞);
    you.Gather(血艳菇, 20);
    you.Gather(玄土矿, 20);
    you.TravelTo(碧原村);
    you.TalkTo(宁婆婆, {"提交材料"});
    you.GoTo(Event::荷叶桥);
    you.GoTo(Event::万年玄土龟);
    you.Delve(东海_龙宫);
    you.Expect("魔劫降临主线=4");
}

void StopTheWar(Player& you)
{
    you.TravelTo(茅草屋);
    you.GoTo(Event::魔渊入口古魔);
    you.TravelTo(九黎城);
    StockUpOnCharms(you);
    you.TravelTo(洛阳城);
    you.Expect("task(前往双绝门)");
}

void AvengeTheSect(Player& you)
{
    you.TravelTo(即墨城);
    you.EnterHall();
    you.TravelTo(庐州城);
    you.EnterHall();
    you.TalkTo(陆鼎天);
    you.TravelTo(洛阳城);
    StockUpOnCharms(you);
    you.EnterHall();
    you.Expect("task(回灵汐派通知掌门)");
}

// A player with `earns` buys his medicine by himself.
static void StockUpOnMedicine(Player& you)
{
    if (you.earns)
        return;
    for (const ItemIndex medicine : {续命丹, 玄灵丹})
        Provide(you, medicine, GameParty::GetEmbattleCount());
}

// Between the battles of a dungeon neither life nor spirit comes back by itself.
static void PlayTaskLotRested(Player& you)
{
    you.RevealTaskLot();
    for (const GameActor* fighter : GameParty::GetEmbattleActorList())
        for (const auto& [left, medicine] :
             {std::pair(fighter->GetHpRate(), 续命丹), {fighter->GetMpRate(), 玄灵丹}})
            if (left < 0.9f && GameParty::GetCountOfItem(medicine) > 0)
                you.Use(fighter->index,
                        GameParty::GetItemList([=](const ItemData& kind) { return kind.index == medicine; }));
    you.PlayTaskLot();
}

void DefendTheSect(Player& you)
{
    StockUpOnMedicine(you);
    you.TravelTo(灵汐派);
    you.TalkTo(青阳真人);
    you.Do("defend the forbidden ground", {},
           [&]
           {
               you.EnterHall();
               PlayTaskLotRested(you);
           });
    you.ExploreToEnd();
    you.Expect("task(重启魔渊封印)");
}

void EndIt(Player& you)
{
    StockUpOnMedicine(you);
    you.TravelTo(茅草屋);
    you.Do("descend into the abyss", {},
           [&]
           {
               you.Enter(西蜀_魔渊);
               PlayTaskLotRested(you);
           });
    you.ExploreToEnd();
    you.Expect("task(追杀陆鼎天)");
    you.TravelTo(九黎城);
    you.Do("fight the last battle", {}, [&] { you.GoToTheMark(); });
    you.Expect("最终决战=8");
}
