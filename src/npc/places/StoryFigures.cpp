#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "state/PartyTasks.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "story/screens/CitySceneManager.h"
#include "tasks/GameTask.h"

// The figures of the story, while it has put them into a place. Their short answers are small talk.

using namespace Story;
using enum CharacterIndex;

namespace
{

// 蓬莱仙人

Script ReforgeTheSword()
{
    Stand({zud, 顾梦瑶}, {蓬莱仙人});
    Extras{{"剑柄"}}.Stand(-70);
    Extras{{"剑身"}}.Stand(90);
    co_await Say(zud, "前辈，[轩辕剑柄]和[轩辕剑身]都在这里了。");
    Reply<bool> read = Overlay("两天后……");
    co_await Wait(0.7f); // until the text hides the pieces
    Stand({zud, 顾梦瑶}, {蓬莱仙人});
    co_await read;
    Act(蓬莱仙人, "prop");
    Flash("灵光/金", {0, -150}, 700, 4);
    ShowHandOver(蓬莱仙人, zud, ItemIndex::轩辕剑伪);
    co_await Say(蓬莱仙人,
                 "成了。断剑重铸，仍叫它[轩辕剑伪]。它只认你身上那股神力，在旁人手里，还不如一根烧火棍。");
    co_await Receive(MakeItem(ItemIndex::轩辕剑伪));
    Complete(GameTaskIndex::寻找轩辕剑);
    PutDown("法阵", 0, 0.8f);
    Narrate("蓬莱仙人折了根树枝，在地上画出阵图，把重启魔渊封印的法门教给了弈长风。");
    Say(蓬莱仙人, "启阵要耗去你大半神力。就算成了，那封印也只抵得上从前的一半。");
    Say(蓬莱仙人, "加固的法子，老朽还在找。屋子漏了，先拿盆接着，你们去吧。");
    Say(zud, "多谢前辈。一半，也比没有强。");
    Say(zud, "只是魔渊在[广野原]，那是魔族的地界。");
    Say(zud, "洛阳西边原有个入口，二十年前那一战之后，就用结界封死了。");
    Say(zud, "听说从[西蜀]还有一条小路可通，可入蜀的山道终年大雾，没人带路进不去。");
    co_await Say(zud, "对了，[薛万财]就是西蜀渝州城的人。他出得来，就一定回得去。到[抚州城]找他。");
    Accept(GameTaskIndex::前往西蜀);
    Set(VariableIndex::寻找轩辕剑, 4);
    Set(VariableIndex::前往西蜀, 1);
}

bool FuQingGeHasAPresent()
{
    return Get(VariableIndex::付轻歌的礼物) == 0 && Get(VariableIndex::取玄武甲片) >= 4 && InParty(付轻歌);
}

Script ExchangePresents()
{
    Stand(HeroAndCompanionWith(付轻歌, 0), {蓬莱仙人});
    Extras{{"茶案"}}.Stand(0);
    Say(付轻歌, "师父，徒儿来看你了。");
    co_await Say(蓬莱仙人, "是轻歌啊。上回你说过两日就来，老朽这壶茶，一直温着。");
    Hold(付轻歌, "万寿八卦盘");
    co_await Say(付轻歌, "所以带了赔礼。这面[万寿八卦盘]，是徒儿拿[玄武甲片]亲手磨的，有钱也没处买。");
    HandTo(蓬莱仙人, "万寿八卦盘");
    co_await Say(蓬莱仙人, "好，好。那老龟的壳，老朽讨了两百年也没讨着。");
    ShowHandOver(蓬莱仙人, 付轻歌, ItemIndex::仙灵宝衣);
    Say(蓬莱仙人, "你从不做亏本的买卖，为师也不能叫你破例。这件[仙灵宝衣]，拿去穿吧。");
    co_await Say(付轻歌, "多谢师父！徒儿可什么都没说。");
    co_await Receive(MakeItem(ItemIndex::仙灵宝衣));
    Set(VariableIndex::付轻歌的礼物, 1);
    StoreTools::UnlockAchievement(AchievementID::仙灵宝衣);
}

Script LearnToStrengthenTheSeal()
{
    const GameTaskPtr search = MakeTask(GameTaskIndex::加固魔渊封印);
    Stand({zud, 顾梦瑶}, {蓬莱仙人});
    Say(zud, "前辈，魔渊的封印已经重启，可魔劫也来了。加固的法子，可有着落？");
    Say(蓬莱仙人, "法子找到了，还缺两件神器。");
    Say(蓬莱仙人, "一件是" + search->taskItems.at(0)->ColorName() + "，一件是" +
                      search->taskItems.at(1)->ColorName() + "。至于在哪儿，老朽也不知道。");
    Say(蓬莱仙人,
        "富庶地方早叫人翻遍了，去[北荒]碰碰运气吧。从[洛阳城北边的大河]坐船进峡谷，有[定海珠]便过得了漩涡。");
    Say(蓬莱仙人, "老朽早年路过，见极北的山脚下有座晶石法阵。阵旁的旧箱子，别嫌脏，打开瞧瞧。");
    co_await Say(zud, "多谢前辈指点。");
    co_await Overlay("蓬莱仙人传下了加固封印的法门。\n众人拜别，离开了仙人居。", 0.5f, 0);
    TempSceneCanvas::ShowBackground(TempSceneCanvas::black); // else the place would flash up once more
    Complete(GameTaskIndex::请教加固封印之法);
    GameParty::AcceptTask(search);
    Set(VariableIndex::魔劫降临主线, 3);
    CitySceneManager::LeaveCity();
}

} // namespace

