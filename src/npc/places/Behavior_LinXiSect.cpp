#include "npc/places/Behavior_LinXiSect.h"

#include "npc/FirstTalk.h"
#include "state/GameData.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

std::string Behavior_LinXiSect::AskForSuccessText(const GameItem& item) const
{
    switch (characterIndex)
    {
    case 张怀远:
        return "这东西长风师兄想要就拿去吧！";
    case 李朔方:
        return "长风师弟，这东西你用得上就尽管拿去！";
    default:
        return CharacterBehavior::AskForSuccessText(item);
    }
}

std::string Behavior_LinXiSect::AskForRefuseText(const GameItem& item) const
{
    switch (characterIndex)
    {
    case 张怀远:
        return "长风师兄……我就这点家底……要不……给我留点吧……";
    case 李朔方:
        return "长风师弟，这东西我还有用，暂时不能给你……";
    default:
        return CharacterBehavior::AskForRefuseText(item);
    }
}

// They see the hero off as long as he hasn't been farther away than the next mountains.
static bool SeesOff(const FirstTalk& first)
{
    return first && GameData::GetVariable(VariableIndex::海上寻仙) == 0;
}

constexpr int brotherly = 12;

Script TalkWithZhanghuaiyuan()
{
    const FirstTalk first(张怀远);
    if (!SeesOff(first))
    {
        co_await Say(张怀远, "长风师兄，有空了就跟我过两招吧。");
        co_return;
    }
    Say(张怀远, "长风师兄，来和我切磋一下吧！");
    Say(zud, "我要下山办点事……下次吧……下次一定！");
    co_await Say(张怀远, "那好吧，等你什么时候有空随时来找我！");
    first.Reward(brotherly);
}

Script TalkWithLishuofang()
{
    const FirstTalk first(李朔方);
    if (!SeesOff(first))
    {
        co_await Say(李朔方, "门派里待太久了……我也想去山下转转了……");
        co_return;
    }
    co_await Say(李朔方, "听说你凌云师兄准许你下山办事？真羡慕你啊……我也想去山下转转……");
    first.Reward(brotherly);
}
