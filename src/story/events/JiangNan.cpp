#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyBag.h"
#include "state/StoreTools.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"

// 江南 and its sea: 玄武, the black robe's flight, a vault behind a waterfall, and the fog before 西蜀.

using namespace Story;
using enum CharacterIndex;

namespace
{

constexpr const char *bambooRoad = "竹林古道", *tornGrove = "竹林古道-折";
const Extras assassins{{"杀手", "杀手匕首", "杀手弩"}};

void StandBeforeXuanWu()
{
    constexpr float huge = 1250;
    ShowPicture(ByTheHour("玄武礁"));
    Stand({zud, 顾梦瑶, 封玲露});
    Enter(玄武, 850, huge);
}

Script ChallengeXuanWu()
{
    if (co_await Choose("准备好了", "还没准备好") != 0)
    {
        co_await Say(玄武, "那你准备好再来找我吧！");
        co_return;
    }
    const bool won = co_await TryToWin(GameEventType::玄武, 1);
    StandBeforeXuanWu();
    if (!won)
    {
        Act(zud, "kneel");
        Say(玄武, "才翻了半个身，你们就倒了。回去再练个百八十年，不急。");
        co_await Say(zud, "……");
        co_return;
    }
    Enter("玄武甲片", {0, -170});
    Flash("灵光/水", {0, -150}, 240, 2);
    co_await Say(玄武, "唔，背上痒了五百年的那一处，叫你们打着了。有些本事。这枚[玄武甲片]，拿去。");
    co_await Receive(MakeItem(ItemIndex::玄武甲片));
    Set(VariableIndex::取玄武甲片, 3);
}

Script CatchUpWithTheBlackRobe()
{
    ShowPicture(bambooRoad);
    Stand({}, {黑袍尊者});
    assassins.Stand(850);
    ComeOn(zud, -380, 0.5f);
    ComeOn(紫夜, -800, 0.7f);
    ComeOn(唐风, -1220, 0.8f);
    ComeOn(顾梦瑶, -1640, 0.9f);
    Say(黑袍尊者, "追得倒快。");
    Say(zud, "长安掳人，罗刹堂劫货，处处都有你这身黑袍。你究竟是谁？");
    co_await Say(黑袍尊者, "走了这么远的路，累了吧。本尊送你一程。");
}

// Behind those who still stand.
void LayTheAssassins()
{
    constexpr float behind = 70;
    for (float x = 700; const std::string& one : assassins.figures)
    {
        Extras{{one}, assassins.size, assassins.armed, behind}.Lie(x);
        x += 420;
    }
}

Script LoseTheBlackRobe(SpecialEvent& blackRobe)
{
    ShowPicture(bambooRoad);
    Stand({zud, 紫夜, 唐风, 顾梦瑶}, {黑袍尊者});
    LayTheAssassins();
    DrawAll();
    StepTo(黑袍尊者, 600);
    co_await Narrate("杀手都倒下了。黑袍尊者退到竹林边上，再没有路了。");
    StepTo(zud, 220);
    Flash("天暗", {680, 280}, 1700, onAndOn);
    co_await Narrate("弈长风伸手去揭他的面巾。指尖刚碰到布角，头顶的日光忽然没了。");
    StepTo(黑袍尊者, 1300, 0.4f);
    Enter(古魔领主炎, {700, 1200});
    StepTo(古魔领主炎, 560, 0.35f);
    co_await Wait(0.35f);
    Flash("爆焰/魔", {300, -50}, 1200, 3);
    Flash("掀竹", {0, 50}, 1000);
    StepTo(zud, -700, 0.5f, 220);
    StepTo(紫夜, -1050, 0.5f, 120);
    StepTo(唐风, -1400, 0.5f, 120);
    StepTo(顾梦瑶, -1750, 0.5f, 80);
    co_await Wait(0.25f);
    PutOut("天暗");
    ChangePicture(tornGrove);
    Narrate("一个庞然大物砸落在两人当中。魔气炸开，众人连同半片竹林，一齐被掀了出去。");
    Say({古魔领主炎, "古魔"}, "哈哈哈！几个娃娃就把你逼成这样？到头来，还得本座替你收拾！");
    co_await Say(黑袍尊者, "那便有劳了。");
    blackRobe.Leave();
    GoOff(黑袍尊者);
    co_await Narrate("黑袍尊者袖着[逆星盘]，掸了掸肩上的竹叶，走了。那魔物横在路上，谁也不敢动一动。");
    StepTo({紫夜, zud, 唐风, 顾梦瑶}, -380);
    Say(紫夜, "{古魔领主炎}！好歹是魔界一方领主，跑来给人看家护院，你的脸呢？");
    co_await Say(古魔领主炎, "本座当是谁，九黎族的{紫夜}公主！好极，拿你下酒，余下的当点心，一个也别想走！");
}

Script DriveOffTheDemonLord()
{
    Say(紫夜, "这样打不死他。外甥，替我挡十息，你紫姨要拉满弓！");
    co_await Say(zud, "好。十息。");
    StepTo(紫夜, -1400);
    StepTo(唐风, -900);
    StepTo(顾梦瑶, -500);
    StepTo(zud, -100, 0.3f);
    Act(zud, "attack");
    Flash("灵光/雷", {-1400, -100}, 700, 2);
    co_await Narrate("众人抢上前去，拿命去填那十息。剑弯了，虎口裂了，没有一个人退。");
    Act(紫夜, "attack");
    Flash("落雷/雷", {560, 100}, 1300, 4);
    co_await Narrate("身后弓弦一响。那一箭正中胸口，紫电从甲缝里迸出来，把它整个吞了进去。");
    Wear(古魔领主炎, "带伤");
    StepTo(古魔领主炎, 1100, 1);
    co_await Wait(0.95f); // once there, he would turn round
    Go(古魔领主炎, {1200, -170}, 0.8f);
    Narrate("电光散尽，那魔物拖着一条焦黑的腿，踉跄几步，挣扎着腾上半空。");
    co_await Say(古魔领主炎, "这一箭，本座记下了！来日连皮带骨，一并讨还！");
    Go(古魔领主炎, {2700, 900}, 0.8f, 200);
    StepTo(zud, 500);
    StepTo(紫夜, 180, 0.7f);
    Narrate("弈长风提剑要追，袖子却被紫夜拽住了。那只手抖得厉害。");
    Say(紫夜, "别追。我就这一箭，再没有了。真把他逼急了，咱们都得埋在这儿。");
    Say(zud, "只差一寸就揭下来了。[逆星盘]，到底还是落在了他们手里。");
    co_await Say(唐风, "货丢了是唐家的事，人都活着，已是万幸。回[岳阳城]，向薛老板照实说吧。");
}

} // namespace

