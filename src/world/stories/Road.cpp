#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "world/events/MapVerbs.h"
#include "world/screens/ActorController.h"
#include "world/stories/ZiYe.h"

// What the companions say on the road: as the map comes up, or where the party crosses a line.

using namespace Story;
using enum CharacterIndex;

namespace
{

// Both corners belong to it.
struct Stretch
{
    GridPos southWest, northEast;

    bool HoldsTheParty() const
    {
        const GridPos pos = GameParty::Pos();
        return pos.x >= southWest.x && pos.x <= northEast.x && pos.y >= southWest.y && pos.y <= northEast.y;
    }
};

constexpr Stretch borderOfThePlains{{96, -83}, {96, -64}};
constexpr Stretch beforeJinLing{{220, -104}, {220, -101}}, southOfTheBridge{{220, -104}, {245, -104}};

Script LeaveTheMountain()
{
    Say(zud, "小时候师父带我下过一回山，往西南走，有座[永安城]。别的都忘了，只记得城门口的糖人。");
    co_await Say(zud, "贼人也要吃饭住店。先进城，打听打听他们的踪迹。\n"
                      "[※记得把索要的装备穿上，进城前最好不要打架！]");
    Accept(GameTaskIndex::前往永安城);
    Set(VariableIndex::灵汐派下山, 2);
}

Script SeeGuMengYaoOff()
{
    Say(顾梦瑶, "有句话我憋了一路。都说灵汐派的人不问世事，弈少侠怎么会跑到山下去？");
    Narrate("弈长风没有瞒她，把那一夜失剑的事说了。");
    Say(顾梦瑶, "难怪你一路上愁眉不展。这么一说，我倒想起一件事。");
    Say(顾梦瑶, "我来时撞见过一伙人，大白天裹着斗篷，擦身而过，一股魔气。你要找的，多半就是他们。");
    Say(zud, "在哪里撞见的？");
    Say(顾梦瑶, "永安城西边，往[抚远镇]去的路上。我回谷正好走那条道，你也不必送了，一起走吧。");
    Say(zud, "说好是我送姑娘，倒成了姑娘给我带路。多谢。");
    co_await Say(顾梦瑶, "先别忙着谢。去抚远镇路远，强盗又多，不妨先到[永安城]歇歇脚，备齐了再走。");
    Complete(GameTaskIndex::送顾梦瑶下山);
    Accept(GameTaskIndex::前往抚远镇);
}

Script WorryAboutTheAbyss()
{
    Say(zud, "魔渊在[广野原]，那是魔君的地界。他未必肯放我们进去。");
    Say(紫夜, "愁什么？你紫姨是九黎族正经八百的公主。一个人间的魔君，见了我还得先磕头。");
    Say(zud, "他要是不磕呢？紫姨，你昨天同卖糖人的讲价，都没讲赢。");
    Say(紫夜, "哈，哈哈……那是我让着他。");
    Say(紫夜, "再说，谁要跟他动手了？都是亲戚，坐下来喝杯茶，说不定连剑也一并还了。");
    co_await Say(zud, "……");
    Set(VariableIndex::紫夜吐槽, 1);
}

Script PartWithTangGuo()
{
    ComeOn(唐果, 380);
    Say(唐果, "我就跟到这儿啦。同门还在[齐州城]等我，再不去，阿彬该写信回堡里告状了。");
    co_await Say(zud, "这一路多亏唐姑娘。路上保重，能不拆的门，就别拆了。");
    GameParty::ExpelCharacter(唐果);
    Set(VariableIndex::唐果离队, 1);
}

Script ReachThePlains()
{
    Say(顾梦瑶, "你看，山退开了。从这里往东，就是中原。");
    Say(顾梦瑶, "前面是[洛阳城]。城里的正武派是中原第一大派，各派结盟除魔，牵头的就是他家。");
    Say(顾梦瑶, "追剑也好，应付魔劫也好，他们肯点一下头，抵得上我们跑断腿。");
    Say(顾梦瑶, "只是掌门{岳千山}，我只闻其名，从没见过。两个小辈空着手上门，怕是连茶都喝不上一口。");
    Say(顾梦瑶, "还是先随我回霁月谷，禀明师父，请她老人家拿个主意。");
    co_await Say(顾梦瑶, "霁月谷在[洛阳城南边的雪原上]。先进城添件厚衣裳，到了那儿可别喊冷。");
    Complete(GameTaskIndex::前往中原);
    Accept(GameTaskIndex::前往霁月谷);
    Set(VariableIndex::前往霁月谷, 1);
    if (InParty(唐果) && !InParty(唐彬))
        co_await PartWithTangGuo();
}

} // namespace

void ActorController::CheckStartGlobalEvent()
{
    const int toTheWest = Get(VariableIndex::前往西蜀);
    if (Get(VariableIndex::灵汐派下山) == 1)
        LeaveTheMountain().Start();
    else if (HasTask(GameTaskIndex::送顾梦瑶下山))
        SeeGuMengYaoOff().Start();
    else if (toTheWest >= 1 && toTheWest <= 3 && Get(VariableIndex::紫夜吐槽) == 0)
        WorryAboutTheAbyss().Start();
}

void ActorController::CheckGlobalEvent()
{
    if (Get(VariableIndex::前往霁月谷) == 0 && Get(VariableIndex::圣天教主线) > 12)
    {
        if (borderOfThePlains.HoldsTheParty())
            ReachThePlains().Start();
    }
    else if (Get(VariableIndex::遇见紫夜) == 1 &&
             (beforeJinLing.HoldsTheParty() || southOfTheBridge.HoldsTheParty()))
        FindZiYe().Start();
}
