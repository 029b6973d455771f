#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// The two ways into the demon lord's hall in 九黎城: by force, and to save him. Here the hall is only a
// picture: GameParty::RegionIndex still says that the party is in the street.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script AskForTheSword()
{
    Stand(HeroAndCompanionWith(紫夜, 1), {呼延昭, 申屠狂});
    Say(呼延昭, "弈长风。你肯到九黎城来，是想通了？本君身边的位子，还给你留着。");
    Say(zud, "我是来要九黎剑的。");
    co_await Say(呼延昭, "凭什么？凭灵汐派把它锁了二十年？");
    StepTo(紫夜, -300);
    StepTo(zud, -800);
    Say(紫夜, "凭我。魔界九黎族公主，{紫夜}。那是我们家的东西，拿来吧。");
    Say(呼延昭, "本君是蚩尤之后。祖宗的剑，轮不到一个来路不明的丫头伸手。");
    Say(紫夜, "蚩尤之后？过来我闻闻。嗯，是有那么一星半点，一缸水里滴了一滴酒。冒牌货。");
    Say(呼延昭, "你说什么？");
    Say(紫夜, "我族有门秘术，临死把血化进地脉，过上千百年，再借别人的胎生出来。");
    Say(紫夜, "蚩尤死在人间，血也散在人间。你不过是落地的时候，碰巧沾上了一点。");
    Say(紫夜, "这点血，连剑都叫不醒。它留在人间是块废铁，回到魔界，能救我全族。");
    Say(呼延昭, "一派胡言！你有全族，本君就没有？没了这把剑，正道明日就敢踏平九黎城。");
    co_await Say(呼延昭, "看在上一辈的份上，本君今日不杀人。出去。");
    Act(紫夜, "draw");
    co_await Say(紫夜, "你叫谁出去？论辈分，你得给我磕头！");
    StepTo(zud, -300);
    StepTo(紫夜, -800);
    co_await Say(zud, "紫姨，把弓放下。魔君，我们今日只是来商量，不是来动手的。");
    Act(紫夜, "sheathe");
    Say(呼延昭, "那便商量完了。");
    Say(申屠狂, "够了。君上，交给老夫。");
    co_await Say(申屠狂, "几位，请吧。趁这殿上还没有人拔刀。");
}

Script HearOfThePearl()
{
    Stand(HeroAndCompanionWith(紫夜, 1), {申屠狂});
    Say(申屠狂, "小子，那把剑，别再惦记。正魔两家的事，也别再掺和。你夹在当中，两头的刀都砍得着你。");
    Say(zud, "前辈的好意我心领了。该我做的事，躲不掉。");
    Say(申屠狂, "跟你爹一个腔调。他说这话的时候，本事比你大十倍。");
    Say(zud, "前辈既认得我爹娘，可知道我娘的[破界珠]在哪里？");
    Say(申屠狂, "……圣女把它藏在城西北的[西蜀_蚩尤冢]，亲手布了阵。旁人进不去，这位公主，或许可以。");
    co_await Say(zud, "多谢前辈。");
}

// The door of the hall after it has fallen, and the 古魔 before it, whom it buries.
const Extras brokenDoor{{"倒门"}, 1.1f}, doorkeeper{{"古魔刀"}, 1};
constexpr float doorway = -1380;

Script BreakTheSiege()
{
    co_await Overlay("主城里到处是古魔。众人一路杀到大殿门外。\n门里，呼延昭和炎舞已被围在当中。",
                     "厅堂/九黎城");
    Stand({古魔领主冰}, {呼延昭, 炎舞});
    Wear(呼延昭, "带伤");
    doorkeeper.Stand(-1200);
    Enter(古魔, 1420);
    LookAt(炎舞, 古魔);
    DrawAll();
    Say(古魔领主冰, "剑没了，魔器没了，站也站不稳了。这就是人间的魔君。");
    Say(古魔领主冰, "跪下。本座缺个看门的。你这一城的人，也可以留着，慢慢吃。");
    Say(呼延昭, "魔渊的门，是本君替你们开的。那是错。这双膝盖要是也弯了，便是贱。");
    co_await Say(古魔领主冰, "那就先从膝盖吃起。");
    Act(古魔领主冰, "attack");
    StepTo({呼延昭, 炎舞}, 620, 0.3f);
    doorkeeper.GoOff(0);
    brokenDoor.Stand(doorway);
    ComeOn(HeroAndCompanion(), -860, 0.4f);
    co_await Wait(0.4f);
    Act(zud, "attack");
    Flash("刀光/冰", {-560, -150}, 600);
    StepTo(古魔领主冰, -200, 0.3f);
    LookAt(古魔领主冰, zud);
    Narrate("殿门轰然倒下，压住了一头古魔。弈长风一行踩着门板冲了进来。");
    co_await Say(古魔领主冰, "又送来几个。也好，一并冻上。");
}

} // namespace

