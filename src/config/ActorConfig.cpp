#include "config/ActorConfig.h"

ActorConfig::ActorConfig()
{
    for (const auto& [index, data] : actorDataDic)
        actorDic.emplace(index, std::make_unique<GameActor>(data));
}

const ActorData* ActorConfig::GetActorData(CharacterIndex index)
{
    const auto& actors = GetInstance().actorDataDic;
    const auto actor = actors.find(index);
    return actor == actors.end() ? nullptr : &actor->second;
}

GameActor* ActorConfig::GetGameActor(CharacterIndex index)
{
    const auto& actors = GetInstance().actorDic;
    const auto actor = actors.find(index);
    return actor == actors.end() ? nullptr : actor->second.get();
}
