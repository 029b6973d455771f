#include "model/GameItem.h"

#include "Log.h"
#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "foundation/telling/GameRewards.h"
#include "model/GameActor.h"
#include "state/PartyPurse.h"

#include <algorithm>

GameItem::GameItem(ItemIndex itemIndex_, int count_, int tempPrice_)
    : itemIndex(itemIndex_), count(count_), tempPrice(tempPrice_)
{
    FindItemData();
    MakeUnique();
}

void GameItem::Loaded()
{
    FindItemData();
    strengthenLevel = std::clamp(strengthenLevel, 0, GetMaxStrengthenLevel());
    if (isUnique)
        MakeRandomAttrList();
    else
        MakeUnique();
    if (mutantAtrribute && !mutantAtrribute->GetAttributeEntry(level()))
        stage::Log::Error("异变不存在 index = ", mutantAtrribute->index);
    skills.reset();
}

void GameItem::FindItemData()
{
    itemData = ItemConfig::GetItemData(itemIndex);
    if (itemData)
        return;
    // It keeps its `itemIndex`, so that it is back once its row in the table has been repaired.
    stage::Log::Error("物品不存在 index = ", static_cast<int>(itemIndex));
    itemData = ItemConfig::GetItemData(ItemIndex::Item_null);
}

static std::vector<RandomAttrData> Roll(const std::vector<RandomAttrType>& pools)
{
    std::vector<RandomAttrData> rolls;
    rolls.reserve(pools.size());
    for (const RandomAttrType pool : pools)
        rolls.push_back(RandomAttrEntry::GetRandomAttributeData(pool));
    return rolls;
}

void GameItem::MakeUnique()
{
    if (!independent())
        return;
    isUnique = true;
    count = 1;
    randomDatas = Roll(itemData->randomAttrTypeList);
    mythRandomDatas = Roll(itemData->mythRandomAttrList);
    MakeRandomAttrList();
}

static std::vector<AttributeEntry> Rolled(const std::vector<RandomAttrType>& pools,
                                          const std::vector<RandomAttrData>& datas)
{
    std::vector<AttributeEntry> entries;
    for (std::size_t i = 0; i < std::min(pools.size(), datas.size()); i++)
        if (const auto entry = RandomAttrEntry::GetAttributeEntry(pools[i], datas[i]))
            entries.push_back(*entry);
    return entries;
}

void GameItem::MakeRandomAttrList()
{
    randomAttrList = Rolled(itemData->randomAttrTypeList, randomDatas);
    mythRandomAttrList = Rolled(itemData->mythRandomAttrList, mythRandomDatas);
}

std::string GameItem::GetCountString() const
{
    if (independent())
        return "";
    return count < 0 ? "∞" : NumberText(count);
}

std::string GameItem::GetColorTypeString() const
{
    return CommonTools::GetColorTextString(GameConfig::GetItemColor(grade()), NameOf(itemType()));
}

std::string GameItem::GetString() const
{
    return ColorName() + "x" + NumberText(count);
}

std::string GameItem::GetItemsString(const GameItemList& items, bool lines)
{
    std::string text;
    for (const GameItemPtr& item : items)
        text += (text.empty() ? "" : lines ? "\n" : "、") + item->GetString();
    return text;
}

int GameItem::GetPrestigePrice() const
{
    return Round(static_cast<float>(itemData->prestigePrice) * GameParty::GetPrestigeDiscount());
}

bool GameItem::IsMyth() const
{
    return itemType() == ItemType::装备 &&
           (!itemData->mythData.IsEmpty() || !itemData->mythRandomAttrList.empty() ||
            static_cast<int>(itemIndex) > 4300);
}

GameItemPtr GameItem::GetMythItem() const
{
    if (IsMyth())
        return std::const_pointer_cast<GameItem>(shared_from_this());
    return mythItem && mythItem->IsMyth() ? mythItem : nullptr;
}

float GameItem::GetExtraAttr(AttributeType type) const
{
    float total = 0;
    const auto add = [&](const auto& entries)
    {
        for (const AttributeEntry& entry : entries)
            if (entry.type == type)
                total = AttributeEntry::Addition(total, entry.value, type);
    };
    for (const AttributeEntry& entry : itemData->baseAttr)
        if (entry.type == type)
            total = AttributeEntry::Addition(total + entry.value,
                                             GetStrengthenAdditionValue(strengthenLevel, entry), type);
    add(itemData->extraAttr);
    add(randomAttrList);
    if (mutantAtrribute)
        if (const auto entry = mutantAtrribute->GetAttributeEntry(level()))
            add(std::initializer_list{*entry});
    if (claspMasterIndex != CharacterIndex::Null)
        add(itemData->claspMasterData.entryList);
    if (const GameItem* myth = IsMyth() ? this : mythItem.get(); myth && myth->IsMyth())
    {
        add(myth->itemData->mythData.entryList);
        add(myth->mythRandomAttrList);
    }
    return total;
}

