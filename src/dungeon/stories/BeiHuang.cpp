#include "config/names/CharacterIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/stories/Spoils.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyTasks.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// The search for the 女娲石 and the 神农鼎.

using namespace Story;
using enum CharacterIndex;

Script TaskQuNvWaShi(SecretPlaceLot lot)
{
    Stand({zud, 封玲露, 顾梦瑶});
    Extras{{"穷奇兽"}}.Stand(650);
    Extras{{"穷奇"}}.Stand(1500);
    constexpr float amongThem = 1080;
    Extras{{"紫晶"}, 1.3f}.Stand(amongThem);
    Flash("灵光/雷", {amongThem, -250}, 500, 12);
    Say(顾梦瑶, "那几头穷奇围着块发光的石头，像烤火似的。咱们从左边悄悄绕过去……");
    co_await Say(封玲露, "看见我们了。正好，省得绕。");
    co_await Win(lot, EnemyGrade::Elite, {GameEventType::穷奇兽精英, 1}, "女娲遗迹");

    Stand({zud, 封玲露, 顾梦瑶});
    Hold(zud, "紫晶");
    co_await Receive(MakeItem(ItemIndex::紫色晶石));
    Set(VariableIndex::紫色晶石, 1);
    if (Get(VariableIndex::女娲石) < 1)
    {
        co_await Say(zud, "好足的灵气。不是[女娲石]，也像是它家的亲戚。先收着。");
        co_return;
    }
    Say(zud, "这棱角，这大小，同先前那座[晶石法阵]上的一般无二。");
    co_await Say(zud, "带回法阵去试试，看能不能点亮紫色的那一盏。");
}

Script TaskBaiJianNinPoPo(SecretPlaceLot lot)
{
    const auto errand = MakeTask(GameTaskIndex::帮宁婆婆收集材料);
    Stand({zud, 顾梦瑶});
    Extras{{"路边石"}}.Stand(420);
    Enter(宁婆婆, PuppetStage::Mark(0));
    Act(宁婆婆, "huddle");
    Narrate("满洞毒蛛，路边却坐着个老婆婆，正脱了鞋倒沙子。蜘蛛走到她跟前，都绕着走。");
    Say(zud, "敢问老人家，可是碧原村的[宁婆婆]？");
    Say(宁婆婆, "是老身。躲到这种地方，也躲不了清静。");
    Say(zud, "听闻前辈神通广大无所不知，晚辈想向前辈打听[神农鼎]的下落。");
    Say(宁婆婆, "[神农鼎]的下落老身也不知道，不过我倒是听我的一位老朋友提起过……");
    Say(zud, "魔渊那边，等不得了。求前辈引见。");
    Say(宁婆婆, "引见不难。老身年年开春给它熬一炉药，倒进湖里。今年腰不争气，料还没采齐。");
    Say(zud, "……晚辈的腰还好。");
    Say(宁婆婆, "那再好不过了，老身需要一些材料急用，你们去帮我弄来吧，我需要：\n" +
                    GameItem::GetItemsString(errand->taskItems));
    co_await Say(宁婆婆, "菇就长在这洞里，矿要到村子北边的[北荒_土龟洞]去挖。凑齐了，送到[碧原村]来。");
    GoOff(宁婆婆, 0.7f);
    co_await Narrate("之后宁婆婆便离开了{北荒_赤练蜘蛛洞}……");
    lot.PartyLotIndexUpdate();
    GameParty::AcceptTask(errand);
    Set(VariableIndex::拜见宁婆婆, 2);
}

Script TaskQuShenNongDing(SecretPlaceLot lot)
{
    Stand({zud, 顾梦瑶});
    Extras{{"神农鼎"}}.Stand(820);
    Extras{{"龙宫虾兵统领"}}.Stand(400);
    Extras{{"龙宫虾兵", "虾兵"}}.Stand(1240);
    Flash("灵光/金", {820, 80}, 460, 6);
    Say(zud, "前面那个鼎应该就是[神农鼎]，有不少虾兵看守……");
    co_await Say(zud, "不过眼下情况紧急顾不了那么多，只能强行将[神农鼎]带走了！");
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::龙宫虾兵群, 1}, 1);

    Stand({zud, 顾梦瑶});
    Extras{{"神农鼎"}}.Stand(420);
    co_await Receive(MakeItem(ItemIndex::神农鼎));
    Complete(GameTaskIndex::东海龙宫取神农鼎);
    Set(VariableIndex::神农鼎, 3);
    if (Get(VariableIndex::女娲石) <= 3)
    {
        co_await Say(zud, "[神农鼎]已经到手，接下来只要再找到[女娲石]就好了。");
        co_return;
    }
    Set(VariableIndex::魔劫降临主线, 4);
    co_await Say(zud, "[女娲石]和[神农鼎]已经凑齐，可以前往魔渊加固封印了。");
}
