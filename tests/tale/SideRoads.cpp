// What lies beside the main road, as a walkthrough would tell it.

#include "tale/SideRoads.h"

#include "config/names/VariableIndex.h"
#include "story/Deeds.h"
#include "tale/BareNames.h"
#include "tale/Courting.h"
#include "tale/Player.h"
#include "tale/Shopping.h"

using namespace bare;

namespace
{

constexpr bool inHall = true;

// 关外

void FreeTheCaptives(Player& you)
{
    Visit(you, 永安城);
    you.TalkTo(尉迟展, {"帮助官府"});
    you.Delve(关外_山寨);
    Visit(you, 永安城);
    you.TalkTo(尉迟展);
}

void FindTheBoy(Player& you)
{
    Visit(you, 平安村);
    you.Delve(关外_野猪洞);
    you.GoTo(平安村);
    you.TalkTo(李小虎);
    you.Expect("task(李小虎的木剑)");
}

void StormTheStronghold(Player& you)
{
    Visit(you, 永安城);
    you.TalkTo(尉迟展, {"答应帮忙"});
    you.Delve(关外_山寨);
}

void ReturnThePainting(Player& you)
{
    Visit(you, 永安城);
    you.TalkTo(梁上鼠);
    you.GoTo(Event::蒋老板的字画);
    Visit(you, 永安城);
    you.TalkTo(蒋三财);
    you.Expect("蒋老板的字画=3");
}

void ArmTheBoy(Player& you)
{
    Visit(you, 黄土村);
    you.AskFor(夏鹏云, 木剑);
    Visit(you, 平安村);
    you.TalkTo(李小虎);
}

void DriveOffTheBoars(Player& you)
{
    Visit(you, 平安村);
    you.TalkTo(何林, {"答应帮忙"});
    you.GoTo(Event::糟蹋庄稼的野猪);
    you.GoTo(平安村);
    you.TalkTo(何林);
}

void HuntTheWolfKing(Player& you)
{
    Visit(you, 抚远镇);
    you.TalkTo(胡忠, {"一起前去"});
    you.Delve(关外_狼穴);
}

// 中原

void CarryTheParcel(Player& you)
{
    Visit(you, 庐州城);
    you.TalkTo(钱德诚, {"答应帮忙"});
    you.GoTo(霁月谷);
    you.TalkTo(钱巧莹);
}

// 江南

void TeachTheThug(Player& you)
{
    Visit(you, 金陵城);
    you.TalkTo(古今朝, {"答应帮忙"});
    you.TalkTo(王老二, {"单挑一群"});
    you.TalkTo(古今朝);
}

void FetchTheShell(Player& you)
{
    you.GoTo(Event::玄武, {"准备好了"});
    Visit(you, 金陵城);
    you.EnterHall();
    you.TalkTo(付轻歌);
}

void OpenTheVault(Player& you)
{
    you.Delve(江南_罗刹堂密道, {"立即进入"});
    you.GoTo(Event::罗刹堂宝库);
    you.Expect("罗刹堂宝物=1");
}

} // namespace

void HelpTheFrontier(Player& you)
{
    you.GoTo(Event::北漠天星, {"将花摘走"});
    Visit(you, 永安城);
    Provide(you, 蓝宝石, 1);
    you.Approach(凛月, {"邀请", "送上"});
    FreeTheCaptives(you);
    FindTheBoy(you);
}

void WinTheFrontier(Player& you)
{
    // 严世豪 and 冯雅兰 are won for a later errand, on which he sends her a present.
    Court(you, {{永安城, 尉迟展, 蝎王酒},
                {永安城, 严世豪, 蝎王酒},
                {永安城, 梁上鼠, 蓝宝石},
                {平安村, 何林, 蓝宝石},
                {抚远镇, 胡忠, 蓝宝石},
                {抚远镇, 冯雅兰, 牡丹花},
                {抚远镇, 牛半山, 蓝宝石},
                {抚远镇, 杨成, 蝎王酒},
                {黄土村, 夏鹏云, 蝎王酒},
                {黄土村, 洛羽, 七弦琴}});
    Visit(you, 黄土村);
    Invite(you, 洛羽);
    ArmTheBoy(you);
    DriveOffTheBoars(you);
    StormTheStronghold(you);
    ReturnThePainting(you);
    HuntTheWolfKing(you);
    Visit(you, 抚远镇);
    Invite(you, 牛半山);
    Invite(you, 杨成);
}

