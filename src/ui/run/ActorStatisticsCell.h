#pragma once

#include "Component.h"

class GameCharacter;
struct ActorStatisticsData;

// What one member has done in all battles of the run.
class ActorStatisticsCell : public stage::Component
{
public:
    void ShowStatisticsData(const GameCharacter& member, const ActorStatisticsData& data);
};
