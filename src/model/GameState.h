#pragma once

#include "foundation/Saved.h"
#include "model/DamageInfo.h"
#include "model/GameHalo.h"
#include "model/StateObject.h"

#include <limits>

class GameBattler;

// One stack of a state, as it was put on.
struct StateData
{
    static constexpr int forGood = std::numeric_limits<int>::max();

    int count = 0;
    int duration = 0; // rounds left; forGood if it stays, 0 if its kind has no rounds
    // Where `removeTiming` ends in NeedStart, `duration` falls only once this is set.
    bool stateStart = false;
    // For each count, besides what the kind of state gives.
    std::vector<AttributeEntry> attributeEntries;
    stage::Handle<GameBattler> caster;
    stage::Handle<GameHalo> halo;
    std::vector<float> valueList;

    // The caster isn't saved.
    static constexpr auto SavedFields()
    {
        return Fields(Saved{"count", &StateData::count}, Saved{"duration", &StateData::duration},
                      Saved{"stateStart", &StateData::stateStart},
                      Saved{"attributeEntries", &StateData::attributeEntries}, Saved{"caster", nullptr},
                      Saved{"halo", nullptr}, Saved{"valueList", &StateData::valueList});
    }
    // 0 where none was given.
    float GetValue(std::size_t position) const
    {
        return position < valueList.size() ? valueList[position] : 0;
    }
};

// A state on a unit: boon, bane, shield or mark.
class GameState
{
public:
    explicit GameState(StateIndex index_ = {});
    virtual ~GameState() = default;
    GameState(const GameState&) = delete;
    GameState& operator=(const GameState&) = delete;

    StateIndex index;
    const StateObject* stateObject;
    std::vector<StateData> stateDatas; // the oldest first

    virtual int Count() const;
    // What it adds to one of its bearer's attributes.
    virtual float GetExtraAttr(AttributeType type) const;

    StateRemoveTiming removeTiming() const { return stateObject->removeTiming; }
    int maxCount() const { return stateObject->maxCount; }
    int duration() const { return stateObject->duration; }
    // Rounds that the longest stack has left.
    int currentDuration() const;
    // Whether rounds alone take it away.
    bool Passes() const;
    std::string Name() const { return stateObject->Name(); }
    // With its numbers filled in.
    std::string Description() const;
    // Whoever put it on last; nullptr if that is unknown.
    GameBattler* GetCaster() const;

    void AddCount(int count, GameBattler* caster, std::vector<AttributeEntry> attributeEntries,
                  std::vector<float> valueList);
    // Takes off so many counts, from the oldest stack on.
    void RemoveCount(int count);

    // Burns and poison hurt at the start of their bearer's turn.
    void OnRoundStart(GameBattler& battler) const;

    // Change the damage of a blow. The first function is for blows by the state's bearer, the others are for
    // blows against them. Shields come last.
    void MakeDamageNotifyStep2(DamageInfo& damageInfo) const;
    void WillInjuredNotify1(const GameBattler& attacker, DamageInfo& damageInfo) const;
    void WillInjuredNotify2(GameBattler& target, DamageInfo& damageInfo) const;
    void WillInjuredNotify3(GameBattler& target, DamageInfo& damageInfo) const;

    // Its bearer has lost it.
    void RemoveCallback(GameBattler& battler) const;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"index", &GameState::index}, Saved{"stateDatas", &GameState::stateDatas},
                      Saved{"Count", &GameState::Count}, Saved{"removeTiming", &GameState::removeTiming},
                      Saved{"maxCount", &GameState::maxCount}, Saved{"duration", &GameState::duration},
                      Saved{"currentDuration", &GameState::currentDuration});
    }
    void Loaded();
};
