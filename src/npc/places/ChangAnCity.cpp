#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 长安城, where the way into the cult leads through its most faithful believer.

using namespace Story;
using enum CharacterIndex;

namespace
{

// Values of OwnStoryOf(赵大婶): what the party has told her about the arrest of her 圣主.
constexpr int heardTheTruth = 1, wasAgreedWith = 2;

GameItemPtr Tribute()
{
    return GameParty::GetAcceptTask(GameTaskIndex::圣天教之祸)->taskItems.at(0);
}

Script AskHowToJoin()
{
    // Set first: Tribute() reads what she asks for from the task, which has it only at this step.
    Set(VariableIndex::圣天教主线, 2);
    const GameItemPtr tribute = Tribute();
    Say(赵大婶, "圣主保佑！信圣主，得永生！信圣主，得永生……");
    Say(赵大婶, "诶，你们两位看着面生，是新来的吧？");
    Say(赵大婶, "现在长安城不安生，要想保住命就得获得圣主的庇护！");
    Say(zud, "那我们如何能获得圣主的庇护？");
    Say(赵大婶, "当然是加入我们圣天教了，不过想加入圣天教不是那么容易的，得要足够的诚心才行。");
    Say(zud, "那要怎么做才算有诚心呢？");
    Say(赵大婶, "这样吧，你们去准备" + std::to_string(tribute->count) + "份" + tribute->ColorName() +
                    "，之后我帮你引荐。");
    Say(zud, "好，我们这就去准备。");
    co_await Say(zud, "（加入圣天教应该就有机会见到圣主了，先去准备" + tribute->ColorName() + "吧）");
}

Script BeLedToTheElder()
{
    co_await Say(赵大婶, "好，我带你们去见胡长老。");
    co_await Overlay("随后赵大婶把我们带到了一处隐秘的角落，\n在此处见到了胡长老。", "民居/长安城");
    Stand({zud, 顾梦瑶}, {胡长老, 赵大婶});
    Extras{{"喜箱"}}.Stand(1350);
    Say(胡长老, "哦，原来就是你们想加入我们圣天教啊。看在你们如此诚心的份上，我批准了！");
    Say(胡长老, "以后你们要向圣主祈福，积极奉献，多多地上交贡品，这样圣主就会保佑你！明白了吗！");
    Say(zud, "明白明白！不过胡长老，我们想见见圣主可以吗？");
    Say(胡长老, "嗯？圣主什么身份，岂是你们这种凡人所能见的？");
    Say(胡长老, "不过嘛~其实也不是不行，只要你们够诚心，多意思意思，说不定有机会。");
    Say(胡长老, "你们懂我的意思吧？");
    Say(zud, "懂得懂得！");
    co_await Say(zud, "（看来得先讨好[胡长老]才有机会见到圣主……）");
    HidePicture();
    Set(VariableIndex::圣天教主线, 3);
}

Script BringTheTribute()
{
    const GameItemPtr tribute = Tribute();
    co_await Say(赵大婶, "贡品准备好了吗？");
    if (!GameParty::IsItemEnough(tribute))
    {
        co_await Say(zud, "还没准备好……");
        co_return;
    }
    if (co_await Choose("交付" + tribute->ColorName(), "暂不交付") != 0)
        co_return;
    ShowHandOver(zud, 赵大婶, tribute->itemIndex);
    GameParty::LoseItem(tribute);
    co_await BeLedToTheElder();
}

Script ArgueAboutTheArrest()
{
    co_await Say(赵大婶, "听说圣主被官府抓了？怎么可能！一定是有人冒充圣主，这种人是活该被抓！你说对不对？");
    if (co_await Choose("讲述圣主被抓经过", "赞同她的观点") == 0)
    {
        SetOwnStory(赵大婶, heardTheTruth);
        co_await Say(赵大婶, "你在胡说什么？你这个骗子！圣主是不会被抓的！");
        co_return;
    }
    ShowHandOver(赵大婶, zud, ItemIndex::圣天灵丹);
    co_await Say(赵大婶,
                 "我就说嘛，圣主是不可能被抓的！看来你也是相信圣主的，这个东西送给你，是圣主奖励你的！");
    co_await Receive(MakeItem(ItemIndex::圣天灵丹));
    SetOwnStory(赵大婶, wasAgreedWith);
}

} // namespace

Script TalkWithZhaoDaShen()
{
    switch (Get(VariableIndex::圣天教主线))
    {
    case 1:
        return AskHowToJoin();
    case 2:
        return BringTheTribute();
    default:
        return ArgueAboutTheArrest();
    }
}
