#include "Figure.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"

#include <utility>

// The mouth of the 魔渊, the last fight, and the epilogues.

using namespace Story;
using enum CharacterIndex;

namespace
{

constexpr const char *abyss = "魔渊入口", *stormed = "魔渊入口-血战", *wilds = "荒原";
constexpr float lastStand = 1120;

// The battle in the background: pairs that fight as shadows in the mist, before the torn banners.
void FightInTheMist()
{
    constexpr stage::Color dusk{0.2f, 0.06f, 0.11f};
    constexpr struct
    {
        const char *one, *other;
        float x, nearness;
    } pairs[] = {{"古魔甲", "帮派弟子甲", -960, 0},
                 {"魔族勇士甲", "古魔乙", -400, 0.1f},
                 {"正派弟子甲", "古魔丙", -1640, 0.6f}};
    for (const auto& [one, other, x, nearness] : pairs)
    {
        const float feet = -300 - 50 * nearness, height = 330 + 190 * nearness;
        for (const auto& [who, place] : {std::pair{one, x}, {other, x + 0.85f * height}})
            Enter(who, {place, feet}, height).mist = dusk * stage::Color{1, 1, 1, 0.85f - 0.5f * nearness};
        LookAt(one, other);
        LookAt(other, one);
        Spar(one, other, onAndOn);
    }
    DrawAll();
}

Script FaceLuDingTian()
{
    ShowPicture(wilds);
    Stand({}, {陆鼎天});
    ComeOn(zud, -300);
    ComeOn(顾梦瑶, -660);
    ComeOn(封玲露, -1020);
    co_await Say(陆鼎天, "呵呵，长风贤侄。各派都守着山口不肯进来，只有你们几个还惦记着老夫。伤可好些了？");
    Flash("天暗", {680, 280}, 1700, onAndOn);
    Enter(古魔领主炎, {1600, 1200});
    StepTo(古魔领主炎, 950, 0.6f);
    ComeOn(古魔, 1550);
    ComeOn(古魔领主冰, -1500);
    constexpr float allAround = 90;
    Extras{{"古魔刀", "古魔斧"}, 0.62f, true, allAround}.ComeOn(-130, 1.4f);
    Extras{{"古魔叉"}, 0.62f, true, allAround}.ComeOn(150, 1.2f);
    Narrate("头顶一暗。{古魔领主炎}扑落在前，{古魔领主冰}堵住了后路，四下里全是古魔。");
    Say(陆鼎天, "你爹娘是怎么死的，你问了一路，人人都只说一半。二十年前那一仗，两边本该杀得一个不剩。");
    Say(陆鼎天, "是他们夫妇站到了当中，拿两条命掀了老夫的棋盘。老夫只好一颗一颗，重新摆起。");
    co_await Say(陆鼎天, "难为你自己送上门来。来，贤侄，该你落最后一子了。下完，老夫送你去见他们。");
}

// The end of the two demon lords, who had sworn to come back. Their remains lie there until the next Stand.
Script FellTheDemonLords()
{
    ShowPicture(wilds);
    Stand({zud, 顾梦瑶, 封玲露});
    Enter(古魔领主炎, -230);
    Enter(陆鼎天, lastStand);
    Wear(陆鼎天, "血衣");
    Enter(古魔领主冰, -1900);
    LookAt(古魔领主炎, zud);
    LookAt(古魔领主冰, 封玲露);
    LookAt(封玲露, 古魔领主冰);
    DrawAll();
    StepTo(zud, -530, 0.35f);
    co_await Wait(0.4f);
    Act(zud, "attack");
    Act(古魔领主炎, "death");
    Flash("爆焰", {-230, -100}, 900, 2);
    co_await Narrate(
        "{古魔领主炎}的狠话才说到一半，弈长风的剑已送进他胸口的焦疤。那疤，是紫夜在竹林里留下的。");
    constexpr float atHerBack = -1600;
    StepTo(古魔领主冰, atHerBack, 0.4f);
    co_await Wait(0.45f);
    Act(封玲露, "attack");
    Flash("碎裂/冰", {atHerBack, -150}, 900, 2);
    Vanish(古魔领主冰);
    Extras{{"冰碴"}}.Stand(atHerBack);
    co_await Narrate("{古魔领主冰}一声不响扑上来。封玲露斩在他膝上，那身子便从膝盖裂起，碎作一地冰碴。");
}

Script ShootDownTheNightmare()
{
    StepTo(顾梦瑶, -960);
    StepTo(封玲露, -1300);
    co_await Narrate("只剩陆鼎天还站着。他道袍尽赤，摇摇欲坠，脸上还挂着那副和气的笑。");
    StepTo(zud, lastStand - 440, 0.4f, 300);
    LookAt(zud, 陆鼎天);
    ComeOn(紫夜, -630, 0.7f);
    Act(紫夜, "draw");
    co_await Wait(0.45f);
    Extras{{"空袍"}, 0.78f}.Stand(lastStand);
    LookAt(zud, "空袍");
    Act(zud, "raise");
    Vanish(陆鼎天, 0.8f);
    Flash("毒雾/魇", {lastStand, -260}, 620, 3);
    co_await Narrate("弈长风举起剑。剑还没落，那身子先瘪了下去，一股黑烟从七窍里涌出，直往天边蹿。");
    StepTo(zud, lastStand - 500, 0.3f);
    LookAt(zud, 紫夜);
    Act(紫夜, "attack");
    Flash("箭矢/逐魇", {-500, -60}, 600);
    Flash("落雷/满天", {lastStand, 560}, 1100);
    co_await Narrate("紫夜的弓早已拉满。一箭带着雷声追上去，半边天都照成了紫色。");
    Flash("爆焰/雷", {lastStand, 560}, 900, 2);
    Narrate("云里传来一声惨叫，不像人声。风一吹，什么都没有了。");
    Say(zud, "那股黑烟……是什么？");
    Say(紫夜, "[魇魔]。它钻进人的身子，穿衣裳一样穿着。真正的陆鼎天，早就死了。");
    Say(紫夜, "面对面站着，连我都闻不出来。藏得这样深，又这样强，少说也活了几千年。");
    co_await Say(紫夜, "叫它走脱，换张脸又是一个好人。亏得你紫姨手快。……姐姐，这一箭是替你射的。");
}

// The hero breaks the three relics that lay under 陆鼎天's empty robe, and gives the 九黎剑 to 紫夜.
Script BreakTheRelics()
{
    Stand({紫夜, 顾梦瑶, 封玲露}, {zud});
    Extras{{"空袍"}, 0.78f}.Stand(1500);
    Extras{{"落剑"}}.Stand(1080);
    DrawAll();
    LookAt(zud, 紫夜);
    constexpr const char* relics[] = {"神鬼令", "炼魂石", "逆星盘"};
    constexpr float first = 700, apart = 190, inTheAir = -160, bladesLength = 320;
    for (float x = first; const char* relic : relics)
        Enter(relic, {std::exchange(x, x + apart), inTheAir});
    Reply<bool> read =
        Caption("九黎剑和三件魔器，都在那件空了的道袍底下。\n弈长风举起轩辕剑，魔器一剑一件，劈得粉碎。\n"
                "九黎剑，他看了很久，双手递给了紫夜。",
                0.8f, 0);
    co_await Wait(3.2f); // until the text tells how he breaks them
    LookAt(zud, "落剑"); // which lies beyond the relics
    for (float x = first; const char* relic : relics)
    {
        Act(zud, "attack");
        co_await Wait(0.35f);
        Flash("碎裂/魔", {std::exchange(x, x + apart), inTheAir + 60}, 500);
        Vanish(relic, 0.1f);
        co_await Wait(0.15f);
        StepTo(zud, x - bladesLength, 0.3f);
        co_await Wait(0.35f);
    }
    Vanish("落剑", 0.1f);
    Wear(zud, "九黎剑");
    co_await Wait(0.7f);
    LookAt(zud, 紫夜);
    StepTo(zud, -20, 0.8f);
    co_await Wait(1);
    Wear(zud, "空手");
    Wear(紫夜, "九黎剑");
    Act(zud, "bow");
    co_await Wait(1); // whoever has read already sees it, too
    co_await read;
}

std::vector<SpecialEvent::Tableau> Epilogues()
{
    return {
        {"各地/永安城",
         {牛半山, 沈清雨, 萧凌云, 顾梦瑶, zud, 封玲露, 紫夜, 洛羽, 戒空},
         "散伙的酒摆在永安城，从晌午喝到掌灯。\n谁也不肯先说告辞，末了是店家来收的碗。\n"
         "城门口捏糖人的要收摊，弈长风全买了，一人一个，散了。",
         {"酒案", "酒案二", "酒案三", "酒案四"}},
        {"庭院/双绝门",
         {顾梦瑶, zud, 封玲露},
         "弈长风把曦月师太那封信烧在师父坟前，说，剑回家了。\n又到双绝门，给架上那杆旧枪上了油，叫了一声爹。"
         "\n"
         "此后他与顾梦瑶、封玲露专管不平事，留名只写双绝门。"},
        {"魔渊入口-封",
         {zud, 紫夜},
         "秋夜藏在蚩尤冢的破界珠，把妹妹和九黎剑送回了魔界。\n紫夜杀退古魔，九黎一族从此不必再向羽魔低头。\n"
         "临走那天，她只对外甥说了四个字：去去就回。"},
        {"灵汐派-夜晚",
         {萧凌云, 沈清雨},
         "萧凌云与沈清雨回了灵汐派，灵脉断了，剑法倒见长。\n藏剑阁没有空着，里头住了一屋子打仗剩下的孩子，\n"
         "有角的没角的，都归大师兄掖被子，清雨师姐教写字。",
         {},
         {"男童", "角童", "女童", "角童二"}},
        {"两军阵前",
         {牛半山, 杨成},
         "牛半山和杨成投了军，双双做到先锋官。\n两军阵前叫战，牛先锋常常喊到一半就没了词，\n杨先锋便在旁边，"
         "小声提他一句。",
         {"士兵甲", "士兵乙", "士兵丙"}},
        {"各地/黄土村",
         {凛月, 洛羽},
         "凛月随洛羽出了关，把关外的匪寨挨个拔了。\n"
         "黄土村凑了银子来谢，凛月掂了掂，又放了回去，\n只讨了一碗水喝。",
         {"老妪", "农夫", "男子"}},
        {"各地/长安城",
         {戒空},
         "戒空回到长安城，不撞钟，不坐禅，哪里暖和睡哪里。\n有人问他，降过魔的高僧怎么还喝酒。\n"
         "他说：施主，魔就是这么降的。"},
        {"各地/九黎城",
         {呼延昭, 啸天},
         "广野原的结界没有再立，呼延昭头一个走出来，没带剑。\n"
         "啸天留在九黎城，满城叫他英雄。起初有人抬手他就躲，\n后来才惯了：人家是要拉他回家吃饭。",
         {"老妪长角", "角童", "男子长角"}},
        {"庭院/唐家堡",
         {唐果, 唐风, 唐彬},
         "唐风、唐果、唐彬回了唐家堡。\n唐风把那趟镖写成三十页，唐果嫌里头自己打得太少。\n"
         "唐彬另附了一页，是一路上替果儿姐赔的桌椅。"},
        {"竹林古道",
         {夏菡柳},
         "夏菡柳在旧址上重建了青衣派，门规第一条是不问出身。\n开山那日，弈长风收到一封没有落款的信。\n"
         "纸上涂了又涂，只剩两个字：多谢。",
         {"青衣弟子", "青衣弟子二"}},
        {"庭院/落霞山庄",
         {黎震南, 黎暮芸},
         "黎暮芸回到落霞山庄，老庄主为她摆下比武招亲的擂台。\n擂台摆了三个月，她一场也没输过。\n"
         "后来，封了多年的那座炉又开了。爷爷看火，孙女抡锤。"},
        {"仙人居",
         {付轻歌},
         "付轻歌把算盘交给商会的长辈，独自去了海岛修行。\n"
         "有船经过，她不问货价，只问风从哪边来。"},
        {"各地/长乐村",
         {岩刚},
         "岩刚回了长乐村，娶了妻，第二年添了个女儿。\n孩子问起墙上那把大斧头是做什么的。\n他想了想，说：砍柴"
         "的。",
         {"女子"},
         {"女童"}},
        {"青丘夜话",
         {苏七七},
         "苏七七回到青丘宫，每晚给小狐狸们讲人间的事。\n从前她开口总是“姥姥说”，如今是“七七亲眼见的”。\n"
         "讲到灯油尽了，她便说：今日就到这里，都睡吧。",
         {},
         {"狐童一", "狐童二", "狐童三", "狐童四", "狐童五"},
         {zud, 顾梦瑶, 封玲露, 紫夜, 萧凌云, 沈清雨, 牛半山, 杨成, 凛月, 洛羽, 戒空, 啸天, 唐风, 唐果, 唐彬,
          夏菡柳, 黎暮芸, 付轻歌, 岩刚}},
    };
}

} // namespace

