#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/stories/Spoils.h"
#include "foundation/effects/PuppetStage.h"
#include "state/StoreTools.h"
#include "story/Extras.h"

// The seal of the 魔渊, the tomb of 蚩尤, and the night in the forbidden ground.

using namespace Story;
using enum CharacterIndex;

// How large a formation lies on the ground, and where its middle is.
constexpr float seal = 1.1f, heart = PuppetStage::floor + 75;

Script TaskKaiQiMoYuanFengYing(SecretPlaceLot lot)
{
    Stand({zud, 顾梦瑶, 紫夜});
    Extras{{"法阵"}, seal}.Stand(1000);
    Extras{{"狻猊王"}, 1.3f}.Stand(650);
    Extras{{"狻猊"}}.Stand(1450);
    co_await Say(zud, "地上这些刻痕，一道就有一人宽……这便是黄帝留下的封印法阵。先把盘在阵上的凶兽赶开！");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::狻猊王, 1);

    Stand({顾梦瑶, 紫夜}, {zud});
    PutDown("法阵", 1000, seal);
    co_await Receive({.prestige = 500, .items = {Stars(1)}});
    co_await Say(zud, "都退到阵外去。待会儿不论看见什么，别来扶我。");
    LookAt(zud, "法阵");
    Act(zud, "skill1");
    Flash("通天/金", {1000, heart}, 800, 5);
    co_await Wait(0.9f);
    Act(zud, "kneel");
    Flash("通天/金", {1000, heart}, 1100, 20);
    co_await Caption(
        "随后弈长风按照蓬莱仙人教的方法，用体内的轩辕神力催动[轩辕剑伪]来重启法阵，三个时辰后……");
    Vanish("法阵", 0.5f);
    PutDown("亮阵", 1000, seal);
    LookAt(zud, "亮阵");
    Flash("爆焰/金", {1000, -50}, 1300, 2);
    Flash("通天/金", {1000, heart}, 1100, 20);
    co_await Say(zud, "亮了……最后一道也亮了。法阵转起来了。");
    LookAt(zud, 顾梦瑶);
    co_await Say(zud, "不碍事，只是身上的神力抽空了，得养些日子。梦瑶，现在可以扶了。");
    StepTo(顾梦瑶, 40, 0.3f);
    StepTo(zud, 380, 0.3f);
    Act(zud, "sheathe");
    Say(zud, "剑是断过的，我也不是黄帝。这道封印，不知挡不挡得住魔劫。");
    co_await Say(zud, "呼延昭不会干看着。回西边的[九黎城]，盯住魔族的动静。");
    Complete(GameTaskIndex::开启魔渊封印);
    Accept(GameTaskIndex::返回九黎城);
    Set(VariableIndex::广野原主线, 4);
}

Script TaskQunZhaoPoJieZhu(SecretPlaceLot lot)
{
    Stand(HeroAndCompanionWith(紫夜, 1));
    Extras{{"紫阵"}, seal}.Stand(1180);
    Extras{{"狻猊王"}, 1.3f}.Stand(650);
    Flash("灵光/雷", {1500, -50}, 800, 5);
    Enter("破界珠", {1500, -130}, 1.6f * PuppetStage::manHeight);
    co_await Say(zud, "[破界珠]就在那座法阵里。守阵的畜生叫魔气浸了二十年，眼睛都红了，当心！");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::狻猊王_魔, 1);

    Stand({zud}, {紫夜});
    PutDown("紫阵", 0, seal);
    Enter("破界珠", {0, 180}, 1.6f * PuppetStage::manHeight);
    co_await Say(紫夜, "是姐姐布的阵。收尾这一笔总往上翘，教了我多少回，她自己倒一直没改。");
    Act(紫夜, "prop");
    Flash("灵光/雷", {0, 0}, 800);
    Vanish("紫阵", 1.6f);
    Go("破界珠", {0, -150}, 1.2f);
    co_await Narrate("紫夜伸出手指，顺着那一笔慢慢描完。法阵无声地散了，一串珠子落下来，正落在两人掌心。");
    co_await Receive({.prestige = 1000, .items = {MakeItem(ItemIndex::破界珠), Stars(3)}});
    Complete(GameTaskIndex::寻找破界珠);
    Set(VariableIndex::破界珠支线, 2);
    StoreTools::UnlockAchievement(AchievementID::寻找破界珠);
}