std::optional<AttributeEntry> GameItem::GetMutantAttribute() const
{
    return IsEquipment() && mutantAtrribute ? mutantAtrribute->GetAttributeEntry(level()) : std::nullopt;
}

bool GameItem::CheckEquipConditions(const GameActor& actor) const
{
    return itemData->CheckEquipConditions(actor.AsWearer()) &&
           (!mythItem || mythItem->CheckEquipConditions(actor));
}

const GameItem::Skills& GameItem::MadeSkills() const
{
    if (skills)
        return *skills;
    const auto make = [this](const std::vector<SkillIndex>& indexes)
    {
        std::vector<GameSkillPtr> made;
        for (const SkillIndex index : indexes)
            made.emplace_back(std::make_shared<GameSkill>(index))->belongItem = const_cast<GameItem*>(this);
        return made;
    };
    skills = std::make_unique<Skills>(make(itemData->skillIndexes), make(itemData->claspMasterData.skillList),
                                      make(itemData->mythData.skillList));
    return *skills;
}

const std::vector<GameSkillPtr>& GameItem::GetSkillList() const
{
    return MadeSkills().own;
}

void GameItem::EachSkill(FunctionRef<void(const GameSkillPtr&)> visit) const
{
    const auto each = [&](const std::vector<GameSkillPtr>& list)
    {
        for (const GameSkillPtr& skill : list)
            visit(skill);
    };
    each(MadeSkills().own);
    if (claspMasterIndex != CharacterIndex::Null)
        each(MadeSkills().claspMaster);
    if (const GameItem* myth = IsMyth() ? this : mythItem.get())
        each(myth->MadeSkills().myth);
}

std::vector<GameSkillPtr> GameItem::GetAllSkillList() const
{
    std::vector<GameSkillPtr> all;
    EachSkill([&](const GameSkillPtr& skill) { all.push_back(skill); });
    return all;
}

void GameItem::GainItem(GameItemList& list, const GameItemPtr& item, bool needSort)
{
    if (!item)
        return;
    if (!item->isUnique)
    {
        const auto stack = std::ranges::find_if(
            list, [&](const GameItemPtr& other)
            { return other->itemIndex == item->itemIndex && other->tempPrice == item->tempPrice; });
        if (stack != list.end())
        {
            if ((*stack)->count >= 0)
                (*stack)->count = static_cast<int>(
                    std::clamp<std::int64_t>(std::int64_t{(*stack)->count} + item->count, 0, ItemMaxCount));
            return;
        }
        if (item->count < 1)
            return;
    }
    const auto behind = [&](const GameItemPtr& other)
    {
        const int own = item->itemData->SortPriority(), others = other->itemData->SortPriority();
        return own > others || (own == others && item->itemIndex < other->itemIndex);
    };
    list.insert(needSort ? std::ranges::find_if(list, behind) : list.end(), item);
}

void GameItem::GainItemList(GameItemList& list, const GameItemList& items, bool needSort)
{
    for (const GameItemPtr& item : items)
        GainItem(list, item, needSort);
}

void GameItem::LoseItem(GameItemList& list, const GameItemPtr& item, bool checkTempPrice)
{
    // Compares with a copy, since `item` may be a reference into the list.
    if (!item || std::erase(list, GameItemPtr(item)) || item->isUnique)
        return;
    const auto stack =
        std::ranges::find_if(list,
                             [&](const GameItemPtr& other)
                             {
                                 return other->itemIndex == item->itemIndex && !other->isUnique &&
                                        (!checkTempPrice || other->tempPrice == item->tempPrice);
                             });
    if (stack == list.end() || (*stack)->count < 0)
        return;
    (*stack)->count = std::clamp((*stack)->count - item->count, 0, ItemMaxCount);
    if ((*stack)->count == 0)
        list.erase(stack);
}

void GameItem::LoseItemList(GameItemList& list, const GameItemList& items, bool checkTempPrice)
{
    // A copy, since the items may be the list itself.
    for (const GameItemPtr& item : GameItemList(items))
        LoseItem(list, item, checkTempPrice);
}

GameRewards operator+(const GameRewards& a, const GameRewards& b)
{
    GameRewards sum{.gold = a.gold + b.gold, .exp = a.exp + b.exp, .prestige = a.prestige + b.prestige};
    for (const GameRewards* part : {&a, &b})
        for (const GameItemPtr& item : part->items)
            // A stack of its own, to which more can be added.
            GameItem::GainItem(
                sum.items,
                item->isUnique ? item
                               : std::make_shared<GameItem>(item->itemIndex, item->count, item->tempPrice),
                true);
    return sum;
}

GameItemPtr MakeItem(ItemIndex index, int count)
{
    return std::make_shared<GameItem>(index, count);
}

GameItemList MakeItemList(const std::vector<ItemCount>& counts)
{
    GameItemList items;
    for (const ItemCount& each : counts)
        items.push_back(MakeItem(each.index, each.count));
    return items;
}
