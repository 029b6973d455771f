#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

// Two people of 关中: the child in the ruins of 张河村, and the elder of the cult.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script WatchHerEat()
{
    Stand({zud, 顾梦瑶}, {小女孩});
    ShowHandOver(zud, 小女孩, ItemIndex::桂花糕);
    Say(小女孩, "哇！这就是[桂花糕]，闻起来就很香！");
    Say(小女孩, "这[桂花糕]真是太好吃了！");
    Say(小女孩, "要是阿娘和阿爹在就好了，让他们也尝尝……");
    co_await Say(zud, "……");
    Stand({zud, 顾梦瑶}, {小女孩}); // without the cake
    Narrate("过了一会，小女孩吃完了[桂花糕]。");
    co_await Say(小女孩, "我吃饱了，谢谢你们！");
    ShowHandOver(小女孩, zud, ItemIndex::毒瘴弓);
    co_await Say(小女孩,
                 "阿爹说不能白要别人的东西，我之前在路上捡了一个东西，我把它送给你们，这样我们就扯平了！");
    co_await Receive({.items = {MakeItem(ItemIndex::毒瘴弓), MakeItem(ItemIndex::星石)}});
}

Script SeeHerGo()
{
    const bool seeksTheRats = Get(VariableIndex::鼠妖支线) == 1;
    Say(顾梦瑶, "你送我们的礼物我们收下了！不过之前说好的哦，你要跟我们离开这里！");
    Say(小女孩, "嗯，我会离开这里……");
    co_await Say(小女孩, "马上就能见到阿爹和阿娘了……");
    if (seeksTheRats)
    {
        Say(小女孩, "对了，临走之前偷偷告诉你们一个秘密！");
        co_await Say(小女孩, "村子旁边的树林有条[隐蔽小路]可以通往北边的山里，那里能找到你们想找的东西。");
    }
    Vanish(小女孩);
    Narrate("小女孩说完一眨眼就消失不见了……");
    co_await Say(顾梦瑶, "！！！这这……");
    LookAt(zud, 顾梦瑶);
    co_await Say(zud, "这小女孩，恐怕只是流落在此的孤魂吧……");
    if (!seeksTheRats)
        co_return;
    Say(zud, "村子北边……");
    Say(zud, "难道鼠妖就躲在那里？");
    co_await Say(zud, "去[村子北边]看看吧。");
    Set(VariableIndex::鼠妖支线, 2);
}

Script GiveHerTheCake()
{
    if (!GameParty::IsItemEnough(GameParty::GetAcceptTask(GameTaskIndex::小女孩的心愿)->taskItems))
    {
        Say(小女孩, "你骗人，根本没带[桂花糕]过来！");
        co_await Say(小女孩, "哼！我不想理你了！");
        co_return;
    }
    co_await WatchHerEat();
    co_await SeeHerGo();
    Complete(GameTaskIndex::小女孩的心愿);
    Set(VariableIndex::张河村小女孩, 2);
    StoreTools::UnlockAchievement(AchievementID::小女孩的心愿);
}

} // namespace

// Her menu while she waits for the cake.
Script VisitTheLittleGirl()
{
    const int chosen = co_await Choose("对话", "给你带来了[桂花糕]", "取消");
    if (chosen == 0)
        co_await CharacterBehavior::Of(小女孩).TalkWith();
    else if (chosen == 1)
        co_await GiveHerTheCake();
}

Script TalkWithHuZhangLao()
{
    Say(zud, "胡长老，您看我们现在有机会见圣主了吗？");
    Say(胡长老, "嗯，好吧。我就给你个机会吧，不过能不能见到圣主还得看天意！");
    Say(胡长老, "[长安城东南边]的树林里有座院子，那里是我们圣天教的地盘，运气好的话也许能见到圣主亲临！");
    Say(胡长老, "不过嘛，圣主毕竟是天的使者，这种事得看机缘！");
    Say(胡长老, "即便见不到圣主也不要灰心，只要继续奉献，总有一天能见到圣主的！");
    Say(胡长老, "要奉献就趁早，过几日，我未必还在城里。");
    Say(胡长老, "我的这些话你听明白了吗？");
    co_await Say(zud, "听明白了，听明白了，感谢胡长老的教诲！");
    GoOff(胡长老);
    co_await Say(zud, "终于有了一些线索，我们这就去胡长老说的那个地方看看吧。");
    Set(VariableIndex::圣天教主线, 4);
}
