#pragma once

#include "config/ItemCount.h"
#include "config/Names.h"
#include "config/names/ItemType.h"
#include "content/ItemData.h"
#include "foundation/Action.h"
#include "foundation/FunctionRef.h"
#include "foundation/Saved.h"
#include "model/MutantAtrribute.h"
#include "model/RandomAttrData.h"

#include <memory>
#include <optional>
#include <string>

class GameActor;
class GameCharacter;
class GameItem;
class GameSkill;

// Bag, worn equipment, shops and tasks share one object for a piece. An equal copy is another piece.
using GameItemPtr = std::shared_ptr<GameItem>;
using GameItemList = std::vector<GameItemPtr>;
using GameSkillPtr = std::shared_ptr<GameSkill>;

// Something owned: a stack of one kind, or a single piece with a history of its own.
class GameItem : public std::enable_shared_from_this<GameItem>
{
public:
    static constexpr int ItemMaxCount = 99999;

    // A single piece draws its affixes here, and its count is always 1.
    explicit GameItem(ItemIndex itemIndex_ = none<ItemIndex>, int count_ = 1, int tempPrice_ = 0);
    GameItem(const GameItem&) = delete;
    GameItem& operator=(const GameItem&) = delete;

    ItemIndex itemIndex;
    int count;     // below 0: unlimited
    int tempPrice; // a shop's own price; 0 for the usual one
    const ItemData* itemData;

    // Only single pieces have what follows.
    bool isUnique = false;
    std::vector<RandomAttrData> randomDatas;
    std::vector<RandomAttrData> mythRandomDatas;
    std::vector<AttributeEntry> randomAttrList; // what the affixes come to
    std::vector<AttributeEntry> mythRandomAttrList;
    std::optional<MutantAtrribute> mutantAtrribute;
    int strengthenLevel = 0;
    CharacterIndex claspMasterIndex = none<CharacterIndex>; // whom it is bound to; nobody else can wear it
    GameItemPtr mythItem;                                   // the mythic piece granted to this one
    float extraValue = 0;                                   // what its skills have gathered
    bool locked = false;

    ItemType itemType() const { return itemData->type; }
    int level() const { return itemData->level; }
    int grade() const { return itemData->grade; }
    bool independent() const { return itemData->independent; }
    bool IsEquipment() const { return itemType() == ItemType::装备; }
    std::string Name() const { return itemData->Name(); }
    std::string ColorName() const { return itemData->ColorName(); }
    std::string GetCountString() const;
    std::string GetColorTypeString() const;
    // Its name and count, for players to read.
    std::string GetString() const;
    static std::string GetItemsString(const GameItemList& items, bool lines = false);
    int GetPrice() const { return tempPrice > 0 ? tempPrice : itemData->price; }
    int GetPrestigePrice() const;

    // What it adds to an attribute of whoever wears it.
    float GetExtraAttr(AttributeType type) const;
    std::optional<AttributeEntry> GetMutantAttribute() const;
    // Only a part of what GameActor::CanEquipItem asks.
    bool CheckEquipConditions(const GameActor& actor) const;
    bool IsMyth() const;
    // The mythic piece whose bonuses it gives: itself or `mythItem`; nullptr if neither is one.
    GameItemPtr GetMythItem() const;

    const std::vector<GameSkillPtr>& GetSkillList() const;
    // Its skills for a master, and those of its own myth, whether they hold now or not.
    const std::vector<GameSkillPtr>& GetClaspMasterSkills() const { return MadeSkills().claspMaster; }
    const std::vector<GameSkillPtr>& GetMythSkills() const { return MadeSkills().myth; }
    // All its skills that hold now: also those for its master, if it has one, and of its myth.
    void EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const;
    std::vector<GameSkillPtr> GetAllSkillList() const;

    // Whether it can be used in battle. Use is for outside battle, and has rules of its own.
    bool CanUse() const;
    bool IsBreachStone() const;
    bool CanAsGift() const { return itemType() >= ItemType::钱财 && itemType() <= ItemType::玩物; }
    // The favour that it wins as a present, drawn anew at each call.
    float GetFavorabilityValue() const;
    void LockSwitch();
    // Outside battle. What is used up leaves the bag. The action hears whether there was an effect.
    void Use(GameCharacter* character, Action<bool> action);

