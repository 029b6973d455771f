#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/stories/Spoils.h"
#include "foundation/effects/PuppetStage.h"
#include "story/Extras.h"

// The dungeons of 关外 and 漠北.

using namespace Story;
using enum CharacterIndex;

Script TaskFindLiXiaoHu(SecretPlaceLot lot)
{
    Stand(HeroAndCompanion());
    ComeOn(李小虎, 300);
    Extras{{"野猪猛"}}.ComeOn(950);
    Extras{{"野猪"}}.ComeOn(1550, 1.1f);
    Narrate("洞里蹄声乱响。一个孩子攥着根柴火棍没命地跑，几头野猪紧撵在后头。");
    co_await Say(李小虎, "救命啊！我就摸了一下小猪崽，就一下！");
    StepTo(李小虎, -1220);
    StepTo(zud, 100, 0.4f, 240);
    co_await Say(zud, "是小虎。到我身后去，别回头！");
    co_await Win(lot, EnemyGrade::Elite, {GameEventType::野猪精英, 2}, 1);

    Stand(HeroAndCompanion(), {李小虎});
    Extras{{"野猪猛", "野猪"}}.Lie(950);
    Say(李小虎, "哇……唰的一下就倒了！大哥哥，你就是说书先生讲的那种大侠吧？");
    co_await Say(李小虎, "我要是也有这本事，就没人敢笑我没爹了。");
    Favor(李小虎, 30);
    Say(zud, "你娘托我来找你。她在村口喊了一天，嗓子都哑了。");
    Say(李小虎, "……她手里拿没拿笤帚？");
    Say(zud, "没拿。早上的粥，她还给你留在锅里。");
    Say(李小虎, "那还不如拿笤帚呢……我再也不乱跑了。");
    Say(zud, "想当大侠，头一条就是说话算数。");
    co_await Say(zud, "得尽快把小虎[带回平安村]。");
    Set(VariableIndex::寻找李小虎, 2);
}

Script TaskHeiFengZhaiJiuRen(SecretPlaceLot lot)
{
    Stand(HeroAndCompanion());
    Extras{{"强盗刀", "强盗盾", "强盗弓"}}.Stand(700);
    Say(zud, "柴房上了两道锁，里头有人在哭。黑风寨掳来的人，就关在这里了。");
    co_await Say(zud, "带着老小跑不快。先把这几个看守放倒，再开门。");
    co_await Win(lot, EnemyGrade::Elite, {GameEventType::强盗精英, 3}, 1);

    Stand(HeroAndCompanion());
    Extras{{"农夫", "老妪", "女童"}}.ComeOn(380);
    co_await Say(zud, "人已经救出来了，得尽快离开这，把人[带回永安城交给尉迟展]。");
    Set(VariableIndex::黑风寨救人, 2);
}

Script TaskSuppressHeiFengZhai(SecretPlaceLot lot)
{
    const Extras chief{{"强盗头目"}}, gang{{"强盗刀", "强盗弓"}}, constables{{"捕快", "捕快枪"}};
    Stand({尉迟展});
    Act(尉迟展, "draw");
    constables.Stand(-760);
    chief.Stand(40);
    gang.Stand(900);
    chief.Act("attack");
    Act(尉迟展, "hurt");
    co_await Narrate("聚义厅前杀声震天。捕快们已攻上台阶，又叫寨主一口大刀逼了下来。");
    constables.GoOff(0.9f);
    ComeOn(HeroAndCompanion(), -800, 0.6f);
    Say(尉迟展, "弈少侠，来得正好！这厮刀沉，我的弟兄近不了身！");
    co_await Say(zud, "尉迟捕头守住寨门。使大刀的交给我。");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::强盗头目, 1);

    Stand(HeroAndCompanionWith(尉迟展, 1));
    chief.Stand(380);
    chief.Wear("锁颈");
    chief.Act("kneel");
    StepTo(尉迟展, -60);
    gang.Stand(1000);
    gang.GoOff();
    Narrate("大刀当啷落地，铁链跟着套上了寨主的脖子。喽啰们发一声喊，翻墙的翻墙，钻洞的钻洞。");
    Say(尉迟展, "这颗脑袋在榜上挂了五年，榜都换了四张。少侠好俊的剑法！");
    co_await Say(尉迟展, "这是衙门悬的赏。别推，你不拿，也落不到弟兄们手里。");
    co_await Receive({.items = {MakeItem(ItemIndex::固体丹), Stars(1), MakeItem(ItemIndex::声望, 200)}});
    Complete(GameTaskIndex::围剿黑风寨);
    Set(VariableIndex::围剿黑风寨, 2);
}

