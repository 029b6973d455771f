#pragma once

#include "world/events/FixedEvent.h"

// The tile before a city, a village or a sect. Whoever steps on it goes in, unless a gate is shut.
class CityEntry : public FixedEvent
{
public:
    CityEntry(GridPos pos_, CityIndex cityIndex_) : FixedEvent(pos_), cityIndex(cityIndex_) {}

    const CityIndex cityIndex;

    // Takes the party into the city's street, even if a MapGate is shut.
    static void LoadCityScene(CityIndex index);

private:
    Script Play() override;
};
