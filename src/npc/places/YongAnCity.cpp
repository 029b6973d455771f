#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterData.h"
#include "npc/GameCharacter.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"

#include <algorithm>

// 永安城, the first town below the mountain: a suitor without hope, a constable without men, and a thief who
// can't keep a secret.

using namespace Story;
using enum CharacterIndex;

namespace
{

// What 严世豪 and 樊大厨 remember of their questions.
constexpr int wasAgreedWith = 1, wasContradicted = 2;

// Those who like the party least come first: they have most to gain.
std::vector<GameCharacter*> LadiesOfTheParty()
{
    constexpr std::size_t most = 5;
    std::vector<GameCharacter*> ladies;
    for (GameCharacter* member : GameParty::GameCharacters())
        if (member->characterData()->sex == Sex::female)
            ladies.push_back(member);
    std::ranges::stable_sort(ladies, {}, &GameCharacter::favorability);
    ladies.resize(std::min(ladies.size(), most));
    return ladies;
}

Script AskWhoIsFairest()
{
    co_await Say(严世豪, "你知道谁是关外第一美人吗？");
    const std::vector<GameCharacter*> ladies = LadiesOfTheParty();
    std::vector<Option> answers;
    for (const GameCharacter* lady : ladies)
        answers.emplace_back(lady->Name());
    answers.emplace_back("不知道");
    const auto answer = static_cast<std::size_t>(co_await Choose(answers));
    if (answer < ladies.size())
    {
        Favor(ladies[answer]->index, 20);
        SetOwnStory(严世豪, wasContradicted);
        co_await Say(严世豪, "你胡说！抚远镇的冯雅兰小姐才是关外第一美人！你给我记住了！");
        co_return;
    }
    Say(严世豪, "这你都不知道？告诉你吧，抚远镇的冯雅兰小姐是关外第一美人！你记住了！");
    co_await Say(zud, "哦，我记住了！");
    Favor(严世豪, 10);
    SetOwnStory(严世豪, wasAgreedWith);
}

Script PayTheGoBetween()
{
    const int favor = FavorOf(严世豪);
    if (favor >= 300)
    {
        co_await Say(严世豪, "我费了好大劲做了这双鞋子，本来是打算送给冯小姐的，现在看来用不上了……");
        ShowHandOver(严世豪, zud, ItemIndex::五彩绣花鞋);
        co_await Say(严世豪, "这双[五彩绣花鞋]扔了怪可惜，就送给你吧，希望对你有用。");
        co_await Receive(MakeItem(ItemIndex::五彩绣花鞋));
        co_return;
    }
    ShowHandOver(严世豪, zud, favor >= 100 ? ItemIndex::金砖 : ItemIndex::银锭);
    co_await Say(严世豪, "你之前帮了我不少忙，这些就当是报酬。");
    if (favor >= 200)
        co_await Receive({.gold = 300, .items = {MakeItem(ItemIndex::金砖, 3)}});
    else if (favor >= 100)
        co_await Receive({.gold = 200, .items = {MakeItem(ItemIndex::金砖, 2)}});
    else
        co_await Receive({.gold = 100, .items = {MakeItem(ItemIndex::银锭, 2)}});
}

Script BringHerAnswer()
{
    Narrate("将冯雅兰的话，告知了严世豪。");
    Say(严世豪, "原来一直以来都是我在自作多情……");
    co_await Say(严世豪, "也好，现在终于认清了现实……");
    co_await PayTheGoBetween();
    Complete(GameTaskIndex::落花有意流水无情);
    Set(VariableIndex::落花有意流水无情, 2);
    StoreTools::UnlockAchievement(AchievementID::落花有意流水无情);
    co_await Say(严世豪, "你走吧……让我一个人静静……");
}

Script AskForRescue()
{
    Say(尉迟展, "黑风寨的那伙强盗太猖狂了，不仅抢人钱财，还绑架了城中的百姓。");
    co_await Say(尉迟展, "眼下官府人手紧缺，根本没办法去救那些被绑架的百姓，真是令人头疼！");
    if (co_await Choose("帮助官府救出百姓", "不管此事") != 0)
        co_return;
    Say(尉迟展, "二位少侠愿意帮忙，那真的是太好了！不过黑风寨的强盗可不好惹，一定要万分小心。");
    co_await Say(尉迟展, "[黑风寨]就在永安城西北边，先往西经过一个山谷，再往北走即可。");
    Accept(GameTaskIndex::黑风寨救人);
    Set(VariableIndex::黑风寨救人, 1);
}

Script ThankForRescue()
{
    Extras{.figures = {"农夫", "老妪", "女童"}, .armed = false}.ComeOn(-1250);
    co_await Say(zud, "尉迟捕头，我们把被绑架的百姓救回来了。");
    ShowHandOver(尉迟展, zud, ItemIndex::认主石_1);
    co_await Say(尉迟展,
                 "二位少侠真是帮了大忙，我替永安城的百姓感谢二位了！这些奖赏是二位应得的，请务必收下！");
    co_await Receive({.prestige = 80, .items = {MakeItem(ItemIndex::认主石_1), MakeItem(ItemIndex::星石)}});
    Complete(GameTaskIndex::黑风寨救人);
    Set(VariableIndex::黑风寨救人, 3);
}

Script InviteToTheSiege()
{
    co_await Say(尉迟展, "官府打算派兵前去围剿黑风寨，弈少侠有没有兴趣助我们一臂之力？");
    if (co_await Choose("答应帮忙", "暂时拒绝") != 0)
        co_return;
    Accept(GameTaskIndex::围剿黑风寨);
    Set(VariableIndex::围剿黑风寨, 1);
}

} // namespace

