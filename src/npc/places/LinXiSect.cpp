#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "npc/CharacterBehavior.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// The elders of 灵汐派. They send the hero to sea, and much later are hosts to the sects on the worst night
// of their house.

using namespace Story;
using enum CharacterIndex;

namespace
{

constexpr const char* byNight = "灵汐派-夜晚";

Script HearTheHeadOfTheSect()
{
    co_await Overlay("第二天……", "厅堂/灵汐派");
    Stand({zud, 顾梦瑶}, {青阳真人, 皇甫川});
    Say(皇甫川, "小子，你捞的那块石头好使，灵脉一夜清了大半。你师叔我总算能喝口安稳酒。");
    Say(青阳真人, "没想到你此次下山会经历这么多事。");
    Say(青阳真人, "不过关于你的身份问题，你无须担心。");
    Say(青阳真人, "自从你师父把你抱上山的时候起，我们就都心知肚明了。");
    Say(青阳真人, "一个人的善恶并不是由他的身份所决定的，而是由他的所作所为决定的，你要明白这个道理。");
    Say(zud, "弟子明白。");
    Say(青阳真人,
        "至于魔劫降临之事，我已经派人与曦月师太沟通过了，届时我们两派将派弟子共同应对，你也无需担心。");
    Say(青阳真人, "不过眼下确有件事想交由你去办。");
    Say(zud, "掌门请尽管吩咐。");
    Say(青阳真人, "魔族的地界有一处[魔渊]，是连接人界与魔界之间的通道，每当魔劫来临之时魔渊就会打开，"
                  "传说几千年前魔神蚩尤就是通过魔渊带领魔族部众来到的人界。");
    Say(青阳真人, "当年轩辕黄帝击败蚩尤后，以轩辕剑之力结成法阵，将魔渊封印。"
                  "不过几百年前，也就是上次魔劫结束之后，轩辕剑就不知所踪了。");
    Say(青阳真人, "若此次魔劫来临时魔渊再次开启，后果将不堪设想！必须想办法封印魔渊。");
    Say(青阳真人, "[临安城]以东的海上住着一位仙人，你若是有缘能寻得仙人，便可向他请教封印魔渊之法。");
    co_await Say(青阳真人,
                 "此外，你这次回来后，体内压制魔气的封印似乎有些松动，此封印颇为特殊，连我也无法修复，"
                 "若是有机会可以请仙人出手，或许此问题也能解决。");
    Act(zud, "bow");
    co_await Say(zud, "弟子明白了，多谢掌门指点！");
}

Script WakeToTheAttack()
{
    co_await Overlay("三天后霁月谷以及中原各派掌门陆续到了灵汐派，当晚……", byNight);
    ComeOn(李朔方, 380, 0.5f);
    Flash("爆焰/魔", {-1300, 350}, 1100, 3);
    co_await Say(李朔方, "来人啊！不好了！有古魔袭击灵汐派！");
    GoOff(李朔方, 0.8f);
    ComeOn(zud, -300, 0.6f);
    Act(zud, "draw");
    co_await Narrate("听到呼喊后，弈长风赶忙从床上跃起，穿上衣物便冲了出去。");
    ComeOn(古魔, 420, 0.5f);
    ComeOn(张怀远, 950, 0.5f);
    ComeOn(李朔方, 1250, 0.5f);
    co_await Wait(0.55f);
    Act({张怀远, zud}, "attack");
    Flash("刀光/金", {250, 0}, 900, 2);
    Act(古魔, "death");
    co_await Narrate("此时不远处正有几名弟子与古魔缠斗，弈长风果断出手将古魔斩杀，之后弈长风便去他处帮忙，"
                     "路上碰到了顾梦瑶等人，众人便一起行动。");
}

Script BeStabbedFromBehind()
{
    constexpr float atHisBack = -300;
    const Extras fleeing{.figures = {"武林弟子刀", "武林弟子弓"}, .armed = false};
    Stand({});
    ComeOn({zud, 顾梦瑶, 封玲露}, -380, 0.7f);
    fleeing.ComeOn(300, 0.7f);
    // The third of them is an assassin in a borrowed coat.
    Puppets().Enter("灵汐派杀手", {PuppetStage::wings, PuppetStage::floor}, PuppetStage::manHeight,
                    "武林弟子剑");
    StepTo(灵汐派杀手, 860, 0.7f);
    ComeOn(古魔, 1350, 1.2f);
    co_await Narrate("几人正走在路上，突然前方跑过来几个中原门派弟子，原来他们正被古魔追杀。");
    fleeing.StepTo(-1330, 0.7f);
    StepTo(灵汐派杀手, atHisBack, 0.7f);
    StepTo(顾梦瑶, -710);
    StepTo(封玲露, -1020);
    co_await Wait(0.7f);
    StepTo(zud, 250, 0.5f);
    LookAt(灵汐派杀手, zud);
    LookAt(zud, 灵汐派杀手);
    co_await Wait(0.55f);
    Spar(灵汐派杀手, zud, 2);
    co_await Narrate("众人赶紧将这几名弟子护在身后，然后准备对付古魔，不料此时其中一个门派弟子突然从后偷袭，"
                     "还好弈长风及时察觉，挡下了这一剑。");
    co_await Say(zud, "竟然跟古魔勾结，你们究竟是什么人？");
    Enter(灵汐派杀手, atHisBack);
    LookAt(灵汐派杀手, zud);
    Act(灵汐派杀手, "draw");
    co_await Say(灵汐派杀手, "嘿嘿，等你死了自然就知道了！受死吧！");
}

Script FearForTheVein()
{
    ShowPicture(byNight);
    Stand({zud, 顾梦瑶}, {InParty(沈清雨) ? 沈清雨 : 封玲露});
    Extras{{"灵汐派杀手"}}.Lie(1250);
    Say(zud, "这些人武功都不一般，到底是谁安排的？他们的目的究竟是什么？");
    if (InParty(沈清雨))
        co_await Say(沈清雨, "难道是禁地的灵脉？师父他们正在看守灵脉，不会出事吧，我们赶紧去[禁地]看看。");
    else
        co_await Say(
            zud, "难道是禁地的灵脉？皇甫师叔他们正在看守灵脉，希望他们不会出事，我们赶紧去[禁地]看看吧。");
    HidePicture();
    Accept(GameTaskIndex::前往禁地查看);
}

} // namespace

