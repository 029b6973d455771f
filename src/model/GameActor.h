#pragma once

#include "model/ActorData.h"
#include "model/EquipmentSlots.h"
#include "model/GameBattler.h"
#include "model/SoulStoneSlot.h"

// A companion, or one who may become it.
class GameActor : public GameBattler
{
public:
    explicit GameActor(const ActorData& data) : GameBattler(&data), index(data.index) {}

    // However much reduces the damage they take, half of it comes through.
    static constexpr float DmgReduceMax = 0.5f;

    CharacterIndex index;
    int level = 1;
    int breachCount = 0; // breakthroughs; each lets them rise ten levels more
    int exp = 0;         // within the level
    EquipmentSlots equipmentSlots;
    int resonateLevel = 0;                  // of the soul stones
    GameItemList pelletList;                // pills taken
    std::vector<GameSkillPtr> fetterSkills; // of the bonds in this battle

    bool IsActor() const override { return true; }
    std::string Name() const override;
    Sex sex() const;
    Wearer AsWearer() const;
    const ActorData& actorData() const { return static_cast<const ActorData&>(*templateData); }

    float GetExtraAttr(AttributeType type) const override;
    void EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const override;
    void BattleEnd() override;

private:
    float GetGrowth(AttributeType type) const override;
    float GetCap(AttributeType type) const override;

    std::vector<SoulStoneSlot> soulStoneSlots;
};