Script HandleEvent_MoYuanRuKouGuMo(SpecialEvent& guard)
{
    co_await Win(GameEventType::炎魔统领_魔, 0);
    co_await Receive({.gold = 1000, .items = {MakeItem(ItemIndex::星石, 2)}});
    Set(VariableIndex::魔劫降临主线, 5);
    co_await guard.Leave();

    ShowPicture(abyss);
    Stand({zud, 紫夜, 顾梦瑶, 封玲露});
    Extras{{"炎魔统领"}}.Lie(1440);
    co_await Say(zud, "上回来，这里连只鸟都没有。古魔怎么替魔渊把起门来了？");
    StepTo(紫夜, 380, 0.9f);
    Flash("毒雾/魔", {1000, 0}, 1100, 6);
    Say(紫夜, "别往前了。这风是从里头吹出来的，是我家那边的味道。封印叫人破了。");
    Say(zud, "神器找齐了，门倒先开了。它们守在这里，是要成群往人间去？");
    Say(紫夜, "说不通。人间魔气这样薄，它们来了就是鱼上岸。费这么大力气，图什么？");
    co_await Say(zud, "不知深浅，不能拿大家的命去探。先回西边的[九黎城]，薛老板的耳朵最灵。");
    HidePicture();
}

Script HandleEvent_KaoJinMoYuan(SpecialEvent&)
{
    constexpr float fartherOff = 520;
    ShowPicture(stormed);
    FightInTheMist();
    // The sects of the plains hold the way in.
    const std::string elder = "正派长老裹伤", demon = "古魔";
    Enter(elder, 50, fartherOff);
    Enter(demon, 700, fartherOff);
    LookAt(elder, demon);
    const Extras disciple{{"正武派弟子刀"}}, veteran{{"魔族勇士"}};
    disciple.Stand(1400);
    disciple.Act("raise");
    Spar(elder, demon, onAndOn);
    co_await Narrate("离魔渊越近，魔气越浓，大白天暗得像黄昏。满地都是血，各派弟子正同古魔绞杀在一处。");
    disciple.Act("kneel");
    veteran.ComeOn(1060, 0.6f);
    co_await Wait(0.65f);
    veteran.Act("bar");
    co_await Narrate("一个正武派弟子跌倒了。挡到他身前的，是个头上长角的老兵。");
    ComeOn(zud, -520, 0.6f);
    ComeOn(顾梦瑶, -940, 0.7f);
    ComeOn(封玲露, -1360, 0.8f);
    DrawAll();
    co_await Say(zud, "这条路是他们拿命撑开的。别停，进[魔渊]，重启封印！");
    HidePicture();
    Set(VariableIndex::最终决战, 4);
}

Script HandleEvent_LuDingTian(SpecialEvent& luDingTian)
{
    co_await FaceLuDingTian();
    if (!co_await TryToWin(GameEventType::陆鼎天逃走, "最终决战"))
    {
        co_await Say(zud, "情况不对，先暂时撤退……");
        co_return;
    }
    Set(VariableIndex::最终决战, 8);
    Complete(GameTaskIndex::追杀陆鼎天);
    luDingTian.Leave();
    co_await FellTheDemonLords();
    co_await ShootDownTheNightmare();
    co_await BreakTheRelics();
    co_await SpecialEvent::RecursionDialog(Epilogues());
    SpecialEvent::ShowGamePassEvent();
}
