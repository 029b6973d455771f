#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 霁月谷, where 顾梦瑶 grew up. Her master sends the party to the tournament without ever saying so.

using namespace Story;
using enum CharacterIndex;

static Script HandOverInvitation()
{
    const GameTaskPtr materials = MakeTask(GameTaskIndex::炼制法器的材料);
    Stand({顾梦瑶, zud}, {曦月师太});
    Extras{{"茶案"}}.Stand(800);
    Wear(曦月师太, "书卷");
    co_await Narrate("顾梦瑶双手呈上[武林大会邀请函]。曦月师太看了一遍，搁在茶盏底下。");
    Wear(曦月师太, "");
    Say(顾梦瑶, "师父，这武林大会您打算参加吗？");
    Say(曦月师太, "谁做盟主，谷里的雪都是一样下。为师不去，自会回书给岳掌门。");
    Say(曦月师太, "你们既然闲着，替为师往[庐州城]南边的雪山跑一趟。炉里那件法器，还短两样东西：\n" +
                      GameItem::GetItemsString(materials->taskItems));
    co_await Say(顾梦瑶, "是，师父！");
    Complete(GameTaskIndex::武林大会邀请);
    GameParty::AcceptTask(materials);
    Set(VariableIndex::武林大会邀请, 2);
    Set(VariableIndex::炼制法器的材料, 1);
}

static Script HandOverMaterials()
{
    Say(曦月师太, "好，这下材料凑齐了，[寻魔盘]应该过些时日就能炼制完成。");
    co_await Say(曦月师太, "等魔劫来临之时这[寻魔盘]能替你们指路。到那一日，回谷来取。");
    ShowHandOver(曦月师太, 顾梦瑶, ItemIndex::曦月师太的信);
    Say(曦月师太, "瑶儿，这里还有一封信，替为师送给双绝门你封师叔。");
    Say(曦月师太, "双绝门是要赴会的。你那日往帖子上瞧了又瞧。想看热闹，就跟他们同去。");
    co_await Say(顾梦瑶, "嘻嘻，多谢师父！");
    co_await Receive(MakeItem(ItemIndex::曦月师太的信));
    Complete(GameTaskIndex::炼制法器的材料);
    Accept(GameTaskIndex::曦月师太的信);
    Set(VariableIndex::炼制法器的材料, 2);
    Set(VariableIndex::曦月师太的信, 1);
    Say(顾梦瑶, "好久没见玲露姐姐了。有架可打的地方，一定少不了她。");
    co_await Say(顾梦瑶, "双绝门在[即墨城]，一路往东北走，看见东海就到了。走吧！");
}

Script TalkWithXiYueShiTai()
{
    if (Get(VariableIndex::武林大会邀请) == 1)
    {
        co_await HandOverInvitation();
        co_return;
    }
    Stand({顾梦瑶, zud}, {曦月师太});
    co_await Say(曦月师太, "炼制法器需要的材料凑齐了吗？");
    const GameItemList wanted = MakeTask(GameTaskIndex::炼制法器的材料)->taskItems;
    if (co_await Choose(ForItems("提交材料", wanted), "取消") != 0)
        co_return;
    ShowHandOver(顾梦瑶, 曦月师太, wanted.front()->itemIndex);
    co_await HandOverMaterials();
}

// The party brings her father's parcel.
Script TalkWithQianQiaoYing()
{
    Stand({顾梦瑶, zud}, {钱巧莹});
    Hold(钱巧莹, "包袱");
    Narrate("众人把[钱德诚]捎来的包裹交给钱巧莹。她伸手一接，险些没抱住。");
    co_await Say(钱巧莹, "爹爹真是的，吃的穿的也就罢了，怎么棉袄里絮的全是银子？");
    Hold(钱巧莹, "钱袋");
    HandTo(顾梦瑶, "钱袋");
    Say(钱巧莹, "谷里连个卖糖的都没有，我上哪儿花去。梦瑶师姐常在外头走，你拿着吧。");
    co_await Say(顾梦瑶, "按理我该推一推的。可我们实在是穷，就省了吧。");
    co_await Receive({.gold = 10000});
    Complete(GameTaskIndex::钱巧莹的生活物资);
}