Script TalkWithPengLaiXianRen()
{
    const int sword = Get(VariableIndex::寻找轩辕剑), calamity = Get(VariableIndex::魔劫降临主线);
    if (sword == 3)
        co_await ReforgeTheSword();
    else if (calamity <= 1 && FuQingGeHasAPresent())
        co_await ExchangePresents();
    else if (calamity <= 1 && sword >= 4)
        co_await Say(蓬莱仙人,
                     "加固的法子，已有些眉目了。瓦还在窑里，盆可等不得。小友先去[魔渊]，把封印重启。");
    else if (calamity <= 1)
    {
        Say(蓬莱仙人, "轩辕神力是你爹留给你的，日日都要练。你不驾驭它，它便驾驭你。");
        co_await Say(zud, "晚辈一日也不敢忘。");
    }
    else if (calamity == 2)
        co_await LearnToStrengthenTheSeal();
    else if (Get(VariableIndex::九转乾坤阵) <= 0)
        co_await Say(蓬莱仙人, "两件神器，再加上你那把剑，三足才成鼎。少了哪一足，那道封印都立不稳。");
    else
        co_await Say(蓬莱仙人, "那座大阵是女娲娘娘留下的。只要转得起来，这场魔劫便到头了。");
}

// In 抚远镇, in place of her menu.
Script ConfrontYanWu()
{
    Stand({zud, 顾梦瑶}, {炎舞, 魔族部众});
    Extras{.figures = {"魔族弓", "魔族枪"}, .armed = false}.Stand(1200);
    Say(炎舞, "哟，房顶上的小哥！那晚你问名号，奴家叫[炎舞]。追了几百里，就为这一句？");
    Say(zud, "九黎剑在哪里？还来。");
    Say(炎舞, "还？那剑上刻的是九黎，又不是灵汐。自家的东西拿回自家，也叫偷吗？");
    Say(顾梦瑶, "上一回它在你们自家手里，中原死了多少人，你可数过？");
    Say(顾梦瑶, "趁还没闯出大祸，交出来。等各派都知道了，就没这么好说话了。");
    Say(炎舞, "小妹妹，你师父只教你数了一边的死人。");
    co_await Say(炎舞, "话不投机。小的们，送客！那个俊的，别打脸。");
    const bool won = co_await Fight(GameEventType::抚远镇炎舞, "抚远镇");
    Set(VariableIndex::进入抚远镇, won ? 2 : 3);
    Complete(GameTaskIndex::前往抚远镇);
}

// After his rescue. What counts is the highest favour that the party has ever had with him.
Script TalkWithHuYanZhao()
{
    const int favor = CharacterConfig::GetGameCharacter(呼延昭)->favorabilityMax;
    if (favor < 100)
        co_await Say(呼延昭, "本君没有求你来救。想听一个谢字，你找错人了。");
    else if (favor < 300)
        co_await Say(呼延昭, "没有九黎剑，本君还有两只手。哪一派再敢伤我族人，照样叫他偿命。");
    else
        co_await Say(呼延昭, "申屠叔把我从这么高带大。他的死，不怨你。是我信了古魔的话，是我带他去的洛阳。");
}

// The skeleton, in the likeness of 李方平.
Script TalkWithKuLouBing()
{
    Say(骷髅兵_李方平, "恩公，我翻了村长的族谱。早年有一房迁去了江南，如今人丁兴旺，还出了两个秀才。");
    Say(骷髅兵_李方平, "只可怜方平这孩子。我顶着他的脸，每回听人叫这名字，都答应得心虚。");
    co_await Say(骷髅兵_李方平, "香火没断，我再没什么放不下的。等送走了老人家，就去投胎。");
    ShowHandOver(骷髅兵_李方平, zud, ItemIndex::冥府玉牌);
    co_await Say(骷髅兵_李方平, "这块牌子在地下陪了我几百年，往后用不着了。恩公收着吧。");
    co_await Receive(MakeItem(ItemIndex::冥府玉牌));
    Set(VariableIndex::骷髅兵支线, 8);
}
