#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SpecialEventIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/GridPos.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PuppetStage.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "story/screens/CitySceneManager.h"
#include "tasks/GameTask.h"
#include "world/Land.h"

#include <utility>

// 灵汐派, the hero's own sect: where the story begins, and where it gathers for its end.

using namespace Story;
using enum CharacterIndex;

namespace
{

// Where puppets stand in the pictures, and how tall a man is there. The box of words reaches up to -400.
constexpr stage::Vec2 pagodaRoof{-1050, 590}, ridgeLeft{-290, 430}, ridgeRight{200, 430};
constexpr float onRoofs = 330;
constexpr stage::Vec2 bySword{0, -290}, doorway{1500, -350}, leftOfSword{-680, -350}, rightOfSword{680, -350};
constexpr float inPavilion = 720, watchSize = inPavilion / PuppetStage::manHeight;
constexpr stage::Vec2 hallSteps{0, -290};

// The night on which the 九黎剑 is stolen. Each act awaits the next one; if the player skips a line, the
// others are left out and the morning comes.

// The thieves' names aren't known yet: 炎舞 tells hers in 抚远镇, and 呼延昭 is recognised much later.
Speaker Temptress()
{
    return {炎舞, "红衣女子"};
}
Speaker Thief()
{
    return {呼延昭, "黑甲人"};
}

// Puts the stunned night watch on the floor, in front of those who have entered before.
void LayOutTheWatch()
{
    const Extras first{{"灵汐弟子剑"}, watchSize}, second{{"灵汐弟子"}, watchSize};
    first.Stand(-1330);
    second.Stand(0);
    first.Act("lie");
    second.Act("lie");
}

Script ComeBackWithoutIt()
{
    co_await Overlay("一个时辰后……", "灵汐派-夜晚");
    Enter(zud, hallSteps, 420);
    Say(zud, "追到山门，连个脚印都没有。人已经下山了。");
    co_await Say(zud, "现在只能先回去了……");

    ShowPicture("藏剑阁2");
    Enter(萧凌云, leftOfSword, inPavilion);
    Enter(zud, rightOfSword, inPavilion);
    LayOutTheWatch();
    Say(萧凌云, "我听见响动赶来，巡夜的师弟从门口一直倒到阁里。还好，都只是昏了过去。");
    Say(萧凌云, "可是九黎剑……不见了。");
    Narrate("将刚才发生的事告诉了{萧凌云}……");
    Say(zud, "都怪我。人家在房顶上露个面，我就追出去了。");
    Say(萧凌云, "派里就剩这几个人，换谁来守都一样。这事怪不到你头上。");
    Say(zud, "墙上挂得再满，少了那一把，也是空的。师父把藏剑阁交给我，我总不能还他一间空屋子。");
    Say(zud, "我要下山，找到那伙贼人，把剑夺回来。");
    Say(萧凌云, "就你一个人？掌门又在禁地里，连个帮手都派不出。难。");
    Say(zud, "我会小心的。就算夺不回剑，也得弄清楚他们是什么来路。");
    Say(萧凌云, "……拦你也拦不住。今晚先歇着，明日一早再下山。");
    co_await Say(zud, "嗯，那我先回去了。");
}

Script LoseTheSword()
{
    co_await Overlay("与此同时，藏剑阁内……", "藏剑阁1");
    Enter(呼延昭, leftOfSword, inPavilion);
    Wear(呼延昭, "空手");
    LayOutTheWatch();
    co_await Say(Thief(), "这就是九黎剑吗？");

    ShowPicture("藏剑阁2");
    Enter(呼延昭, bySword, inPavilion);
    LayOutTheWatch();
    Act(呼延昭, "draw");
    Say(Thief(), "残损至此，尚有这等威势。不愧是我魔族的上古神兵。");
    Enter(zud, doorway, inPavilion);
    co_await Say(zud, "放下那把剑！");
    Go(zud, stage::Vec2(500, -350), 0.5f);
    Act(zud, "draw");
    co_await Wait(0.5f);
    Flash("刀光/魔", stage::Vec2(260, 20), 520);
    Go(zud, stage::Vec2(950, -350), 0.5f, 250);
    co_await Wait(0.5f);
    Act(zud, "death");
    co_await Narrate("弈长风挺剑直刺。那人只把九黎剑横了横，弈长风便倒飞出去，撞得满墙的剑一齐乱响。");
    Go(呼延昭, stage::Vec2(280, 1200), 0.8f, 100);
    Go(zud, stage::Vec2(2300, -350), 1.6f);
    if (co_await Narrate("那人趁势跃上屋顶，没入夜色。弈长风爬起身来，拔腿便追。"))
        co_return;
    co_await ComeBackWithoutIt();
}

Script FightOnTheRoof()
{
    AudioPlayer::PlayBGM("环境音/被敌人包围", 1.5f, 2, 6);
    Say(zud, "三更半夜踩我灵汐派的瓦，阁下总该留个名号吧？");
    Say(Temptress(), "小哥好大的火气。奴家不过是来借样东西。");
    Say(zud, "灵汐派没有东西借给妖女。从哪儿来，回哪儿去！");
    co_await Say(Temptress(), "生得这样俊，一开口就撵人。要不，你送我一程？");
    Act(zud, "draw");
    co_await Say(zud, "好，我送你。看剑！");
    Spar(zud, 炎舞, 3);
    co_await Wait(2.2f);
    Wear(炎舞, "断袖");
    for (const auto& [piece, drift] : {std::pair("袖片", 150.f), {"袖片二", 330.f}})
    {
        Enter(piece, ridgeLeft + stage::Vec2(70, 150), onRoofs);
        Go(piece, ridgeLeft + stage::Vec2(drift, -drift), drift / 50);
    }
    if (co_await Narrate("月下剑光来去。斗到急处，那女子一双袖子叫他削去了半截。她低头看了看，反倒笑了。"))
        co_return;

    AudioPlayer::PlaySE("爆炸3", 1.5f);
    Flash("爆焰/魔", stage::Vec2(-1300, 150), 1500, 8);
    Narrate("忽然一声巨响，滔天的魔气从藏剑阁里涌了出来。");
    if (co_await Say(zud, "糟了，九黎剑的封印破了！得赶紧回去！"))
        co_return;
    Spar(炎舞, zud, 5);
    Say(Temptress(), "急什么？月色正好，再陪姐姐玩一会儿。");
    if (co_await Say(zud, "（原来她是来缠住我的……得想法子脱身！）"))
        co_return;
    co_await LoseTheSword();
}

Script GuardThePavilion()
{
    AudioPlayer::PlayBGM("环境音/夜晚", 2, 0);
    co_await Overlay("夜晚，灵汐派藏剑阁中……", "藏剑阁1", 0, 0.5f);
    Enter(zud, rightOfSword, inPavilion);
    Say(zud, "满山的灯照旧点着。灯底下的人，连我算上，数来数去，七个。");
    Say(zud, "皇甫师叔下山打壶酒，把清雨师姐也带走了。这壶酒，打了快一年。");
    Say(zud, "掌门和长老们都在禁地，替灵脉挡那魔气。后山的灯，半个月没往下走过。");
    Say(zud, "师父当年伤在九黎剑下，临终只叫我守好这座藏剑阁。守就守吧，横竖剑又不会自己长腿。");
    if (co_await Say(zud, "嗯？外面有动静？不会这么凑巧吧……"))
        co_return;

    ShowPicture("灵汐派-夜晚");
    Enter(炎舞, pagodaRoof, onRoofs);
    Go(炎舞, ridgeLeft, 1.2f, 130);
    co_await Sound("轻功飞", 1.5f, 2);
    co_await Narrate("一道黑影掠过屋脊，没踩响一片瓦。");
    Enter(zud, pagodaRoof, onRoofs);
    co_await Say(zud, "什么人！");
    Go(zud, ridgeRight, 1.2f, 250);
    if (co_await Narrate("弈长风提剑便追，几个起落，抢到前头，截住了去路。"))
        co_return;
    co_await FightOnTheRoof();
}

Script Opening()
{
    co_await GuardThePavilion();
    co_await Later("第二天……", 0.3f, [] { Stand({zud}); });
    CitySceneManager::PlayBGM();
    CitySceneManager::ReloadBackgroundImage();
    co_await Say(zud, "已经准备完毕，可以下山了，不过下山前先跟大师兄打个招呼吧！");
    Accept(GameTaskIndex::找萧凌云谈话);
}

// On the terrace before the hall.
void LayOutTheWounded()
{
    constexpr float farOff = 0.56f, apart = 410, behindThem = 50;
    ShowPicture("灵汐派-夜晚");
    float x = -840;
    for (const char* who : {"灵汐弟子裹伤", "正派弟子裹伤", "帮派弟子裹伤", "正武派弟子裹伤"})
        Extras{{who}, farOff, false}.Lie(std::exchange(x, x + apart));
    for (const auto& [who, beside] : {std::pair(萧凌云, -640.f), {顾梦瑶, 590.f}})
    {
        Enter(who, {beside, PuppetStage::floor + behindThem}, farOff * PuppetStage::manHeight);
        Act(who, "kneel");
    }
}

// After the battle of the forbidden ground.
Script Council()
{
    LayOutTheWounded();
    co_await Caption("出了禁地，众人又杀了半夜，山上才静下来。\n抬下来的人，从山门一直排到殿前。", 0);
    co_await Overlay("几个时辰后……", "厅堂/灵汐派", 0, 0.5f);
    Stand({zud, 顾梦瑶, 萧凌云}, {青阳真人, 曦月师太, 皇甫川});
    Wear({zud, 曦月师太, 皇甫川}, "裹伤");
    Wear({顾梦瑶, 萧凌云, 青阳真人}, "红袖");
    const Extras guests{.figures = {"正派长老裹伤"}, .armed = false},
        others{.figures = {"帮派长老带伤"}, .armed = false};
    guests.Stand(1640);
    others.Stand(-1640);
    Narrate("殿上的人个个带伤。弈长风说到灵脉已毁，陆鼎天要引魔气灌入人间，满殿只听得见灯花响。");
    Say(青阳真人, "灵脉养了三千年，不是三五年续得上的。那就去把门关上。魔渊，再封一次。");
    Say(曦月师太, "那座阵只认轩辕神力。满殿的掌门长老，到头来，还得指望一个被他们追了半个天下的孩子。");
    co_await Say(曦月师太, "中原各派守住渊口。霁月谷同灵汐派下去，围着长风站。阵没转起来，谁也不许倒。");
    for (const Extras& leader : {guests, others})
        leader.Act("bow");
    Act(曦月师太, "bow");
    co_await Narrate("没有人推辞。各派掌门议定了时辰路径，临走时，一个个向弈长风抱了抱拳。");
    Set(VariableIndex::最终决战, 3);
    CitySceneManager::ReloadScene();
    co_await Later("三日后……", 0.5f, [] { Stand({zud}, {顾梦瑶, 紫夜}); });
    co_await Say(zud, "掌门他们天不亮就下山了。走吧，去广野原的[魔渊]，别叫长辈们等。");
    Accept(GameTaskIndex::重启魔渊封印);
}

// Anywhere in 广野原; if that is full, on the tile that the map keeps for him.
GridPos DrawHidingPlace()
{
    constexpr stage::Rect wilds{-47, -133, 86, 44};
    return GameTask::FindEmptyPosInRect(wilds).value_or(Land::Get().PosOf(SpecialEventIndex::陆鼎天).value());
}

Script HuntLuDingTian()
{
    const Extras wounded{.figures = {"灵汐弟子裹伤", "正派弟子带伤", "帮派弟子裹伤"}, .armed = false};
    Stand({zud, 顾梦瑶, 封玲露});
    wounded.Stand(400);
    wounded.GoOff(9);
    Narrate("各派留在山口搜剿残敌。弈长风一行护着伤者，先回了灵汐派。");
    co_await Say(zud, "渊封住了，古魔也快剿尽了，尸首里头却没有陆鼎天。山口都有人把着，他出不了[广野原]。");
    LookAt(zud, 顾梦瑶);
    Say(顾梦瑶, "使用师父之前给你的法器，没准能找到他，我们试试吧。（※[地图上显示的魔化敌人]）");
    co_await Say(封玲露, "一定要找到陆鼎天，不能让他再祸害人间！");
    Set(VariableIndex::最终决战, 7);
    const GridPos hidingPlace = DrawHidingPlace();
    Set(VariableIndex::陆鼎天坐标x, hidingPlace.x);
    Set(VariableIndex::陆鼎天坐标y, hidingPlace.y);
    Accept(GameTaskIndex::追杀陆鼎天);
}

} // namespace

Script CheckCityEventLinXiPai()
{
    const int finalBattle = Get(VariableIndex::最终决战);
    const bool isFirstNight = Get(VariableIndex::灵汐派下山) == 0 && !HasTask(GameTaskIndex::找萧凌云谈话);
    if (isFirstNight)
        co_await Opening();
    else if (finalBattle == 6)
        co_await HuntLuDingTian();
    else if (finalBattle == 2)
        co_await Council();
}
