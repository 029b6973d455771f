#include "config/registries/ActorConfig.h"

#include "Find.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "npc/CharacterData.h"
#include "state/saves/SaveFields.h"

static std::vector<ActorData> ReadActors()
{
    using Growth = ActorGrowUpData;
    constexpr auto base = &ActorData::battlerAttribute;
    constexpr auto growth = &ActorData::growUpData;
    return ReadThings<ActorData>("actors", {{Key("name"), &ActorData::index},
                                            {"role", &ActorData::role},
                                            {"weapons", &ActorData::weaponTypes},
                                            {"equipment", &ActorData::initialEquipment},
                                            {"skills", &ActorData::skillIndexes},
                                            {"fetters", &ActorData::fetterList},
                                            {"hp", base, &BattlerAttribute::hpBase},
                                            {"mp", base, &BattlerAttribute::mpBase},
                                            {"atk", base, &BattlerAttribute::atkBase},
                                            {"def", base, &BattlerAttribute::defBase},
                                            {"move", base, &BattlerAttribute::movePonit},
                                            {"cri", base, &BattlerAttribute::criBase},
                                            {"criDmg", base, &BattlerAttribute::criDmgBase},
                                            {"hpGrowth", growth, &Growth::hpGrowUp1},
                                            {"hpRise", growth, &Growth::hpGrowUp2},
                                            {"mpGrowth", growth, &Growth::mpGrowUp1},
                                            {"mpRise", growth, &Growth::mpGrowUp2},
                                            {"atkGrowth", growth, &Growth::atkGrowUp1},
                                            {"atkRise", growth, &Growth::atkGrowUp2},
                                            {"defGrowth", growth, &Growth::defGrowUp1},
                                            {"defRise", growth, &Growth::defGrowUp2},
                                            {"speedGrowth", growth, &Growth::atkSpdGrowUp},
                                            {"criGrowth", growth, &Growth::criRateGrowUp},
                                            {"criDmgGrowth", growth, &Growth::criDmgGrowUp},
                                            {"breach", &ActorData::breachAttributes}});
}

ActorConfig::ActorConfig()
{
    std::vector<ActorData> actors = ReadActors();
    // Without the hero there is no party.
    if (std::ranges::find(actors, CharacterIndex::zud, &ActorData::index) == actors.end())
        actors.emplace_back().index = CharacterIndex::zud;
    for (ActorData& data : actors)
    {
        data.battlerName = CharacterData::Of(data.index)->Name();
        data.look = NameOf(data.index);
        data.battlerAttribute.hpBase = std::max(data.battlerAttribute.hpBase, 1);
        actorDataDic.emplace(data.index, std::move(data));
    }
    for (const auto& [index, data] : actorDataDic)
        actorDic.emplace(index, std::make_unique<GameActor>(data));
}

static const ReadAtStart atStart([] { ActorConfig::GetInstance(); });

const ActorData* ActorConfig::GetActorData(CharacterIndex index)
{
    const auto& actors = GetInstance().actorDataDic;
    return stage::Find(actors, index);
}

GameActor* ActorConfig::GetGameActor(CharacterIndex index)
{
    const auto& actors = GetInstance().actorDic;
    return GetActorData(index) ? stage::Find(actors, index) : nullptr;
}

void ActorConfig::InitActors()
{
    for (const auto& [index, actor] : GetInstance().actorDic)
        actor->Init();
}

void ActorConfig::LoadActor(Actors saved)
{
    for (const auto& [index, actor] : GetInstance().actorDic)
        if (const ActorData* data = GetActorData(index); data && !saved[index]) // not in the save yet
        {
            CopySaved(GameActor(*data), *actor);
            actor->Init();
        }
    for (auto& [index, actor] : saved)
        if (GameActor* live = GetGameActor(index); live && actor)
            CopySaved(std::move(*actor), *live);
        else if (!live)
            GetInstance().actorDic[index] = std::move(actor);
}
