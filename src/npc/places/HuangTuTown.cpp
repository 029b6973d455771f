#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

// 黄土村, where 洛婆婆 cures 顾梦瑶, and won't have the heirloom of her people back.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script CureGuMengYao()
{
    constexpr float inTheRoom = 720;
    co_await Say(洛婆婆, "好，我这就为梦瑶姑娘祛毒。");
    co_await Overlay("两天后……", "民居/黄土村");
    Enter(顾梦瑶, {-900, -370}, inTheRoom);
    Enter(洛婆婆, {-330, -370}, inTheRoom);
    Enter(zud, {480, -370}, inTheRoom);
    Enter(洛羽, {1050, -370}, inTheRoom);
    LookAt(洛婆婆, 顾梦瑶);
    Say(顾梦瑶, "多谢婆婆和洛羽姑娘的照顾，我的身体已经完全康复了。");
    Say(洛婆婆, "哪里，这两天弈少侠也出了不少力，你要多谢他才是~");
    co_await Say(顾梦瑶, "……");
    LookAt(zud, 洛羽);
    Say(洛羽, "梦瑶姑娘既已康复，接下来二位有何打算？");
    co_await Say(zud, "也不知道魔族的人有没有拿到烈阳古城的魔器。");
    LookAt(洛婆婆, zud);
    LookAt(zud, 洛婆婆);
    Say(洛婆婆, "茫茫沙漠，他们想找到烈阳古城并非易事，况且那些宝物也并非那么容易就能取得的，"
                "传闻古城下面有只巨大的魔蝎……");
    Say(zud, "那也就是说我们还有机会阻止魔族？梦瑶姑娘你怎么看？");
    co_await Say(顾梦瑶, "我们先去古城看看吧。");
    LookAt(zud, 洛羽);
    Say(洛羽, "既然二位有此打算，我也陪你们去，我来帮你们带路，打起来我也能助你们一臂之力！");
    co_await Say(洛羽, "[古城]就在黄土村西边方向，准备好就出发。");
    GameParty::RecruitCharacter(顾梦瑶);
    Complete(GameTaskIndex::祛除蝎毒);
    Accept(GameTaskIndex::前往烈阳古城);
    HidePicture();
}

Script AskForTheRemedy(GameTaskPtr cure)
{
    const std::string question = "梦瑶姑娘还在昏迷中，解毒需要的材料凑齐了吗？";
    if (GameParty::IsItemEnough(cure->taskItems))
    {
        co_await SayAndStay(洛婆婆, question);
        if (co_await Choose("已经凑齐材料", "还没凑齐材料") == 0)
        {
            ShowHandOver(zud, 洛婆婆, cure->taskItems.front()->itemIndex);
            co_await CureGuMengYao();
            co_return;
        }
    }
    else
    {
        Say(洛婆婆, question);
        Say(zud, "还没有……");
    }
    co_await Say(洛婆婆, "那得抓紧时间了，耽误太长时间可不好。");
}

Script EntrustTheRelic()
{
    Stand({zud, 顾梦瑶}, {洛婆婆, 洛羽});
    Hold(zud, "神鬼令");
    Say(zud, "洛婆婆，我们把魔器取回来了！");
    Say(洛婆婆, "弈少侠，这魔器虽然是我们先祖遗留之物，但迟早会给我们招来祸端，能否请弈少侠代为保管此物？");
    co_await Say(zud, "嗯，婆婆说的有道理，那此物我就代为保管吧。");
    Vanish("神鬼令");
    co_await Say(zud, "（此物究竟是何来历，能让那些魔族趋之若鹜……）");
    LookAt(zud, 顾梦瑶);
    Say(顾梦瑶, "弈少侠，那妖女已经逃离漠北，接下来你有何打算？");
    Say(zud,
        "听说魔族与中原各派有些仇怨，现在他们取走了九黎剑，说不定会去找这些门派的麻烦，我打算去趟中原。");
    Say(顾梦瑶, "那弈少侠不如继续跟我同行吧，我们霁月谷与中原一些江湖门派也算有点交情，到时候办事也方便些。");
    Say(zud, "嗯，能与梦瑶姑娘同行自然是再好不过了！");
    co_await Say(顾梦瑶, "那我们出发吧，前往中原我们得先往南走到[关中]，再从关中进入中原。");
    LookAt(zud, 洛羽);
    co_await Say(洛羽, RelationshipWith(洛羽) == 0
                           ? "那二位，后会有期了！"
                           : "那二位，后会有期了！以后如果有需要帮忙，可以随时招呼。");
    GameParty::ExpelCharacter(洛羽);
    Set(VariableIndex::烈阳古城, 3);
    Complete(GameTaskIndex::将魔器交给洛婆婆);
    Accept(GameTaskIndex::前往长安);
}

} // namespace

Script TalkWithLuoPoPo()
{
    const GameTaskPtr cure = GameParty::GetAcceptTask(GameTaskIndex::祛除蝎毒);
    return cure ? AskForTheRemedy(cure) : EntrustTheRelic();
}
