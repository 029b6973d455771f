#include "state/progress/GameFetterData.h"

#include "config/registries/ActorConfig.h"
#include "foundation/CommonTools.h"

namespace
{

constexpr stage::Color activeColor = stage::Color::Hex(0xFFFFFF),
                       notActiveColor = stage::Color::Hex(0x828282);

void Join(GameFetterData& fetter, const ActorData& actor, SkillIndex skill)
{
    fetter.descriptionList.resize(1);
    std::string& lines = fetter.descriptionList.front();
    lines += (lines.empty() ? "【" : "\n【") + actor.battlerName + "】" + GameSkill(skill).GetDescription();
    fetter.members.push_back(actor.index);
    fetter.memberCountList = {static_cast<int>(fetter.members.size())};
}

std::map<FetterIndex, GameFetterData> GatherFetters()
{
    std::map<FetterIndex, GameFetterData> fetters;
    for (const FetterIndex index : Members<FetterIndex>())
        fetters[index].index = index;
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDataDic)
        for (const ActorFetter& entry : actor.fetterList)
            Join(fetters.at(entry.fetterIndex), actor, entry.skillIndex);
    return fetters;
}

} // namespace

const GameFetterData& GameFetterData::GetFetterData(FetterIndex index)
{
    static const auto fetterDataDic = GatherFetters();
    return fetterDataDic.at(index);
}

std::string GameFetterData::GetDescription(int level) const
{
    std::string text;
    for (int each = 1; const std::string& lines : descriptionList)
        text += (text.empty() ? "" : "\n") +
                CommonTools::GetColorTextString(each++ == level ? activeColor : notActiveColor, lines);
    return text;
}