Script TaskHuntXueLangWang(SecretPlaceLot lot)
{
    const Extras wolf{{"雪狼王"}, 1.5f}, hunters{{"男子叉", "男子弓"}};
    Stand(HeroAndCompanionWith(胡忠, 0));
    co_await Say(胡忠, "瞧这爪印，比我的巴掌还宽，边上的雪还没冻硬。跟紧，脚下放轻。");
    // Below the floor, the box of words hides it.
    Enter(wolf.figures[0], {750, PuppetStage::floor - 600}, wolf.size * PuppetStage::manHeight);
    wolf.StepTo(750, 1.6f);
    co_await Narrate("爪印到一座雪堆前断了。那雪堆睁开两只眼，慢慢站了起来，竟是一头通体雪白的巨狼。");
    hunters.ComeOn(1480, 0.6f);
    co_await Say(胡忠, "就是它！散开，围上去，谁也别把后背给它！");
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::雪狼王, 1}, 1);

    Stand(HeroAndCompanionWith(胡忠, 1));
    wolf.Stand(650);
    wolf.Wear("套索");
    wolf.Act("death");
    hunters.Stand(1480);
    hunters.Wear("拽索");
    co_await Narrate("猎户们的套索一齐收紧。狼王挣断一根，又上来一根，终于伏在雪里，不再动了。");
    LookAt(zud, 胡忠);
    co_await Say(胡忠, "我打了半辈子猎，头一回见人迎着狼嘴往上走。好胆色！");
    ShowHandOver(胡忠, zud, ItemIndex::狼王内丹);
    co_await Say(胡忠, "山里的规矩，见者有份，出力多的拿头份。皮子归我们，内丹归你。");
    co_await Receive({.items = {Stars(1), MakeItem(ItemIndex::狼王内丹), MakeItem(ItemIndex::声望, 200)}});
    Complete(GameTaskIndex::狩猎雪狼王);
    Set(VariableIndex::狩猎雪狼王, 2);
}

Script TaskFindLuoYu(SecretPlaceLot lot)
{
    Stand({zud, 顾梦瑶});
    Enter(洛羽, 1000);
    Extras{{"蝎子"}}.Stand(400);
    Extras{{"毒蝎"}}.Stand(1600);
    Act(洛羽, "attack");
    Say(zud, "那边有位姑娘，叫蝎子围住了。她箭壶里只剩一支箭。");
    co_await Say(顾梦瑶, "背弓的，准是洛婆婆的孙女。还看什么，救人！");
    co_await Win(lot, EnemyGrade::Elite, {GameEventType::蝎子精英, 1}, 1);

    Stand({zud, 顾梦瑶}, {洛羽});
    DrawAll();
    Extras{{"蝎子", "毒蝎"}}.Lie(800);
    co_await Narrate("一场恶斗，蝎壳铺了满地。那姑娘这才松开弓弦，把最后一支箭插回壶里。");
    Act({洛羽, zud}, "sheathe");
    co_await Receive({.prestige = 80, .items = {Stars(2)}});
    Say(洛羽, "这支箭，本是留给我自己的。我叫洛羽，欠你们一条命。");
    co_await Say(洛羽, "血腥气会把别的蝎子引来。有话回村再说，踩着我的脚印走。");
    co_await Overlay("随后一行人离开了{关外_蝎子洞}……", 0, 0);
    Set(VariableIndex::救洛羽, 2);
    co_await LeaveFor(CityIndex::黄土村, lot);
}
