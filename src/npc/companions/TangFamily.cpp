#include "config/registries/CharacterConfig.h"
#include "foundation/views/ToastManager.h"
#include "npc/CharacterBehavior.h"
#include "npc/FirstTalk.h"
#include "npc/companions/Companions.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

Script TalkWithTangGuo()
{
    const FirstTalk first(唐果);
    if (In(CityIndex::齐州城) && GameData::GetVariable(VariableIndex::唐果离队) == 1)
    {
        Say(唐果, "弈少侠！齐州这么大，也能叫咱们撞上。");
        co_await Say(唐果, "有事喊我一声。最好是打架的事，别的事喊阿彬。");
    }
    else if (In(CityIndex::齐州城))
        co_await Say(唐果, "齐州城太闷了，连个骂街的都没有。几时有架打，让我松松筋骨？");
    else if (In(CityIndex::长安城) && !first)
        co_await Say(唐果, "真麻烦，还得去齐州找阿彬。");
    else if (In(CityIndex::长安城))
    {
        Say(唐果, "潼关关了。要不是师父交代过不许惹事，那扇门早就开了。");
        co_await Say(唐果, "我和阿彬约好在齐州碰头，也不知他到了没有。");
        first.Reward();
    }
    else
        co_await Say(唐果, "唐家堡待久了要长毛的。嘘，我得找个机会溜出去。");
}

Script TalkWithTangBin()
{
    const FirstTalk first(唐彬);
    if (!In(CityIndex::齐州城))
        co_await Say(唐彬, "出门真累人。还是唐家堡好，床是床，饭是饭。");
    else if (!first)
        co_await Say(唐彬, "果儿姐又不见了。她不惹事，我就谢天谢地了。");
    else
    {
        Say(唐彬, "说好在齐州碰头，果儿姐叫我等了好些天。");
        Say(唐彬, "这下赶不上回唐家堡的日子了。");
        co_await Say(唐彬, "师父问起来，就说是她的错。反正也没说谎。");
        first.Reward();
    }
}

Script TalkWithTangFeng()
{
    const FirstTalk first(唐风);
    co_await Say(唐风, "唐家堡在西蜀还有几分薄面。弈少侠遇上难处，只管来找我。");
    first.Reward();
}

static bool IsWonOver(CharacterIndex index)
{
    return CharacterConfig::GetGameCharacter(index)->IsWonOver();
}

static void Join(CharacterIndex first, CharacterIndex second)
{
    GameParty::RecruitCharacter(first, false);
    GameParty::RecruitCharacter(second, false);
    ToastManager::ShowToast(GameCharacter::GetConspicuousName(first) + "、" +
                            GameCharacter::GetConspicuousName(second) + "加入队伍！");
}

Script RecruitTangGuo()
{
    if (GameData::GetVariable(VariableIndex::唐果离队) < 1)
    {
        if (!IsWonOver(唐果))
        {
            co_await Say(唐果, CharacterBehavior::RecruitRefuseText());
            co_return;
        }
        if (!IsWonOver(唐彬) && !GameParty::IsCharacterInTeam(唐彬))
        {
            co_await Say(唐果,
                         "跟弈少侠同行想必会很有意思，我当然乐意，只是我的师弟唐彬似乎不想与你们同行……");
            co_return;
        }
    }
    Say(唐果, "去，当然去！不过得把阿彬也带上，丢下他，他要念叨我一辈子。");
    Say(zud, "唐彬，你的意思呢？");
    Say(唐彬, "（不把果儿姐领回去，师父那顿板子是跑不掉的……）");
    Say(唐彬, "果儿姐去哪儿，我就去哪儿。");
    co_await Say(zud, "既然如此，那就欢迎二位加入了！");
    Join(唐果, 唐彬);
}

Script RecruitTangBin()
{
    if (!IsWonOver(唐彬))
    {
        co_await Say(唐彬, CharacterBehavior::RecruitRefuseText());
        co_return;
    }
    if (!IsWonOver(唐果) && GameData::GetVariable(VariableIndex::唐果离队) < 1)
    {
        co_await Say(唐彬, "跟弈少侠同行我是十分乐意的，只是我的师姐唐果似乎不想与你们同行……");
        co_return;
    }
    Say(唐彬, "我是很想去的，可我和果儿姐该回唐家堡了。");
    Say(唐果, "急什么？跟着弈少侠四处瞧瞧，不比回去扎马步强？");
    Say(唐彬, "师父知道了，非剥了我的皮不可。");
    Say(唐果, "就说是我逼你的。这话师父一准信。");
    Say(唐彬, "……那倒是。好，咱们一起去。");
    co_await Say(zud, "太好了，那就欢迎二位加入了！");
    Join(唐彬, 唐果);
}
