#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "state/PartyPurse.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"

// 关外: what waits on the roads about 永安城 and 抚远镇.

using namespace Story;
using enum CharacterIndex;

namespace
{

constexpr int toll = 500;
const Extras gang{{"强盗弓", "强盗盾"}};

void BarTheRoad()
{
    ShowPicture(ByTheHour("山道"));
    Stand({zud, 顾梦瑶}, {牛半山, 强盗});
    Act({牛半山, 强盗}, "draw");
    gang.Stand(1300);
}

Script PayTheToll()
{
    Hold(zud, "钱袋");
    HandTo(牛半山, "钱袋");
    Say(强盗, "大、大哥，他们真给了！整整" + std::to_string(toll) + "两银子！！！");
    co_await Say(牛半山, "真给了？俺后头还有两段词没念呢……咳，那俺就收下了。");
    Act(牛半山, "sheathe");
    StepTo(强盗, 1220);
    Act(强盗, "sheathe");
    gang.StepTo(1560);
    gang.Act("sheathe");
    ComeOn(杨成, 800);
    Say(牛半山, "痛快人！俺叫{牛半山}，这是俺兄弟{杨成}，山上就他一个识字的。");
    Say(杨成, "杨某有礼。这条道上入秋就没开过张，弟兄们的冬衣，全仗二位了。");
    Say(顾梦瑶, "弈少侠，银子横竖是花了。买条路是五百两，买两个朋友也是五百两。");
    Say(zud, "也是。在下{zud}，二位这个朋友，我交了。");
    Say(牛半山, "好！往后弈兄弟的事就是俺的事，招呼一声，不另收钱！");
    co_await Say(牛半山, "出了山谷一直往西，就是[抚远镇]。慢走，看着点脚下，坑是俺们挖的。");
    GameParty::GainGold(-toll);
    Set(VariableIndex::牛半山打劫, 1);
    GameCharacter::ChangeFavorability({牛半山, 杨成}, 30);
}

Script SpareTheRobbers()
{
    GoOff(强盗, 0.6f);
    gang.GoOff(0.5f);
    Act(牛半山, "lie");
    Act(zud, "draw");
    co_await Receive({.prestige = 80, .items = {MakeItem(ItemIndex::星石)}});
    co_await Say(zud, "拦路劫财，留你们不得。是自己去见官，还是要我动手？");
    Enter(杨成, {1500, 560});
    StepTo(杨成, 60, 0.6f, 200);
    StepTo({zud, 顾梦瑶}, -520, 0.3f);
    Narrate("崖上跳下一条汉子，把枪往地上一顿，枪尖朝天，挡在了两人当中。");
    Say(杨成, "少侠剑下留情！我大哥只是嗓门大，手上从没沾过人命。");
    Say(zud, "没杀过人，抢人便不算作恶了？");
    Say(杨成, "算。可关外就这么一条道，官府管不到，今日没了我们，明日自有别人来。");
    Say(杨成, "我们只拦穿绸的，不拦挑担的；只要银子，不要性命。");
    Say(杨成, "北边的[黑风寨]早盯着这个山口了。换他们来，是先杀人，后翻包袱。");
    co_await Say(顾梦瑶, "赶走一条看门的狗，放进一窝狼，不划算。弈少侠，算了吧。");
    Act(zud, "sheathe");
    Say(zud, "……好。你方才说的规矩，我记下了。");
    Say(杨成, "多谢。在下{杨成}，地上这位是我大哥{牛半山}。这份情，我们兄弟也记下了。");
    co_await Say(杨成, "往西出谷便是[抚远镇]。二位，后会有期。");
    Set(VariableIndex::牛半山打劫, 2);
    Favor(杨成, 30);
}

// The ways to get past 牛半山. Each gives true if it has opened the road.
ScriptOf<bool> OfferTheToll()
{
    if (GameParty::Gold() < toll)
    {
        co_await Say(强盗, "穷光蛋！没钱的话就赶紧滚！凑够了钱再来！");
        co_return false;
    }
    co_await PayTheToll();
    co_return true;
}

ScriptOf<bool> ForceTheWay()
{
    co_await Say(牛半山, "不交钱想硬闯？那就看你们有没有这个本事了！");
    const bool won = co_await TryToWin(GameEventType::牛半山, 1);
    BarTheRoad();
    if (won)
    {
        co_await SpareTheRobbers();
        co_return true;
    }
    Say(牛半山, "就这点本事还想硬闯？回去练几年再来吧！");
    Say(顾梦瑶, "哼，你们给我等着！");
    co_await Say(zud, "……");
    co_return false;
}

ScriptOf<bool> PleadPoverty()
{
    Say(牛半山, "我们不会伤你们性命，但是想从这过就必须交钱！这是我们的规矩！");
    Say(强盗, "哼，穷光蛋！赶紧滚吧！");
    Say(顾梦瑶, "可恶啊，竟然被一群强盗看不起！");
    co_await Say(zud, "……");
    co_return false;
}

} // namespace

Script HandleEvent_JinZhiRuGuan(SpecialEvent&)
{
    co_await Say(zud, "这好像是通往关中的路，没必要跑那么远吧……");
    co_await Walk(Direction::Up);
}

Script HandleEvent_NiuBanShan(SpecialEvent&)
{
    if (Get(VariableIndex::进入永安城) < 1)
    {
        co_await Say(zud, "还是别走太远，先去永安城打听情况吧！");
        co_await Walk(Direction::Right);
        co_return;
    }
    BarTheRoad();
    Say(牛半山, "呔！此山是俺开，此树是俺栽，要想从此过，留下……留下那个……");
    co_await SayAndStay(强盗, "打~劫！把钱交出来！");
    constexpr ScriptOf<bool> (*ways[])() = {OfferTheToll, ForceTheWay, PleadPoverty};
    const int chosen =
        co_await Choose("交出" + std::to_string(toll) + "两银子", "要钱没有，要命一条！", "没有那么多钱");
    const bool isOpen = co_await ways[chosen]();
    HidePicture();
    if (!isOpen)
        co_await Walk(Direction::Right);
}

Script HandleEvent_JiangLaoBanDeZiHua(SpecialEvent&)
{
    Stand({zud});
    co_await Say(zud, "这里应该就是[梁上鼠]说的藏宝的地点了……");
    Extras{{"木匣"}}.Stand(300);
    co_await Say(zud, "下面果然藏了东西！把东西挖出来吧。");
    co_await Receive(MakeItem(ItemIndex::珍藏的字画));
    Set(VariableIndex::蒋老板的字画, 2);
    if (const GameCharacter* owner = CharacterConfig::GetGameCharacter(蒋三财);
        owner && owner->dataValue1 == 1)
        co_await Say(zud, "这些字画应该就是蒋老板丢失的那批，将这些带回去交给[蒋三财]吧。");
}

Script HandleEvent_ZaoTaZhuangJiaDeYeZhu(SpecialEvent& boar)
{
    co_await Say(zud, "这似乎就是糟蹋庄稼的野猪，是否前去赶走它？");
    if (!co_await TryToWin(GameEventType::野猪王, 1))
    {
        co_await Say(zud, "这野猪太过凶猛，我们还是先行撤退吧！");
        co_return;
    }
    Set(VariableIndex::糟蹋庄稼的野猪, 2);
    co_await boar.Leave();
    co_await Say(zud, "这野猪已经被赶跑，地里的庄稼应该安全了，我们回去将此事告知[何林]吧。");
}