Script HandleEvent_XuanWu(SpecialEvent&)
{
    const int progress = Get(VariableIndex::取玄武甲片);
    StandBeforeXuanWu();
    if (progress == 0)
        co_await Say(玄武, "什么东西，在背上走来走去？趁另一只眼还没睁开，快走。");
    else if (progress == 1)
    {
        co_await Say(玄武, "什么东西，在背上走来走去？趁另一只眼还没睁开，快走。");
        Act(zud, "bow");
        Say(zud, "晚辈{zud}，受人之托，想向前辈求一枚[玄武甲片]。");
        Say(玄武, "好大的胆子。有人上你家去，揭你一片指甲，你给不给？想要，凭本事来拿。");
        co_await SayAndStay(玄武, "我只用一成力，若是你能胜我，我便赐你[玄武甲片]，准备好就来打一场吧！");
        Set(VariableIndex::取玄武甲片, 2);
        co_await ChallengeXuanWu();
    }
    else if (progress == 2)
    {
        co_await SayAndStay(玄武, "准备好就来打一场吧！我只用一成力，若是你能胜我，我便赐你[玄武甲片]。");
        co_await ChallengeXuanWu();
    }
    else
        co_await Say(玄武, "[玄武甲片]已经赐给你们了，不要再来打扰老夫了！");
    HidePicture();
}

