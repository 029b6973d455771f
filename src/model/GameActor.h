#pragma once

#include "model/ActorData.h"
#include "model/EquipmentSlots.h"
#include "model/GameBattler.h"
#include "model/SoulStoneSlot.h"

// A companion, or somebody who may become one. Each has a single object for a whole run.
class GameActor : public GameBattler
{
public:
    // The cap of each of a companion's reductions: of all, physical, magic, attack and skill damage. Those
    // that apply to the same blow still multiply.
    static constexpr float DmgReduceMax = 0.5f;

    explicit GameActor(const ActorData& data) : GameBattler(&data), index(data.index) {}
    explicit GameActor(CharacterIndex index_ = {});
    // For a new run: puts on their first equipment and heals them.
    void Init();

    CharacterIndex index;
    int level = 1;
    int breachCount = 0; // breakthroughs
    int exp = 0;         // within the level
    EquipmentSlots equipmentSlots;
    int resonateLevel = 0;                  // of the soul stones, up to 5
    GameItemList pelletList;                // pills taken
    std::vector<GameSkillPtr> fetterSkills; // of the bonds that hold in this battle

    bool IsActor() const override { return true; }
    std::string Name() const override;
    const std::string& Look() const override;
    Sex sex() const;
    Wearer AsWearer() const { return {index, role(), sex(), actorData().weaponTypes}; }
    const ActorData& actorData() const { return static_cast<const ActorData&>(*templateData); }

    float GetExtraAttr(AttributeType type) const override;
    void EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const override;
    void BattleEnd() override;

    static constexpr int GetMaxBreach() { return 10; }
    static constexpr int GetMaxLevel(int breachCount) { return breachCount * 10 + 10; }
    int GetMaxLevel() const { return GetMaxLevel(breachCount); }
    int GetLevelUpExp() const { return ActorData::GetLevelUpExp(level); }
    // They have reached their highest level, and gain no experience before the next breakthrough.
    bool NeedsBreach() const { return level >= GetMaxLevel() && breachCount < GetMaxBreach(); }
    // The most experience that they can take in before the next breakthrough.
    int GetMaxAvailableExp() const;
    // The levels that so much experience is worth.
    int GetLevelUpValue(int expValue) const;
    void GainExp(int expValue);
    // Shares the skills of another record of the same companion, with their levels.
    void TakeSkillsFrom(const GameActor& from) { skillInfoList = from.skillInfoList; }
    // What the next breakthrough takes.
    GameItemList GetBreachMaterials() const;
    // Pays for the next breakthrough and makes it, at any level: ask NeedsBreach before. Says so if stones
    // are short.
    bool DidBreach();

    // A refusal says why if `showToast` is set. Pieces come from the bag and go back there. `item` is taken
    // by value, since a reference could point into the bag, which changes.
    bool EquipmentAdd(GameItemPtr item, bool showToast = true);
    bool EquipmentRemove(EquipmentType type);
    bool EquipmentRemove(const GameItem& item);
    // Takes off and returns what others have lent them: the soul stones, equipment that is neither their
    // first nor as plain, and myths granted to the pieces that they keep.
    GameItemList HandBackLoans();
    bool CanEquipItem(const GameItem& item, bool showToast, bool ignoreClaspMaster = false) const;
    // A copy that wears this piece, to compare it. It is recovered as by RecoverAll(false), and has no
    // listeners.
    std::unique_ptr<GameActor> CopyWearing(const GameItemPtr& item) const;

    std::array<SoulStoneSlot, 5>& SoulStoneSlotList() { return soulStoneSlots; }
    const std::array<SoulStoneSlot, 5>& SoulStoneSlotList() const { return soulStoneSlots; }
    std::vector<AttributeEntry> GetSoulStoneEntryList() const;
    std::vector<AttributeEntry> GetResonateEntryList() const;
    // What the next socket and the next level of resonance take. Both name a price even after the last one.
    GameItemList GetUnlockSoulStoneSlotItems() const;
    GameItemList GetResonateLevelUpItems() const;

    static constexpr auto SavedFields()
    {
        return Fields(
            Saved{"index", &GameActor::index}, Saved{"level", &GameActor::level},
            Saved{"breachCount", &GameActor::breachCount}, Saved{"exp", &GameActor::exp},
            Saved{"equipmentSlots", &GameActor::equipmentSlots},
            Saved{"soulStoneSlots", &GameActor::soulStoneSlots},
            Saved{"resonateLevel", &GameActor::resonateLevel}, Saved{"pelletList", &GameActor::pelletList},
            Saved{"skillInfoList", &GameActor::skillInfoList}, Saved{"healthPoint", &GameActor::healthPoint},
            Saved{"magicPoint", &GameActor::magicPoint}, Saved{"ragePoint", &GameActor::ragePoint},
            Saved{"currentPos", &GameActor::currentPos}, Saved{"stateList", &GameActor::stateList});
    }
    void Loaded();

private:
    float GetGrowth(AttributeType type) const override;
    float GetCap(AttributeType type) const override;
    std::vector<GameSkillPtr> MakeSkillList() const override;

    // The stones in open sockets.
    template <class Visit>
    void EachSoulStone(Visit visit) const
    {
        for (const SoulStoneSlot& socket : soulStoneSlots)
            if (socket.isOpen && socket.soulStone)
                visit(*socket.soulStone);
    }
    void EachResonance(FunctionRef<void(const AttributeEntry&)> visit) const;

    std::array<SoulStoneSlot, 5> soulStoneSlots{{{.isOpen = true}, {}, {}, {}, {}}};
    // Every skill that they ever learned, with its level. Only those in `actorData().skillIndexes` take
    // effect.
    mutable std::vector<GameSkillPtr> skillInfoList;
};
