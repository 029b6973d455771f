#pragma once

#include "foundation/InstanceBase.h"
#include "model/GameActor.h"

#include <map>

// Everyone who can join the party, as the tables describe them and as they are in this run.
class ActorConfig : public InstanceBase<ActorConfig>
{
public:
    ActorConfig();

    // nullptr for those who never join.
    static const ActorData* GetActorData(CharacterIndex index);
    static GameActor* GetGameActor(CharacterIndex index);

    std::map<CharacterIndex, ActorData> actorDataDic;
    std::map<CharacterIndex, std::unique_ptr<GameActor>> actorDic;
};
