#pragma once

#include "Picture.h"
#include "config/Names.h"
#include "foundation/Listeners.h"
#include "model/AttributeEntry.h"

#include <string>
#include <vector>

// Good fortune on the road: for some hours, fights on the world map yield more.
struct PartyBuff
{
    PartyBuffIndex index{};
    int duration = 0; // steps left
    int totalDuration = 0;

    void SetTotalDuration(int value) { duration = totalDuration = value; }
    AttributeEntry attributeEntry() const;
    std::string effectName() const;
    std::string description() const;
    stage::PicturePtr sprite() const;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"index", &PartyBuff::index}, Saved{"duration", &PartyBuff::duration},
                      Saved{"totalDuration", &PartyBuff::totalDuration});
    }
};

// All that the party enjoys now, the oldest first.
struct PartyBuffData
{
    std::vector<PartyBuff> partyBuffs;

    float GetAttributeValue(AttributeType attributeType) const;
    void TimeElapse(int time);

    static constexpr auto SavedFields() { return Fields(Saved{"partyBuffs", &PartyBuffData::partyBuffs}); }
};

namespace GameParty
{

// With the chance `rate`, which grows with the difficulty, grants a random buff and runs the callback.
void AddWorldMapBuff(float rate, Action<const PartyBuff&> callback = {});
float GetWorldMapBuffValue(AttributeType attributeType);
void SendWorldBuffChangeAction();
extern Listeners<> worldMapBuffChangeAction;

} // namespace GameParty
