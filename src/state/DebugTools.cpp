#include "state/DebugTools.h"

#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/ItemIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "tasks/GameTask.h"
#include "world/events/MapFixedEvent.h"

namespace
{

constexpr int mostPieces = 100; // that one click makes of a kind
constexpr int deepestHell = 12;

// A member by its name or its number.
template <class Enum>
std::optional<Enum> Named(std::string_view text)
{
    int number = 0;
    if (!ReadCell(text, number))
        return Parse<Enum>(text);
    return NameOf(Enum(number)).empty() ? std::nullopt : std::optional(Enum(number));
}

void GivePieces(const std::vector<ItemIndex>& kinds, int count)
{
    GameItemList pieces;
    for (int i = 0; i < std::min(count, mostPieces); i++)
        for (const ItemIndex kind : kinds)
            pieces.push_back(MakeItem(kind));
    GameParty::GainItemList(pieces);
}

bool GiveKind(std::string_view name, int count)
{
    const ItemIndex index = Named<ItemIndex>(name).value_or(ItemIndex::Item_null);
    const ItemData* kind = index == ItemIndex::Item_null ? nullptr : ItemConfig::GetItemData(index);
    if (kind && kind->independent)
        GivePieces({index}, count);
    else if (kind)
        GameParty::GainItem(index, std::min(count, GameItem::ItemMaxCount));
    return kind != nullptr;
}

bool GiveSuit(std::string_view name, int count)
{
    const std::optional<SuitType> suit = Named<SuitType>(name);
    if (!suit || ItemConfig::GetSuitParts(*suit).empty())
        return false;
    GivePieces(ItemConfig::GetSuitParts(*suit), count);
    return true;
}

std::optional<GameTaskIndex> TaskNamed(std::string_view text)
{
    const std::optional<GameTaskIndex> task = Named<GameTaskIndex>(text);
    if (!task)
        ToastManager::ShowToast("taskIndex 异常");
    return task;
}

} // namespace

void DebugTools::GiveItem(std::string_view name, int count)
{
    if (count < 1)
        return;
    if (name.ends_with("套") && !name.ends_with("手套"))
        ToastManager::ShowToast(GiveSuit(name, count) ? "套装获取成功！" : "套装不存在！");
    else
        ToastManager::ShowToast(GiveKind(name, count) ? "物品获取成功！" : "物品不存在！");
}

void DebugTools::TimeElapse(int steps)
{
    GameParty::TimeElapse(std::max(0, std::min(steps, GameConfig::IntMax - GameParty::Time())));
}

void DebugTools::AcceptTask(std::string_view task)
{
    if (const auto index = TaskNamed(task))
        GameParty::AcceptTask(std::make_shared<GameTask>(*index));
}

void DebugTools::CompleteTask(std::string_view task)
{
    if (const auto index = TaskNamed(task))
        GameParty::CompleteTask(*index);
}

void DebugTools::SetBreachCount(int count)
{
    for (GameActor* member : GameParty::GameBattlers())
        member->breachCount = std::max(member->breachCount, std::min(count, GameActor::GetMaxBreach()));
}

void DebugTools::SetLevel(int level)
{
    constexpr int highest = GameActor::GetMaxLevel(GameActor::GetMaxBreach());
    for (GameActor* member : GameParty::GameBattlers())
        member->level = std::max(member->level, std::min(level, highest));
}

void DebugTools::SetSkillLevel(int level)
{
    SetLevel(level);
    for (const GameActor* member : GameParty::GameBattlers())
        for (const GameSkillPtr& skill : member->GetActiveSkill())
            if (!skill->IsAttack())
                skill->level = std::clamp(level, 1, skill->skillData->maxLevel);
}

void DebugTools::SetFavorabilityValue(int value)
{
    for (GameCharacter* member : GameParty::GameCharacters())
        member->favorability =
            std::clamp(value, -GameCharacter::FavorabilityMax, GameCharacter::FavorabilityMax);
}

void DebugTools::ClaspMaster()
{
    for (const GameActor* member : GameParty::GameBattlers())
        for (const GameItemPtr& piece : member->equipmentSlots.GetEquipmmentList())
            piece->claspMasterIndex = member->index;
}

void DebugTools::SetStrengthenLevel(int level)
{
    for (const GameActor* member : GameParty::GameBattlers())
        for (const GameItemPtr& piece : member->equipmentSlots.GetEquipmmentList())
            piece->strengthenLevel = std::clamp(level, 0, GameItem::GetMaxStrengthenLevel());
}

void DebugTools::SetFixedEventValue(const std::string& key, int value)
{
    MapFixedEvent::mapEventDatas[key] = value;
}

void DebugTools::SetDifficult(int level)
{
    GameParty::partyData->level = std::clamp(level, 0, deepestHell);
}

void DebugTools::RefreshCharacterData()
{
    for (const auto& [index, person] : CharacterConfig::GetInstance().characterDic)
        person->dataValue1 = 0;
}

void DebugTools::RefreshShopItems()
{
    GameParty::RefreshAllPrestigeItems();
    GameParty::RefreshAllShopItems();
}
