#include "state/saves/SaveData.h"

#include "Application.h"
#include "state/saves/SaveFields.h"

#include <stdexcept>

template <class T>
static void Fill(SaveData::Store<T>& store)
{
    if (!store)
        store = std::make_shared<T>();
}

SaveData::SaveData() : partyData(std::make_shared<GamePartyData>()), saveTime(stage::Application::Ticks())
{
    Loaded();
}

void SaveData::Loaded()
{
    if (!partyData)
        throw std::runtime_error("no party in it");
    Fill(randomEventList);
    Fill(radnomRefreshData);
    Fill(exploredDic);
    Fill(rewardTaskDic);
    Fill(mapEventDatas);
    Fill(mapEventRefreshDatas);
}

std::string SaveData::Text(std::string paper) const
{
    constexpr std::size_t longRun = 4 << 20;
    paper.reserve(longRun);
    return SerializeObject(*this, std::move(paper));
}

SaveDataPreview SaveData::GetPreviewData() const
{
    const GamePartyData& party = *partyData;
    SaveDataPreview preview{.gameDuration = party.gameDuration,
                            .time = party.time,
                            .gold = party.gold,
                            .prestige = party.prestige,
                            .prestigeLevel = party.prestigeLevel,
                            .level = party.level,
                            .vesion = version,
                            .userId = party.userId,
                            .stamina = party.stamina,
                            .saveTime = saveTime,
                            .actorPreviewList = {},
                            .saveFileName = {}};
    for (const CharacterIndex index : party.characterIndexList)
    {
        const auto actor = actorDic ? actorDic->find(index) : ActorConfig::Actors::iterator{};
        const bool known = actorDic && actor != actorDic->end() && actor->second;
        preview.actorPreviewList.push_back({index, known ? actor->second->level : 1});
    }
    return preview;
}
