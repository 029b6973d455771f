#include "state/saves/SaveData.h"

#include "Application.h"
#include "FreshMemory.h"

#include <algorithm>
#include <stdexcept>

template std::string SerializeObject(const SaveData& record, std::string paper);
template std::unique_ptr<SaveData> DeserializeObject(std::string text);

template <class T>
static void Fill(SaveData::Store<T>& store)
{
    if (!store)
        store = std::make_shared<T>();
}

template <class Registry>
static void NameByKeys(const SaveData::Store<Registry>& registry)
{
    if (!registry)
        return;
    for (const auto& [index, record] : *registry)
        if (record)
            record->index = index;
}

SaveData::SaveData() : partyData(std::make_shared<GamePartyData>()), saveTime(stage::Application::Ticks())
{
    Loaded();
}

void SaveData::Loaded()
{
    if (!partyData)
        throw std::runtime_error("no party in it");
    NameByKeys(characterDic);
    NameByKeys(actorDic);
    Fill(randomEventList);
    Fill(radnomRefreshData);
    Fill(exploredDic);
    Fill(rewardTaskDic);
    Fill(mapEventDatas);
    Fill(mapEventRefreshDatas);
}

bool SaveData::HasMembers() const
{
    return std::ranges::any_of(partyData->characterIndexList, ActorConfig::GetActorData);
}

std::string SaveData::Text(std::string paper) const
{
    constexpr std::size_t longRun = 8 << 20; // bytes; a long run fits in, also enciphered
    if (paper.capacity() < longRun)
    {
        paper.reserve(longRun);
        stage::PrepareToFill(paper.data(), longRun);
    }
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
                            .uuid = party.uuid,
                            .userId = party.userId,
                            .stamina = party.stamina,
                            .saveTime = saveTime,
                            .actorPreviewList = {},
                            .inRift = party.IsInRift(),
                            .saveFileName = {}};
    for (const CharacterIndex index : party.characterIndexList)
    {
        const auto actor = actorDic ? actorDic->find(index) : ActorConfig::Actors::iterator{};
        const bool known = actorDic && actor != actorDic->end() && actor->second;
        preview.actorPreviewList.push_back({index, known ? actor->second->level : 1});
    }
    return preview;
}
