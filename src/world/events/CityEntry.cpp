#include "world/events/CityEntry.h"

#include "config/names/SceneIndex.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "world/events/MapGate.h"

void CityEntry::LoadCityScene(CityIndex index)
{
    GameParty::CityIndex() = index;
    GameParty::RegionIndex() = GameParty::SubRegionIndex() = 0;
    GameParty::GotoScene(SceneIndex::CityScene);
}

Script CityEntry::Play()
{
    if (const MapGate* gate = MapGate::Before(NameOf(cityIndex)))
        co_await gate->Meet();
    else
        LoadCityScene(cityIndex);
}
