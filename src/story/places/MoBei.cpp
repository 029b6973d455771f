#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 漠北: 黄土村, whose people keep the secret of 烈阳古城.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script FindTheVillageEmpty()
{
    Stand({zud, 顾梦瑶});
    Say(zud, "灶里的灰冷透了，井绳倒是湿的。村里没有人，谁在打水？");
    co_await Say(顾梦瑶, "小声些，有魔气。你看沙上这些脚印，是叫人赶着走的。");
    StepTo(zud, 200, 1.2f);
    StepTo(顾梦瑶, -220, 1.2f);
    co_await Narrate("两人贴着墙根摸到村后。一间土屋从外头上了闩，里面隐隐有孩子在哭。弈长风伸手去拔门闩。");
    ComeOn(魔族部众, 900, 0.5f);
    Act(魔族部众, "draw");
    Extras{{"魔族刀", "魔族弓"}}.ComeOn(1350, 1.2f);
    co_await Say(魔族部众, "什么人？来人！有人要放那些村民！");
    co_await Win(GameEventType::黄土村魔族, "黄土村", BackTo::Map);
    GameParty::GetAcceptTask(GameTaskIndex::前往漠北)->stepIndex = 1;
    GameParty::ReloadMainAndSideTask(GameTaskIndex::前往漠北);
}

Script HearOfTheAncientCity()
{
    Stand({zud, 顾梦瑶}, {洛婆婆, 夏鹏云});
    Extras{.figures = {"老翁", "女童", "农夫"}, .armed = false}.Stand(1200);
    co_await Narrate("经过一番战斗，解决了村子里的魔族，救出了村子的村民。");
    co_await Receive({.prestige = 80, .items = {MakeItem(ItemIndex::星石, 2)}});
    Act(夏鹏云, "kneel");
    Say(夏鹏云, "两天没给一口水。二位再晚来半日，这屋里就要往外抬人了。恩公，受我一拜！");
    co_await Say(zud, "快起来，先让老人孩子喝水。");
    Act(夏鹏云, "bow");
    Say(zud, "村里没什么可抢的。魔族抓你们，图的是什么？");
    Say(洛婆婆, "命都是二位捡回来的，也没什么好瞒了。老婆子来说吧。");
    Say(洛婆婆, "沙漠深处，从前有座[烈阳古城]。城叫沙子埋了，逃出来的人，就是我们的祖宗。");
    Say(洛婆婆, "城底下压着一件宝物。几百年没人问过，那个红衣女子一进村，张口就要它。");
    Say(洛婆婆, "进城的密道有把钥匙，藏在哪儿，只有我们洛家知道。她拿全村人的命，逼我孙女去取。");
    Say(zud, "这么说，令孙女还在他们手里？");
    Say(洛婆婆, "羽儿走的时候，连弓弦都没来得及换……老婆子厚着脸皮，再求二位一回。");
    Say(顾梦瑶, "婆婆不用求。往哪边走？");
    Say(洛婆婆, "村子东边的[关外_蝎子洞]。里头的蝎子比狗还大，蜇一下，起初不觉得疼，千万当心。");
    co_await Say(顾梦瑶, "嗯，我们会小心的！弈少侠我们立刻出发吧。");
    Complete(GameTaskIndex::前往漠北);
    Accept(GameTaskIndex::救洛羽);
}

Script SeeHerFall()
{
    Stand({zud, 顾梦瑶}, {洛婆婆, 洛羽});
    co_await Overlay("回到黄土村，洛羽说起洞中的经过：\n古城密道的钥匙，已被炎舞夺走了。", 0, 0.5f, 0.2f);
    Say(zud, "魔族得了九黎剑还不走，要的不会是金银。城底下埋着什么？");
    co_await Say(洛婆婆, "祖上传下来的话，说是一件[魔器]。烈阳城，就是得了它以后才没的。");
    Act(顾梦瑶, "death");
    LookAt(zud, 顾梦瑶);
    Narrate("顾梦瑶这一路都没怎么说话。此时她身子晃了一晃，一声不响地倒了下去。");
    co_await Say(zud, "梦瑶姑娘！！！");
    StepTo(洛婆婆, -60);
    co_await Say(洛婆婆, "脚腕都黑了，是蝎毒！这孩子竟忍了一路。快抬进屋，得马上拔毒！");
}

Script SitByTheSickbed()
{
    constexpr float inTheRoom = 720;
    co_await Overlay("几个时辰后……", "民居/黄土村");
    Enter(顾梦瑶, {-1000, 150}, inTheRoom);
    Act(顾梦瑶, "lie");
    Enter(洛婆婆, {-330, -370}, inTheRoom);
    Enter(zud, {480, -370}, inTheRoom);
    Enter(洛羽, {1050, -370}, inTheRoom);

    const GameTaskPtr cure = MakeTask(GameTaskIndex::祛除蝎毒);
    Say(洛婆婆, "命是暂且保住了。可毒已经进了骨头，要叫她醒过来，还缺几味药。");
    Say(zud, "在洞里，她一直走在我后头……缺什么？我去找。");
    Say(洛婆婆, "寻常草药不顶用，得以毒攻毒。");
    Say(洛婆婆, "这附近有很多毒蝎，所以需要从这些毒蝎身上取一些材料作为药引。需要的材料如下：\n" +
                    GameItem::GetItemsString(cure->taskItems, true));
    co_await Say(zud, "记下了。婆婆，她就拜托你了。");
    GameParty::StayBehind(顾梦瑶);
    LookAt(zud, 洛羽);
    Say(洛羽, "她是为救我才挨的这一下。蝎子在哪儿做窝，我比你清楚，我跟你去。");
    // Whoever skips the lines hasn't had time to read the notice that 顾梦瑶 stays.
    if (co_await Say(zud, "好，那就多谢洛羽姑娘了！"))
        co_await Pause(2);
    Set(VariableIndex::救洛羽, 3);
    Complete(GameTaskIndex::救洛羽);
    GameParty::AcceptTask(cure);
    HidePicture();
    GameParty::RecruitCharacter(洛羽);
}

} // namespace

Script CheckCityEventHuangTuCun()
{
    if (const GameTaskPtr chase = GameParty::GetAcceptTask(GameTaskIndex::前往漠北))
    {
        if (chase->stepIndex == 0 || chase->stepIndex == 2)
            co_await FindTheVillageEmpty();
        if (chase->stepIndex == 1)
            co_await HearOfTheAncientCity();
    }
    else if (HasTask(GameTaskIndex::救洛羽) && Get(VariableIndex::救洛羽) == 2)
    {
        co_await SeeHerFall();
        co_await SitByTheSickbed();
    }
}