Script ForceTheDemonLordsGate()
{
    Stand(HeroAndCompanionWith(紫夜, 1), {魔族统领});
    Act(魔族统领, "draw");
    co_await SayAndStay(魔族统领, "站住！九黎主城，岂是你们乱闯的？再往前一步，休怪斧下无情！");
    if (co_await Choose("强行闯入", "暂时离开") != 0)
        co_return;
    Extras{{"九黎勇士", "九黎勇士枪"}}.ComeOn(860, 0.7f);
    co_await Say(魔族统领, "好胆！来人，给我拿下！");
    const bool won = co_await Fight(GameEventType::九黎城护卫, "九黎城");
    co_await BackInPlace();
    Stand(HeroAndCompanionWith(紫夜, 1), {魔族统领});
    const Extras guards{{"九黎勇士", "九黎勇士枪"}};
    guards.Stand(1100);
    DrawAll();
    if (won)
    {
        guards.Act("kneel");
        co_await Receive({.prestige = 500, .items = {MakeItem(ItemIndex::星石, 2)}});
    }
    GoOff(魔族统领);
    ComeOn(申屠狂, 380);
    Say(申屠狂, "都住手！小子，老夫叫你回山，你倒打到老夫家门口来了。做什么？");
    Say(zud, "晚辈有几句话，非当面对魔君说不可。");
    co_await Say(申屠狂, "……把剑收了，跟我来。");
    Act({zud, 紫夜}, "sheathe");
    co_await Wait(0.7f);
    co_await Overlay("申屠狂在前引路，众人穿过一重又一重门，\n在大殿上见到了呼延昭。", "厅堂/九黎城");
    co_await AskForTheSword();
    co_await Later("众人拉着紫夜，跟在申屠狂身后出了主城。");
    co_await HearOfThePearl();
    Accept(GameTaskIndex::寻找破界珠);
    Set(VariableIndex::破界珠支线, 1);
}

Script RescueTheDemonLord()
{
    co_await BreakTheSiege();
    co_await Win(GameEventType::古魔寒獗, "九黎城");
    Set(VariableIndex::保护九黎城支线, 2);
    ShowPicture("厅堂/九黎城");
    Stand({});
    brokenDoor.Stand(doorway);
    for (int place = 0; const CharacterIndex who : HeroAndCompanionWith(呼延昭, 1))
        Enter(who, -PuppetStage::Mark(place++));
    Wear(呼延昭, "带伤");
    Enter(古魔领主冰, PuppetStage::Mark(0));
    Enter(古魔, 1150);
    Enter(炎舞, -PuppetStage::Mark(3));
    DrawAll();
    co_await Receive({.prestige = 1000, .items = {MakeItem(ItemIndex::星石, 3)}});
    co_await Say(古魔领主冰, "本座记住你的气味了。等魔气灌满人间，头一个就来找你。");
    GoOff(古魔领主冰, 0.8f);
    GoOff(古魔, 0.6f);
    co_await Narrate("说完[古魔领主冰]便带着剩余的古魔逃走了……");
    HidePicture();
    Stand(HeroAndCompanionWith(呼延昭, 1), {魔族统领});
    Wear(呼延昭, "带伤");
    Extras{{"古魔刀"}, 1}.Lie(1250);
    LookAt(魔族统领, "古魔刀");
    DrawAll();
    co_await Caption("救下呼延昭后，众人又同魔族一道，逐街逐巷清剿古魔。\n天亮时，九黎城里重新升起了炊烟。");
    StoreTools::UnlockAchievement(AchievementID::申屠狂的遗愿);
}
