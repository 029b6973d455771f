#include "config/registries/CharacterConfig.h"
#include "config/registries/ItemConfig.h"
#include "npc/FirstTalk.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "story/Deeds.h"

// What companions say as long as they have no greater part in the story.

using namespace Story;
using enum CharacterIndex;

// 顾梦瑶, 封玲露 and 紫夜 talk when the story lets them.
Script SaysNothing()
{
    co_return;
}

// The same line each time; the first time it is heard wins favour.
static Script SmallTalk(CharacterIndex who, std::string line)
{
    const FirstTalk first(who);
    co_await Say(who, line);
    first.Reward();
}

Script TalkWithLinYue()
{
    return SmallTalk(凛月, "世上没有钱办不成的事。若是没办成，就是钱还不够。");
}

Script TalkWithNiuBanShan()
{
    return SmallTalk(牛半山, "抚远镇这一带谁敢为难你，就报我牛半山的名号！");
}

Script TalkWithYangCheng()
{
    return SmallTalk(杨成, "黑风寨惦记抚远镇不是一天两天了。有我和大哥在，让他们惦记去。");
}

Script TalkWithLuoYu()
{
    const bool friends = CharacterConfig::GetGameCharacter(洛羽)->favorability > 99;
    co_await Say(洛羽, friends ? "弈少侠，梦瑶姑娘，一路顺风。用得着弓箭的时候，捎个信来，我一定到。"
                               : "弈少侠，梦瑶姑娘，后会有期。");
}

Script TalkWithXiaoTian()
{
    const bool ratsGone = GameData::GetVariable(VariableIndex::鼠妖支线) >= 4;
    co_await Say(啸天, ratsGone ? "鼠妖是没了。可洞还在，夜里多留个心眼。"
                                : "鼠妖不除，泾阳城迟早是第二个张河村。");
}

Script TalkWithJieKong()
{
    return SmallTalk(戒空, "酒肉穿肠过，佛祖心中留。施主，可有酒肉？");
}

Script TalkWithShenQingYu()
{
    const FirstTalk first(沈清雨);
    Say(沈清雨, "回到派里，师父总算肯安分几日。我的耳根，也清净几日。");
    co_await Say(zud, "……");
    first.Reward();
}

Script TalkWithLiMuYun()
{
    const FirstTalk first(黎暮芸);
    Say(黎暮芸, "习武之人，本该除恶。如今的江湖，比剑的少，比名头的多。");
    co_await Say(黎暮芸, "爷爷关起庄门打铁，图的就是个耳根清净。");
    first.Reward();
}

Script TalkWithYanGang()
{
    return SmallTalk(岩刚, "砍了半辈子人，如今改砍柴。柴好，柴不记仇。");
}

Script TalkWithFuQinGe()
{
    const std::string scales = ItemConfig::GetColorName(ItemIndex::玄武甲片);
    const std::string boat = ItemConfig::GetColorName(ItemIndex::如意舟);
    const int scalesStory = GameData::GetVariable(VariableIndex::取玄武甲片);
    if (scalesStory < 3)
        co_await Say(付轻歌, "弈少侠，" + scales + "之事就拜托你们了，此事要放在心上千万别忘记！");
    else if (scalesStory > 3)
        co_await Say(付轻歌, "这" + boat + "你们尽管拿去用，等不需要了再还我就是了。");
    else
    {
        Narrate("将" + scales + "交给付轻歌。");
        co_await Say(付轻歌, "太好了，弈少侠果然说话算话！这" + boat +
                                 "也不算白借给你们了，你们尽管拿去用，等不需要了再还我就是了。");
        GameParty::CompleteTask(GameTaskIndex::取玄武甲片);
        GameData::SetVariable(VariableIndex::取玄武甲片, 4);
        peopleChanged.Call();
    }
}

Script TalkWithSuQiQi()
{
    const FirstTalk first(苏七七);
    if (!first)
    {
        co_await Say(苏七七, "姥姥说的没错，人类果然没几个好东西！");
        co_return;
    }
    Say(苏七七, "晴儿为了救个受伤的书生，偷了姥姥的内丹。书生好了，她自己倒只剩半条命。");
    co_await Say(苏七七, "哼，姥姥说的没错，人类果然没几个好东西！");
    first.Reward();
}