static Script RescueHuangFuChuan()
{
    const Extras assassin{{"灵汐派杀手"}}, doorkeeper{{"灵汐派杀手刀"}};
    Stand({皇甫川}, {陆鼎天});
    assassin.Stand(900);
    Flash("毒雾/魔", {1450, -100}, 1200, 6);
    Wear(皇甫川, "溅血");
    Act(皇甫川, "kneel");
    Say(皇甫川, "灵脉……姓陆的，我当你是来帮忙的，还分了你半壶酒！");
    Say(陆鼎天, "酒是好酒。灵脉已经断了，皇甫兄伤成这样，何必再撑？老夫送你一程，不疼的。");
    co_await Say(皇甫川, "急什么。剩下那半壶，我还没喝完呢。");

    const bool withPupil = InParty(沈清雨);
    const CharacterIndex asker = withPupil ? 沈清雨 : zud;
    StepTo(皇甫川, -800);
    doorkeeper.ComeOn(-430, 0.5f);
    doorkeeper.Wear("带伤");
    co_await Wait(0.5f);
    doorkeeper.Act("death");
    ComeOn(zud, -20, 0.6f);
    ComeOn(紫夜, withPupil ? -1580 : -1220, 0.7f);
    if (withPupil)
        ComeOn(沈清雨, -1190, 0.6f);
    DrawAll();
    Flash("刀光/金", {250, 0}, 900, 2);
    StepTo(陆鼎天, 700, 0.4f, 140);
    assassin.GoOff(0.5f);
    co_await Narrate("石门外滚进来一个守门的杀手，再也不动了。弈长风跨过他，站到了皇甫川身前。");
    LookAt(zud, 皇甫川);
    LookAt(皇甫川, asker);
    Say(asker, withPupil ? "师父你没事吧？" : "皇甫师叔你没事吧？");
    Say(皇甫川, withPupil ? "当然有事啊！不过你们可算是来了，再晚点你师父我可要交代在这了！"
                          : "当然有事啊！不过你们可算是来了，再晚点你师叔我可要交代在这了！");
    co_await Say(asker, "……");
}

static Script UnmaskLuDingTian()
{
    LookAt({zud, 皇甫川}, 陆鼎天);
    Say(陆鼎天, "长风贤侄，跑得这样急，仔细旧伤。老夫原想，这一幕就不必叫你看见了。");
    Say(zud, "陆掌门……借我灵光镜的是你，替我说话的也是你。那个黑袍尊者，难道一直是你？");
    Say(陆鼎天, "那可冤枉老夫了。[黑袍尊者]是岳掌门。老夫不过在江南，借他的袍子穿了两日。");
    Say(陆鼎天, "他要盟主，呼延昭要活路，你要那把剑。老夫谁也不曾勉强，只是人人都帮了一把。");
    co_await Say(陆鼎天,
                 "哦，只有一回。武林大会上，你怀里那面镜子，是老夫叫它烫的。岳野那孩子，你不必太过自责。");
    StepTo(zud, 100, 0.3f);
    Act(zud, "attack");
    Vanish(陆鼎天, 0.7f);
    Extras{{"袍角"}, 1.8f}.Stand(300);
    Flash("爆焰/魔", {700, 0}, 1300, 3);
    Extras{{"炎魔统领"}}.ComeOn(620, 0.5f);
    Extras{{"冰魔"}}.ComeOn(1040, 0.5f);
    Extras{{"古魔"}}.ComeOn(1520, 0.5f);
    co_await Narrate("弈长风一剑刺去，手没有抖。剑尖只挑下一片袍角。陆鼎天含笑退入黑雾，雾里踏出几头古魔。");
}

Script TaskQianWangJinDiChaKan(SecretPlaceLot lot)
{
    co_await RescueHuangFuChuan();
    co_await UnmaskLuDingTian();
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::陆鼎天禁地, 1);

    Stand({zud}, {紫夜});
    Enter(皇甫川, -960);
    Wear(皇甫川, "溅血");
    Act(皇甫川, "kneel");
    if (InParty(沈清雨))
        Enter(沈清雨, -1380);
    Say(zud, "剑和魔器他都到手了。为什么还要毁一条灵脉？");
    Say(紫夜, "你还记不记得，我说古魔到了人间，就是鱼上岸？");
    Say(紫夜, "人间魔气薄，是因为地底下有灵脉，漏进来多少，就化掉多少。");
    Say(紫夜, "如今灵脉断了，魔渊又敞着。他只消拿三件魔器，把那边的魔气往这边引。");
    Say(紫夜, "他不是要鱼上岸。他是要把岸淹了。");
    Say(紫夜, "到那时候，人间就是第二个魔界。我是在那种地方长大的，长风，那里不长庄稼。");
    co_await Say(zud, "那就赶在水漫上来之前，把口子堵上。");
    LookAt(zud, 皇甫川);
    co_await Say(zud, "外头还在厮杀。师叔，我背你。先[离开禁地]，去帮掌门他们。");
    Complete(GameTaskIndex::前往禁地查看);
    Set(VariableIndex::最终决战, 2);
}