    // What can be done to a piece. The functions named Did… do it, and the party pays. If they can't, they
    // change nothing and return false. If something is missing, a toast says so.
    static constexpr int GetMaxStrengthenLevel() { return 20; }
    bool CanStrengthen() const { return IsEquipment(); }
    int GetStrengthenGold() const;
    GameItemList GetStrengthenMaterials() const;
    bool DidStrengthen();
    static float GetStrengthenAdditionValue(int strengthenLevel, const AttributeEntry& entry);

    bool CanResolve() const
    {
        return itemData->salability && (IsEquipment() || itemType() == ItemType::魂石) &&
               (!mythItem || mythItem->CanResolve());
    }
    // The materials that taking it apart gives.
    GameItemList GetResolveMaterials() const;

    bool CanReforge() const { return IsEquipment(); }
    bool CanReforgeWithItem(const GameItemPtr& material) const;
    // Takes over affixes from another piece of its kind, which is lost. `choices` has a 1 at their places.
    bool DidReforge(const GameItemPtr& material, const std::vector<int>& choices);
    // Draws anew the affixes at places that aren't locked.
    void refreshRandomDatas(const std::vector<bool>& locks);
    // Gives it back affixes that it had before.
    void SetRandomDatas(std::vector<RandomAttrData> datas);

    bool CanClaspMaster() const { return itemData->CanClaspMaster(); }
    GameItemList GetClaspMasterMaterials() const;
    // Doesn't ask whether they can wear it.
    bool DidClaspMaster(CharacterIndex character);

    // Nothing if the levels differ. Neither this nor DidMutantTransfer asks whether `target` is equipment.
    GameItemList GetMutantTransferMaterials(const GameItem& target) const;
    // Moves its mutantAtrribute to `target`, whose own is lost.
    bool DidMutantTransfer(GameItem& target);

    // Whether both are equipment for the same slot and, if weapons, of the same type.
    static bool IsSameType(const GameItem& a, const GameItem& b);
    static GameItemList GetMythGrantMaterials(const GameItem* target);
    bool CanMythGrant(const GameItem* target, bool showToast) const;
    // Moves this piece's myth to `target`, and takes the materials for it. A piece that is a myth itself is
    // used up. A myth that `target` had returns to the bag. If the owner of `target` couldn't wear it any
    // more, asks the player first; taking it off is left to the caller.
    void MythGrant(const GameItemPtr& target, bool showToast, Action<bool> callback);

    // To and from bags, shops and other lists. Stacks of one kind and price become one; if there is
    // none yet, `item` itself goes into the list. An unlimited stack can't be gained: push it into the list.
    static void GainItem(GameItemList& list, const GameItemPtr& item, bool needSort = false);
    static void GainItemList(GameItemList& list, const GameItemList& items, bool needSort = true);
    static void LoseItem(GameItemList& list, const GameItemPtr& item, bool checkTempPrice = false);
    static void LoseItemList(GameItemList& list, const GameItemList& items, bool checkTempPrice = false);

    // Screens that open from the bag.
    static void ShowConvey();
    static void ShowMythMake();

    static constexpr auto SavedFields()
    {
        return Fields(
            Saved{"itemIndex", &GameItem::itemIndex}, Saved{"count", &GameItem::count},
            SavedOrNull{"randomDatas", &GameItem::randomDatas},
            SavedOrNull{"mythRandomDatas", &GameItem::mythRandomDatas},
            Saved{"extraValue", &GameItem::extraValue}, Saved{"mutantAtrribute", &GameItem::mutantAtrribute},
            Saved{"strengthenLevel", &GameItem::strengthenLevel},
            Saved{"claspMasterIndex", &GameItem::claspMasterIndex}, Saved{"tempPrice", &GameItem::tempPrice},
            Saved{"mythItem", &GameItem::mythItem}, Saved{"locked", &GameItem::locked},
            Saved{"isUnique", &GameItem::isUnique}, Saved{"independent", &GameItem::independent});
    }
    void Loaded();

private:
    struct Skills
    {
        std::vector<GameSkillPtr> own, claspMaster, myth;
    };
    const Skills& MadeSkills() const;
    void FindItemData();
    void MakeUnique();
    void MakeRandomAttrList();

    bool UseMedicine(GameActor& actor);
    bool TakePill(GameActor& actor);
    bool RestoreStamina();
    void Grant(GameItem& target);

    mutable std::unique_ptr<Skills> skills; // made when somebody first asks
};

GameItemPtr MakeItem(ItemIndex index, int count = 1);
GameItemList MakeItemList(const std::vector<ItemCount>& counts);
