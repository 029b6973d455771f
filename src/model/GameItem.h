#pragma once

#include "config/CharacterIndex.h"
#include "content/ItemData.h"
#include "foundation/Action.h"
#include "foundation/FunctionRef.h"
#include "model/MutantAtrribute.h"
#include "model/RandomAttrData.h"
#include "skills/GameSkill.h"

#include <memory>
#include <optional>

class GameActor;
class GameCharacter;
class GameItem;

// Bag, worn equipment, shops and tasks mean the very same piece, not one like it.
using GameItemPtr = std::shared_ptr<GameItem>;
using GameItemList = std::vector<GameItemPtr>;

// Something owned: a stack of one kind, or a single piece with a history of its own.
class GameItem
{
public:
    static constexpr int ItemMaxCount = 99999;

    explicit GameItem(ItemIndex itemIndex_ = ItemIndex::Item_null, int count_ = 1, int tempPrice_ = 0);
    GameItem(const GameItem&) = delete;
    GameItem& operator=(const GameItem&) = delete;

    ItemIndex itemIndex;
    int count;         // below 0 without end
    int tempPrice = 0; // a shop's own price; 0 for the usual one
    const ItemData* itemData;

    // Only single pieces have what follows.
    bool isUnique = false;
    std::vector<RandomAttrData> randomDatas;
    std::vector<RandomAttrData> mythRandomDatas;
    std::vector<AttributeEntry> randomAttrList; // what the affixes come to
    std::vector<AttributeEntry> mythRandomAttrList;
    std::optional<MutantAtrribute> mutantAtrribute;
    int strengthenLevel = 0;
    CharacterIndex claspMasterIndex = CharacterIndex::Null;
    GameItemPtr mythItem; // the piece of myth that lives in this one
    float extraValue = 0; // what its skills have gathered
    bool locked = false;

    ItemType itemType() const { return itemData->type; }
    int level() const { return itemData->level; }
    int grade() const { return itemData->grade; }
    std::string Name() const { return itemData->Name(); }
    std::string ColorName() const { return itemData->ColorName(); }

    bool IsMyth() const;
    // Whose myth it has: its own, or that of the piece living in it.
    const GameItem* GetMythItem() const;
    float GetExtraAttr(AttributeType type) const;
    bool CheckEquipConditions(const GameActor& actor) const;
    bool CanUse() const;

    const std::vector<GameSkillPtr>& GetSkillList() const;
    // With those of its bond to a master and of its myth.
    void EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const;
    std::vector<GameSkillPtr> GetAllSkillList() const;

    // To and from bags, shops and other lists. Stacks of one kind and price become one.
    static void GainItem(GameItemList& list, const GameItemPtr& item, bool needSort = false);
    static void GainItemList(GameItemList& list, const GameItemList& items, bool needSort = true);
    static void LoseItem(GameItemList& list, const GameItemPtr& item, bool checkTempPrice = false);
    static void LoseItemList(GameItemList& list, const GameItemList& items, bool checkTempPrice = false);

private:
    struct Skills
    {
        std::vector<GameSkillPtr> own, claspMaster, myth;
    };
    const Skills& MadeSkills() const;
    void MakeRandomAttrList();

    mutable std::unique_ptr<Skills> skills; // made when somebody first asks
};

inline GameItemPtr MakeItem(ItemIndex index, int count = 1)
{
    return std::make_shared<GameItem>(index, count);
}