Script HandleEvent_HeiPaoZunZhe(SpecialEvent& blackRobe)
{
    const auto spoils = []
    {
        return GameRewards{.prestige = 500, .items = {MakeItem(ItemIndex::星石, 3)}};
    };
    if (co_await PutOff(紫夜, "外甥，站住。前头那件黑袍子可不好剥。谁该突破还拖着？先给我补上。"))
        co_return;
    co_await CatchUpWithTheBlackRobe();
    co_await Win(GameEventType::黑袍尊者, 1);
    co_await Receive(spoils());
    co_await LoseTheBlackRobe(blackRobe);
    Set(VariableIndex::前往西蜀, 5);

    const bool won = co_await Fight(GameEventType::江南古魔炎, 1);
    co_await BackInPlace();
    ShowPicture(tornGrove);
    Stand({zud, 紫夜, 唐风, 顾梦瑶});
    Enter(古魔领主炎, 560);
    LayTheAssassins();
    DrawAll();
    if (won)
    {
        co_await Say(古魔领主炎, "输？本座不过是活动活动筋骨！陪得不错，这点东西赏你们，留着陪葬！");
        co_await Receive(spoils());
    }
    co_await DriveOffTheDemonLord();
    HidePicture();
    Set(VariableIndex::前往西蜀, 6);
}

Script HandleEvent_LuoChaTangBaoKu(SpecialEvent&)
{
    if (Get(VariableIndex::罗刹堂宝物) != 0)
        co_return;
    ShowPicture("水帘");
    Stand(HeroAndCompanion());
    if (!GameParty::IsItemEnough(MakeItem(ItemIndex::宝库钥匙)))
    {
        co_await Say(zud, "水帘后头像是有道暗门。推不动，门上有个锁眼。");
        HidePicture();
        co_return;
    }
    co_await Say(zud, "瀑布后面似乎有个暗门，用[宝库钥匙]试试吧！");
    ChangePicture("水帘-开");
    Flash("灵光/金", {680, -100}, 900, 3);
    co_await Say(zud, "转得动……真开了。");
    Extras{{"货箱"}}.Stand(160);
    co_await Narrate("石室里干燥得很，罗刹堂几代人的卖命钱码得整整齐齐。众人冒着水，来回搬了半日。");
    co_await Receive({.gold = 10000,
                      .items = {MakeItem(ItemIndex::星石, 3), MakeItem(ItemIndex::灵血丹, 2),
                                MakeItem(ItemIndex::罗刹炼狱甲)}});
    GameParty::LoseItem(ItemIndex::宝库钥匙, 1);
    HidePicture();
    Set(VariableIndex::罗刹堂宝物, 1);
    StoreTools::UnlockAchievement(AchievementID::罗刹堂宝藏);
}

Script HandleEvent_YunWu(SpecialEvent& fog)
{
    if (Get(VariableIndex::前往西蜀) <= 6)
    {
        co_await Say(Leader(), "往西蜀的山道全叫雾吞了，三步之外不知是路是崖。没有驱雾的法子，谁也过不去。");
        co_return;
    }
    ShowPicture(ByTheHour("山道-雾"));
    Stand(HeroAndCompanion(), {薛万财});
    constexpr float theirHands = PuppetStage::floor + 230;
    Enter("长绳", {-210, theirHands});
    Say(薛万财, "蜀道难，一半难在陡，一半难在这雾。一脚踩空，喊完了爹再喊娘，还没到底。");
    const bool skipped = co_await Say(
        薛万财, "好在薛某有件驱雾的宝贝，独门的买卖全靠它。都拽紧绳子，松了手的，薛某概不退换。");
    Hold(薛万财, "驱雾铃");
    Flash("灵光/金", {380, -150}, 400, 2);
    ChangePicture(ByTheHour("山道"));
    if (!skipped)
        co_await fog.Leave();
    Set(VariableIndex::驱散云雾, 1);
    fog.ReloadEvent();
    co_await Say(薛万财, "沿着路就能到西蜀了，到西蜀后我们先在[渝州城]落脚，之后再做打算。");
    HidePicture();
}
