#include "npc/companions/Behavior_Recruitable.h"

#include "config/registries/CharacterConfig.h"
#include "config/registries/ItemConfig.h"
#include "npc/companions/Companions.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

Script Behavior_Recruitable::ShowInteractiveView()
{
    if (characterIndex == 夏菡柳 && GameData::GetVariable(VariableIndex::前往霁月谷) == 1)
        return MeetXiaHanLiu();
    return CharacterBehavior::ShowInteractiveView();
}

Script Behavior_Recruitable::Recruit()
{
    if (GameParty::IsCharacterInTeam(characterIndex))
    {
        co_await Say(zud, Character().conspicuousName() + "已在队伍中！");
        co_return;
    }
    const std::vector<std::string> excuse = Excuse();
    for (const std::string& line : excuse)
        co_await Say(characterIndex, line);
    if (!excuse.empty())
        co_return;

    const bool robbers = characterIndex == 牛半山 || characterIndex == 杨成;
    const bool inQiZhou = GameParty::CityIndex() == CityIndex::齐州城;
    if (robbers && GameData::GetVariable(VariableIndex::牛半山打劫) == 1)
    {
        co_await Say(characterIndex, RecruitSuccessText());
        GameParty::RecruitCharacter(characterIndex);
    }
    else if (characterIndex == 凛月 && !Character().IsWonOver())
        co_await OfferSapphire();
    else if (characterIndex == 唐果 && inQiZhou)
        co_await RecruitTangGuo();
    else if (characterIndex == 唐彬 && inQiZhou)
        co_await RecruitTangBin();
    else
        co_await CharacterBehavior::Recruit();
}

std::vector<std::string> Behavior_Recruitable::Excuse() const
{
    const auto levelOf = [](CharacterIndex index)
    {
        return CharacterConfig::GetGameCharacter(index)->GetRelationshipLevel();
    };
    if (characterIndex == 萧凌云 && GameData::GetVariable(VariableIndex::海上寻仙) <= 0)
        return {"门派事务还需我来处理，暂时不能抽身去帮你……", "等时机成熟了，再来找我吧，现在还不是时候。"};
    if (characterIndex == 付轻歌 && GameData::GetVariable(VariableIndex::取玄武甲片) <= 3)
        return {"取" + ItemConfig::GetColorName(ItemIndex::玄武甲片) + "之事尚未完成，现在相邀只怕不妥吧？"};
    if (characterIndex == 苏七七 && Character().IsWonOver() && levelOf(狐姥姥) < 1 && levelOf(苏七七) > 2)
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
        return "我愿暂时助你们一臂之力，与正武派的仇我自会想办法去报！";
    case 沈清雨:
        return "眼下正好无事，既然长风师弟相邀那师姐怎能拒绝？";
    default:
        return CharacterBehavior::RecruitSuccessText();
    }
}

Script Behavior_Recruitable::OfferSapphire()
{
    const GameItemPtr sapphire = MakeItem(ItemIndex::蓝宝石);
    const std::string name = sapphire->ColorName();
    co_await SayAndStay(凛月, "如果你能给我一颗" + name + "当做报酬，我可以帮你办任何事，你考虑一下。");
    if (GameParty::IsItemEnough(sapphire) && co_await Choose("送上" + name, "再考虑考虑") == 0)
        co_await Hire("很好，看在这颗" + name + "份上，我就助你一臂之力吧！");
}

ScriptOf<Consent> Behavior_Recruitable::GiveGiftCheck(GameItemPtr gift)
{
    if (characterIndex != 凛月 || gift->itemIndex != ItemIndex::蓝宝石 || GameParty::IsCharacterInTeam(凛月))
        co_return Consent::Yes;
    co_await SayAndStay(凛月, "为什么送我这么贵重的东西？说吧，想让我帮你做什么？");
    if (co_await Choose("想让你助我一臂之力", "就是想送东西给你") != 0)
        co_return Consent::Yes;
    co_await Hire("好吧，看在这颗" + gift->ColorName() + "份上，我就答应你吧！");
    co_return Consent::No;
}

Script Behavior_Recruitable::Hire(std::string yes)
{
    co_await Say(凛月, yes);
    GameParty::RecruitCharacter(凛月);
    GameParty::LoseItem(ItemIndex::蓝宝石, 1);
    Character().ChangeFavorability(10);
}