void DriveOutTheRats(Player& you)
{
    if (Story::Get(VariableIndex::张河村小女孩) == 0)
        you.GoTo(张河村);
    Court(you, {{长安城, 李二, 蝎王酒}});
    Visit(you, 长安城);
    you.AskFor(李二, 桂花糕);
    Visit(you, 张河村);
    you.Approach(小女孩, {"给你带来了"});
    you.Delve(关中_老鼠窝);
    Visit(you, 泾阳城);
    you.TalkTo(何蕊);
    you.TalkTo(房博远);
}

void EndThePlague(Player& you)
{
    Visit(you, 泾阳城);
    RaiseSilver(you, 500);
    you.TalkTo(泾阳老乞丐, {"打赏500两"});
    you.AskFor(泾阳老乞丐, 天地大同式);
    Court(you,
          {{泾阳城, 啸天, 牡丹花}, {长安城, 李二, 蝎王酒}, {长安城, 戒空, 蝎王酒}, {长安城, 唐果, 烤鱼}});
    Visit(you, 长安城);
    Invite(you, 戒空);
    Invite(you, 唐果);
    Visit(you, 泾阳城);
    Invite(you, 啸天);
    DriveOutTheRats(you);
    Visit(you, 长安城);
}

void MeddleInTheStreet(Player& you)
{
    you.GoTo(洛阳城);
    you.Expect("唐果离队=1 !with(唐果)");
    you.Approach(夏菡柳);
    you.Expect("夏菡柳事件=1");
}

void BringTheSoldierHome(Player& you)
{
    Visit(you, 南侯村);
    you.GoTo(Event::骷髅兵, {"答应帮忙"});
    you.GoTo(南侯村);
    you.AskFor(李村长, 家传玉佩1);
    Visit(you, 洛阳城);
    you.TalkTo(严仲明);
    you.Delve(中原_黑袍尊者密道, {"立即进入"});
    you.GoTo(Event::骷髅兵);
    you.GoTo(南侯村);
    you.TalkTo(李村长);
    you.TalkTo(骷髅兵_李方平);
    you.Expect("骷髅兵支线=8 has(冥府玉牌)");
    Visit(you, 庐州城);
}

void MakeFriendsInThePlains(Player& you)
{
    Visit(you, 即墨城);
    you.EnterHall();
    you.TalkTo(封夫人);
    Visit(you, 武义村);
    you.Give(庄泽, 北漠天星);
    you.GoTo(齐州城);
    Court(
        you,
        {{齐州城, 唐彬, 蒲扇}, {庐州城, 钱德诚, 瑶琴}, {武义村, 夏菡柳, 红宝石}, {落霞山庄, 黎暮芸, 醉仙酿}});
    Visit(you, 落霞山庄);
    Invite(you, 黎暮芸);
    Visit(you, 武义村);
    Invite(you, 夏菡柳);
    Visit(you, 齐州城);
    Invite(you, 唐彬);
    you.Expect("with(唐果)");
    CarryTheParcel(you);
}

void FetchTheSect(Player& you)
{
    Provide(you, 醉仙酿, 1);
    Visit(you, 灵汐派);
    you.Give(皇甫川, 醉仙酿);
    Invite(you, 萧凌云);
    Invite(you, 沈清雨);
}

void KeepPromisesInTheSouth(Player& you)
{
    FetchTheShell(you);
    TeachTheThug(you);
}

void WinTheSouth(Player& you)
{
    OpenTheVault(you);
    Court(you, {{青丘宫, 狐姥姥, 凤仙花},
                {青丘宫, 苏七七, 凤仙花},
                {长乐村, 岩刚, 叫花鸡},
                {金陵城, 付轻歌, 汉宫春晓图, inHall}});
    Visit(you, 青丘宫);
    Invite(you, 苏七七);
    Visit(you, 长乐村);
    Invite(you, 岩刚);
    Visit(you, 金陵城);
    you.EnterHall();
    Invite(you, 付轻歌);
    Visit(you, 仙人居);
    you.TalkTo(蓬莱仙人);
    Visit(you, 岳阳城);
}

void FindThePearl(Player& you)
{
    you.EnterHall({"强行闯入"});
    you.Delve(西蜀_蚩尤冢);
    Visit(you, 茅草屋);
    you.Give(茅屋老者, 天地大同式);
    Court(you, {{渝州城, 唐风, 红玉觞, inHall}});
    for (const CharacterIndex who : {唐风, 唐果, 唐彬})
        Invite(you, who);
    Visit(you, 九黎城);
}

void DefendTheDemons(Player& you)
{
    Visit(you, 九黎城);
    you.EnterHall();
    you.Expect("保护九黎城支线=2");
    Court(you, {{九黎城, 呼延昭, 叫花鸡, inHall}, {九黎城, 炎舞, 凤仙花, inHall}});
    Invite(you, 呼延昭);
    Invite(you, 炎舞);
}
