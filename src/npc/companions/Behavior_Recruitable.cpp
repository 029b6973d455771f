#include "npc/companions/Behavior_Recruitable.h"

#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/companions/Companions.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

Script Behavior_Recruitable::Recruit()
{
    if (InParty(characterIndex))
    {
        co_await Say(zud, Character().conspicuousName() + "已在队伍中！");
        co_return;
    }
    const std::vector<std::string> excuse = Excuse();
    for (const std::string& line : excuse)
        co_await Say(characterIndex, line);
    if (!excuse.empty())
        co_return;

    const bool inQiZhou = In(CityIndex::齐州城);
    if (characterIndex == 凛月 && !Character().IsWonOver())
        co_await HaggleWithLinYue();
    else if (characterIndex == 唐果 && inQiZhou)
        co_await RecruitTangGuo();
    else if (characterIndex == 唐彬 && inQiZhou)
        co_await RecruitTangBin();
    else
        co_await CharacterBehavior::Recruit();
    // She asks to visit her master first, since he leaves when the party makes for the abyss.
    if (characterIndex == 付轻歌 && InParty(付轻歌) && Get(VariableIndex::付轻歌的礼物) == 0 &&
        Get(VariableIndex::广野原主线) <= 1)
        co_await Say(付轻歌, "先说好，头一站去[仙人居]。[魔渊]跑不了，我师父可是说走就走。");
}

bool Behavior_Recruitable::LacksFavor() const
{
    return CharacterBehavior::LacksFavor() && !InParty(characterIndex) && !ComesAnyway() && Excuse().empty();
}

bool Behavior_Recruitable::ComesAnyway() const
{
    if (characterIndex == 牛半山 || characterIndex == 杨成)
        return Get(VariableIndex::牛半山打劫) == 1;
    return characterIndex == 唐果 && In(CityIndex::齐州城) && Get(VariableIndex::唐果离队) >= 1;
}

std::vector<std::string> Behavior_Recruitable::Excuse() const
{
    if (characterIndex == 萧凌云 && Get(VariableIndex::海上寻仙) <= 0)
        return {"门派事务还需我来处理，暂时不能抽身去帮你……", "等时机成熟了，再来找我吧，现在还不是时候。"};
    if (characterIndex == 付轻歌 && Get(VariableIndex::取玄武甲片) <= 3)
        return {"取[玄武甲片]之事尚未完成，现在相邀只怕不妥吧？"};
    if (characterIndex == 苏七七 && Character().IsWonOver() && RelationshipWith(狐姥姥) < 1 &&
        RelationshipWith(苏七七) > 2)
        return {"我倒是想跟你们一起，只是姥姥不放心，不让我出去……"};
    return {};
}

std::string Behavior_Recruitable::RecruitSuccessText() const
{
    switch (characterIndex)
    {
    case 萧凌云:
        return "既然长风师弟开口了，那师兄一定助你一臂之力！";
    case 凛月:
        return "看在钱的份上，我就助你一臂之力吧！";
    case 牛半山:
        return "既然你开口了，那我肯定得帮你这个忙！";
    case 杨成:
        return "好，我定当助你一臂之力！";
    case 唐果:
        return "好诶，有架打我当然不会错过！";
    case 夏菡柳:
        return Get(VariableIndex::正魔恩怨) < 6 ? "我愿暂时助你们一臂之力，与正武派的仇我自会想办法去报！"
                                                : "仇人都死了，我不跟你们走，还能去哪儿？";
    case 沈清雨:
        return "眼下正好无事，既然长风师弟相邀那师姐怎能拒绝？";
    default:
        return CharacterBehavior::RecruitSuccessText();
    }
}