Script TalkWithYanShiHao()
{
    return Get(VariableIndex::落花有意流水无情) == 1 ? BringHerAnswer() : AskWhoIsFairest();
}

Script TalkWithFanDaChu()
{
    Say(樊大厨, "这是我新发明的菜式，你们来尝尝！");
    co_await Say(樊大厨, "你觉得味道怎么样？");
    if (co_await Choose("好吃，人间美味！", "难以下咽！") == 0)
    {
        FirstTalkFavor(樊大厨, {10, 19});
        co_await Say(樊大厨, "真的吗？太好了！以后有新菜式还请你们来品尝！");
        co_return;
    }
    co_await Say(樊大厨, "好吧……看来新的菜式还需要改进！");
    ShowHandOver(樊大厨, zud, ItemIndex::体力药1);
    co_await Say(樊大厨, "感谢你们帮忙品尝，这能补充体力的{体力药1}送给你们。");
    co_await Receive(MakeItem(ItemIndex::体力药1));
    SetOwnStory(樊大厨, wasContradicted);
}

Script TalkWithZhangTieJiang()
{
    ShowHandOver(张铁匠, zud, ItemIndex::强化石_1);
    co_await Say(张铁匠, "这位少侠看起来有点面生啊，送你点{强化石_1}吧。");
    co_await Receive(MakeItem(ItemIndex::强化石_1, 5));
    SetOwnStory(张铁匠, 1);
    co_await Say(张铁匠, "有了这些{强化石_1}就可以去[锻造坊]强化装备了。");
}

Script TalkWithYuChiZhan()
{
    switch (Get(VariableIndex::黑风寨救人))
    {
    case 0:
        return AskForRescue();
    case 2:
        return ThankForRescue();
    default:
        return InviteToTheSiege();
    }
}

Script TalkWithJiangSanCai()
{
    SetOwnStory(蒋三财, 1);
    Say(蒋三财, "唉……前几天我珍藏了很久的一批字画，被人偷走了……");
    co_await Say(蒋三财, "如果有人能帮我把这批丢失的字画找回来，我一定重金酬谢！");
    if (GameParty::GetCountOfItem(ItemIndex::珍藏的字画) == 0)
        co_return;
    ShowHandOver(zud, 蒋三财, ItemIndex::珍藏的字画);
    Say(zud, "蒋老板你看这是你丢的那批字画吗？");
    co_await Say(蒋三财, "是的是的！你竟然能帮我找回这些字画！");
    ShowHandOver(蒋三财, zud, ItemIndex::气血丹);
    co_await Say(蒋三财, "我一定要好好地酬谢你！这些东西送给你，希望你能收下！");
    co_await Receive({.gold = 1000, .items = {MakeItem(ItemIndex::气血丹, 2), MakeItem(ItemIndex::星石)}});
    GameParty::LoseItem(ItemIndex::珍藏的字画, 1);
    Set(VariableIndex::蒋老板的字画, 3);
}

Script TalkWithLiangShangShu()
{
    Stand({zud}, {梁上鼠});
    Say(梁上鼠, "嘿嘿，告诉你个秘密，前几天我偷了点值钱的玩意……");
    Say(梁上鼠, "最近风声太紧了，我把东西藏起来了，就藏在[野猪洞]旁边的小河附近。");
    co_await Say(梁上鼠, "嘘~这个秘密我就告诉了你一个人，千万不要让其他人知道！");
    Set(VariableIndex::蒋老板的字画, 1);
}
