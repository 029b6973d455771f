#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/SmallTalk.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// The streets of 庐州城: a father who misses his daughter, and a young man who wants to be a hero.

using namespace Story;
using enum CharacterIndex;

namespace
{

// How far the party has come with 钱德诚. small_talk.tsv asks for it in the rows of his daughter, too.
constexpr int wasPutOff = 2, sentSupplies = 3;

constexpr const char* parcel = "包袱";

Script AskToCarrySupplies(std::string question)
{
    co_await SayAndStay(钱德诚, question + "（[注意：该任务期间无法使用传送功能！]）");
    if (co_await Choose("答应帮忙", "暂时拒绝") != 0)
    {
        SetOwnStory(钱德诚, wasPutOff);
        co_await Say(钱德诚, "诸位有事在身，那便改日。也好，给她纳的那双棉鞋，老夫还差几针。");
        co_return;
    }
    Hold(钱德诚, parcel);
    HandTo(zud, parcel);
    co_await Say(钱德诚, "那太好了，这事就劳烦诸位了！");
    co_await Receive({.items = MakeTask(GameTaskIndex::钱巧莹的生活物资)->taskItems});
    SetOwnStory(钱德诚, sentSupplies);
    Accept(GameTaskIndex::钱巧莹的生活物资);
}

Script RecogniseGuMengYao()
{
    Say(钱德诚, "想起来了！姑娘可是霁月谷曦月师太的高足？");
    Say(顾梦瑶, "正是。老先生怎么认得我？");
    Say(钱德诚, "老夫是[钱巧莹]的爹呀。那年送她入谷，我在谷口不肯走，还是姑娘把我劝下山的。");
    Say(顾梦瑶, "原来是钱伯父！那日您一直拿袖子捂着脸，我竟没认出来，失礼了。");
    co_await Say(钱德诚, "哈哈哈，无妨无妨！");
    co_await Overlay("钱德诚拉着顾梦瑶，从女儿的饭量问到谷里的炭火。\n足足一个时辰，众人才得空起身告辞。");
    co_await AskToCarrySupplies("且慢！诸位可还回[霁月谷]？那里冷，能否替老夫给巧莹捎些衣食？");
}

} // namespace

Script TalkWithQianDeCheng()
{
    if (OwnStoryOf(钱德诚) == wasPutOff)
    {
        Stand(HeroAndCompanion(), {钱德诚});
        Extras{{parcel}}.Stand(760);
        co_await AskToCarrySupplies("给巧莹的包裹还搁在门口呢。诸位这回可顺路？");
        co_return;
    }
    Say(钱德诚, "这位姑娘有些眼熟，我好像在哪见过……");
    if (RelationshipWith(钱德诚) > 0)
    {
        co_await RecogniseGuMengYao();
        co_return;
    }
    co_await Say(顾梦瑶, "……");
    co_await Say(zud, "（老先生一时想不起来。[处得熟些]，兴许就认出她来。）");
    FirstTalkFavor(钱德诚);
}

Script TalkWithXuYi()
{
    co_await Say(徐毅, "路见不平，自当拔刀相助！");
    ShowHandOver(徐毅, zud, ItemIndex::炼骨丹);
    co_await Say(徐毅, "兄台一脸正气，定是同道中人！这颗丹药最能强筋健骨，我一直没舍得吃，送你了！");
    co_await Receive(MakeItem(ItemIndex::炼骨丹));
    FirstTalkFavor(徐毅);
}
