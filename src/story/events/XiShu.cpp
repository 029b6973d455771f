#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"
#include "world/events/SecretPlaceEntry.h"

#include <tuple>

// The two ways into 广野原: the passage from 西蜀, and the barrier towards 中原.

using namespace Story;
using enum CharacterIndex;

namespace
{

constexpr GridPos nearMouth{-4, -151}, farMouth{-11, -157};
constexpr const char* battlefield = "两军阵前";

Script OpenThePassage(SpecialEvent& mouth)
{
    const Extras stone{{"路边石"}};
    Stand(HeroAndCompanion(), {薛万财});
    stone.Stand(-1560);
    co_await Say(薛万财, "蓝叶子树，就是这儿，密道在山壁后头。劳驾几位背过身去，这机关是薛某的饭碗。");
    LookAt(HeroAndCompanion(), stone.figures[0]);
    StepTo(薛万财, 980, 0.6f);
    co_await Wait(1.3f);
    Set(VariableIndex::西蜀密道, 1);
    mouth.ReloadEvent();
    StepTo(薛万财, 700, 0.6f); // between the mouth and the tree
    LookAt(HeroAndCompanion(), 薛万财);
    Say(薛万财, "穿过去再往北，就是[九黎城]。洞里盘着一伙魔族的叛军，不认银子。少侠先请。");
    co_await SayAndStay(Leader(), "是否立即进入密道？");
    if (co_await Choose("立即进入", "暂不进入") == 0)
        SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::西蜀_密道);
}

// The fallen of both sides, between the lines.
void LayOutTheFallen()
{
    for (const auto& [who, x] : {std::pair("帮派弟子枪", -200.f), {"魔族刀", 520.f}, {"正派弟子枪", 1240.f}})
        Extras{{who}, 0.62f, false, 120}.Lie(x);
}

Script StepBetweenTheArmies()
{
    const Extras fleeing{{"正派弟子", "正派弟子刀"}};
    ShowPicture(battlefield);
    Stand({}, {呼延昭, 炎舞, 魔族统领});
    DrawAll();
    fleeing.Stand(-380);
    for (const auto& [dead, other, x] :
         {std::tuple("武林弟子", "魔族", -1350.f), {"魔族", "武林弟子", -1690.f}})
    {
        const Extras body{.figures = {dead}, .armed = false};
        body.Stand(x);
        body.Act("choke");
        LookAt(dead, other);
    }
    co_await Narrate("结界破了。山口里旗倒戈折，一个正派弟子和一个魔族死在一处，手还掐着彼此的脖子。");
    Act(呼延昭, "attack");
    Flash("刀光/魔", {-100, -100}, 900);
    fleeing.Act("death");
    co_await Wait(0.7f);
    fleeing.GoOff(0);
    LayOutTheFallen();
    ComeOn(zud, -300, 1.5f);
    ComeOn(顾梦瑶, -700, 1.8f);
    ComeOn(封玲露, -1040, 2);
    co_await Wait(1.5f);
    Act(zud, "attack");
    Flash("刀光/魔", {40, -120}, 700);
    Narrate("九黎剑每落一次，便倒下一排人。弈长风踏着满地断旗走过去，站到了剑底下。");
    Say(呼延昭, "弈长风。他们满天下捉你，你还替他们拔剑？");
    Say(zud, "我谁也不替。地上躺着的，一半是你的人。够了。");
    Say(呼延昭, "二十年前他们杀进广野原，怎么没人出来说一声够了？让开，回去做你的好人。");
    Say(zud, "那年我还不会说话。今日我说了：住手！");
    co_await Say(呼延昭, "好。那你就同他们躺在一处。");
}