Script TalkWithQinYangZhenRen()
{
    Checkpoint();
    Narrate("将魔渊被古魔占领以及各派即将到访灵汐派的事告知了青阳真人。");
    Say(青阳真人,
        "我们灵汐派向来都是以守护灵脉为己任，其他事本不应掺和，但是魔渊事关人魔两界，此事我们必须全力应对。");
    co_await Say(青阳真人, "中原武林各派既然要到访我们灵汐派，那我们也得好生招待，稍后我会让弟子们安排好的，"
                           "你们先回去休息吧。");
    Complete(GameTaskIndex::回灵汐派通知掌门);
    co_await WakeToTheAttack();
    co_await BeStabbedFromBehind();
    if (!co_await Fight(GameEventType::灵汐派杀手, "灵汐派"))
    {
        co_await GoBack();
        co_return;
    }
    // Before BackInPlace, so that the scene of the sect starts by night.
    Set(VariableIndex::正魔恩怨, 7);
    Set(VariableIndex::最终决战, 1);
    co_await BackInPlace();
    co_await FearForTheVein();
}

Script TalkWithHuangFuChuan()
{
    Say(皇甫川, "你们可回来了，东西已经弄到手了吗？");
    co_await Say(zud, "嗯。");
    ShowHandOver(zud, 皇甫川, ItemIndex::海渊镇魔石);
    co_await Say(皇甫川, "好，我把这个交给掌门师兄，你们先回去休息吧。");
    Complete(GameTaskIndex::净化灵脉的材料);
    ComeOn(沈清雨, -1220);
    co_await Say(沈清雨, "到家了。师父再要出门买烧饼，总得有人拦着。往后缺人手，回来喊我一声。");
    GameParty::ExpelCharacter(沈清雨);
    co_await HearTheHeadOfTheSect();
    co_await Later("聊天完毕跟掌门告辞后，\n众人各自收拾行李，做好了出发的准备。", 0.8f,
                   [] { Stand({zud, 顾梦瑶}); });
    co_await Say(顾梦瑶, "[临安城]位于江南地区，从即墨城一直往南就能到达，准备好就出发吧。");
    Accept(GameTaskIndex::海上寻仙);
    Set(VariableIndex::净化灵脉的材料, 3);
    Set(VariableIndex::遇见紫夜, 1);
    Set(VariableIndex::海上寻仙, 1);
}

// A trade, not a present: it doesn't count towards the presents of the day.
ScriptOf<Consent> GiveHuangFuChuanHisWine()
{
    ShowHandOver(zud, 皇甫川, ItemIndex::醉仙酿);
    co_await Say(皇甫川, "哎呀，你小子真是有心了，还特地从洛阳弄来这[醉仙酿]来帮师叔解馋。");
    ShowHandOver(皇甫川, zud, ItemIndex::名扬剑);
    co_await Say(皇甫川, "师叔我也不是个小气之人，这些玩意你拿去吧，应该能用得上。");
    co_await Receive({.items = {MakeItem(ItemIndex::名扬剑), MakeItem(ItemIndex::定灵石, 10)}});
    GameParty::LoseItem(ItemIndex::醉仙酿, 1);
    FirstTalkFavor(皇甫川, {15, 25});
    StoreTools::UnlockAchievement(AchievementID::名扬剑);
    co_return Consent::Done;
}