// The 女娲石 on the left, the 神农鼎 on the right, and between them the hero, kneeling at his sword.
static void StandAboutTheSeal()
{
    Stand({});
    PutDown("亮阵", 0, seal);
    Extras{{"神农鼎"}}.Stand(460);
    Extras{{"女娲石"}}.Stand(-460);
    for (const auto& [who, x] : {std::pair(zud, 0.f), {顾梦瑶, -760.f}, {紫夜, 820.f}, {皇甫川, -1080.f}})
        Enter(who, x);
    Wear(皇甫川, "裹伤");
    DrawAll();
    Act(zud, "kneel");
}

static Script GuardTheSeal()
{
    StandAboutTheSeal();
    Flash("通天/金", {0, heart}, 1100, onAndOn);
    for (const float x : {-1500.f, 1240.f})
        Extras{{x < 0 ? "古魔刀" : "古魔叉"}}.Stand(x);
    for (const auto& [guard, demon] : {std::pair("皇甫川", "古魔刀"), {"紫夜", "古魔叉"}})
    {
        LookAt(guard, demon);
        Spar(guard, demon, onAndOn);
    }
    co_await Caption("弈长风把剑插进阵眼，左放女娲石，右放神农鼎。\n"
                     "三足立定，古魔也扑了上来。皇甫川吊着一条胳膊，\n领众人围成一圈，没有放一头过去。");
}

Script TaskChongQiMoYuanFengYing(SecretPlaceLot lot)
{
    Stand({}, {陆鼎天});
    Flash("毒雾/魔", {1100, 0}, 1500, 8);
    for (const float x : {140.f, 380.f, 620.f})
        Flash("灵光/魔", {x, 420}, 380, 8);
    Enter("三魔器", {380, 330});
    ComeOn({zud, 顾梦瑶, 紫夜}, -520);
    Narrate("三件魔器悬在陆鼎天头顶，黑气从深渊里倒卷上来，像一条竖着流的河。听见脚步，他收了手。");
    co_await Say(陆鼎天, "只差几步，偏有人来敲棋盘。也罢，贤侄远道而来，老夫先陪你下完这一局。");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::陆鼎天魔渊, 2);

    Stand({zud, 顾梦瑶, 紫夜}, {陆鼎天});
    Wear(陆鼎天, "溅血");
    DrawAll();
    Enter("三魔器", {380, 330});
    co_await Receive({.prestige = 1000, .items = {Stars(3)}});
    co_await Narrate("陆鼎天低头看了看胸前的血，像是不大相信。");
    Vanish("三魔器", 0.3f);
    Flash("毒雾/魔", {380, -100}, 1100, 2);
    GoOff(陆鼎天, 0.6f);
    co_await Narrate("他袍袖一卷，收了魔器，贴着崖壁遁走了。");
    StepTo(zud, 300, 0.4f);
    co_await Say(zud, "别追。这口子多敞一刻，外头就多死一个人。先重启封印！");
    co_await GuardTheSeal();
    StandAboutTheSeal();
    Extras{{"古魔刀"}, 0.8f, true, 90}.Lie(-1500);
    Extras{{"古魔叉"}, 0.8f, true, 90}.Lie(1240);
    Flash("通天/金", {0, heart}, 1100, 6);
    StepTo(顾梦瑶, -330, 0.5f);
    co_await Narrate("一个时辰后，金光合拢，渊里的风停了。弈长风还没松开剑柄，顾梦瑶已经扶住了他。");
    co_await Wait(0.1f);
    PutOut("通天/金");
    Flash("天光", {-110, -330}, 1400, onAndOn);
    co_await Narrate("没了魔气，古魔死的死，逃的逃。头顶的黑云裂开一道缝，众人这才知道，外头是白天。");
    Complete(GameTaskIndex::重启魔渊封印);
    Set(VariableIndex::最终决战, 6);
    co_await LeaveFor(CityIndex::灵汐派, lot);
}