Script WatchThemWithdraw()
{
    ShowPicture(battlefield);
    Stand({zud, 顾梦瑶, 封玲露}, {呼延昭, 炎舞});
    DrawAll();
    ComeOn(申屠狂, 1220);
    LayOutTheFallen();
    const Extras dead{{"魔族"}, 0.8f, false, 110}, bearers{{"魔族枪", "魔族弓"}, 0.8f, false, 110};
    dead.Lie(1000);
    bearers.Stand(1350);
    // Far off, in the gap between the two sides.
    constexpr float farOff = 0.52f, theirRow = 80;
    for (const auto& [who, x] : {std::pair("岳千山", 130.f), {"陆鼎天", -20.f}, {"正派弟子剑", -150.f}})
        Extras{{who}, farOff, true, theirRow}.Stand(x);
    for (const auto& [banner, x] : {std::pair("大旗", 255.f), {"大旗二", -225.f}})
        Extras{{banner}, 1.1f, true, theirRow}.Stand(x);
    Narrate("北边号角响起，尘头里挑出两面大旗。岳千山和陆鼎天带着各派的援兵到了。");
    Say(申屠狂, "君上，他们是生力军，儿郎们已经打了三天。再打，就带不回去几个了。");
    co_await Say(呼延昭, "……藏剑阁里，你接不住本君一剑。长进了。下一回，本君不会再留手。");
    Act({呼延昭, zud, 封玲露}, "sheathe");
    co_await Wait(0.7f);
    GoOff({呼延昭, 炎舞, 申屠狂}, 1.8f);
    bearers.GoOff(1.8f);
    Go({"魔族", "魔族刀"}, {PuppetStage::wings, PuppetStage::floor + 260}, 1.8f);
    co_await Narrate("呼延昭还剑入鞘。魔族抬起自己的死者，退回了广野原。");
    LookAt(zud, 封玲露);
    Say(封玲露, "走。岳千山看见你，只会拔剑。");
    co_await Say(顾梦瑶, "我们先回霁月谷吧，师父之前说过替我们炼制[寻魔盘]，现在应该也快完成了。");
    HidePicture();
}

Script StopTheSlaughter()
{
    CheckpointBeside({0, -1});
    co_await StepBetweenTheArmies();
    if (!co_await Fight(GameEventType::广野原呼延昭, 1))
    {
        co_await GoBack();
        co_return;
    }
    // Before BackInPlace: the map must start without the barrier, and with the calamity upon it.
    Set(VariableIndex::广野原主线, 6);
    Set(VariableIndex::魔劫降临主线, 1);
    co_await BackInPlace();
    const GameRewards rewards{.prestige = 800, .items = {MakeItem(ItemIndex::星石, 3)}};
    co_await Show({.title = "获得了", .gameRewards = rewards});
    co_await WatchThemWithdraw();
    GameParty::GainRewards(rewards);
    Complete(GameTaskIndex::阻止魔族交战);
    Accept(GameTaskIndex::回霁月谷取寻魔盘);
}

} // namespace

Script HandleEvent_XiShuMiDaoRuKou(SpecialEvent& mouth)
{
    const int passage = Get(VariableIndex::西蜀密道);
    if (passage == 1)
        SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::西蜀_密道);
    else if (passage != 0)
        co_await GlideTo(farMouth);
    else if (Get(VariableIndex::前往九黎城) < 2)
        co_await Say(Leader(), "这面山壁有些古怪。四下都是青苔，独独这一块干干净净。");
    else
        co_await OpenThePassage(mouth);
}

Script HandleEvent_XiShuMiDaoChuKou(SpecialEvent&)
{
    co_await GlideTo(nearMouth);
}

Script HandleEvent_GuangYeYuanJieJie(SpecialEvent& barrier)
{
    if (Get(VariableIndex::广野原主线) == 5)
        co_await StopTheSlaughter();
    else if (barrier.pos.y < GameParty::Pos().y)
        co_await Say(Leader(), "二十年前正魔大战之后，这道结界就立在这里了。那一头是魔族的[广野原]。");
    else
        co_await Say(Leader(), "二十年前正魔大战之后，这道结界就立在这里了。那一头便是[中原]。");
}
