#pragma once

#include "foundation/InstanceBase.h"
#include "model/GameActor.h"

#include <map>

// Everyone who can join the party, as the tables describe them and as they are in this run.
class ActorConfig : public InstanceBase<ActorConfig>
{
public:
    using Actors = std::map<CharacterIndex, std::unique_ptr<GameActor>>;

    ActorConfig();

    // nullptr for those who never join.
    static const ActorData* GetActorData(CharacterIndex index);
    static GameActor* GetGameActor(CharacterIndex index);

    // For a new run: puts on their first equipment and heals them.
    static void InitActors();
    // Copies the saved fields onto the live actors, whom others point to. Unknown ones are kept for the next
    // save.
    static void LoadActor(Actors saved);

    std::map<CharacterIndex, ActorData> actorDataDic;
    Actors actorDic;
};
