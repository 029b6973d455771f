#include "config/names/CharacterIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/views/ToastManager.h"
#include "npc/CharacterBehavior.h"
#include "npc/companions/Companions.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

static bool IsWonOver(CharacterIndex index)
{
    return CharacterConfig::GetGameCharacter(index)->IsWonOver();
}

static void Join(CharacterIndex first, CharacterIndex second)
{
    GameParty::RecruitCharacter(first, false);
    GameParty::RecruitCharacter(second, false);
    ToastManager::ShowToast(GameCharacter::GetConspicuousName(first) + "、" +
                            GameCharacter::GetConspicuousName(second) + "加入队伍！" +
                            GameParty::FullLineUpHint(second));
}

Script RecruitTangGuo()
{
    if (Get(VariableIndex::唐果离队) < 1)
    {
        if (!IsWonOver(唐果))
        {
            co_await Say(唐果, CharacterBehavior::RecruitRefuseText());
            co_return;
        }
        if (!IsWonOver(唐彬) && !InParty(唐彬))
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
    if (!IsWonOver(唐果) && Get(VariableIndex::唐果离队) < 1)
    {
        co_await Say(唐彬, "跟弈少侠同行我是十分乐意的，只是我的师姐唐果似乎不想与你们同行……");
        co_return;
    }
    Stand(HeroAndCompanion(), {唐彬, 唐果});
    co_await Say(唐彬, "我是很想去的，可我和果儿姐该回唐家堡了。");
    LookAt(唐彬, 唐果);
    Say(唐果, "急什么？跟着弈少侠四处瞧瞧，不比回去扎马步强？");
    Say(唐彬, "师父知道了，非剥了我的皮不可。");
    Say(唐果, "就说是我逼你的。这话师父一准信。");
    co_await Say(唐彬, "……那倒是。好，咱们一起去。");
    LookAt(唐彬, zud);
    co_await Say(zud, "太好了，那就欢迎二位加入了！");
    Join(唐彬, 唐果);
}
