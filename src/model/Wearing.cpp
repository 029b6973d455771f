#include "model/GameActor.h"

#include "config/names/CharacterIndex.h"
#include "foundation/effects/AudioPlayer.h"
#include "model/Refuse.h"
#include "state/PartyBag.h"
#include "state/saves/SaveFields.h"

#include <algorithm>

// How companions put their equipment on and take it off.

bool GameActor::CanEquipItem(const GameItem& item, bool showToast, bool ignoreClaspMaster) const
{
    if (!item.IsEquipment())
        return false;
    if (!item.CheckEquipConditions(*this))
        return Refuse("该装备当前角色不可用！", showToast);
    if (!ignoreClaspMaster && item.claspMasterIndex != CharacterIndex::Null && item.claspMasterIndex != index)
        return Refuse("该装备已认主，其他角色无法装备！", showToast);
    const auto& weapons = actorData().weaponTypes;
    if (item.itemData->equipmentType == EquipmentType::武器 &&
        std::ranges::find(weapons, item.itemData->weaponType) == weapons.end())
        return Refuse("该武器当前角色不可用！", showToast);
    if (item.IsMyth())
        return Refuse("神话装备无法直接装备，需要赋神到其他装备上！", showToast);
    return true;
}

bool GameActor::EquipmentAdd(GameItemPtr item, bool showToast)
{
    if (!CanEquipItem(*item, showToast))
        return false;
    if (!GameParty::Has(*item))
        return Refuse("目标装备缺失！", showToast);
    const GameItemPtr previous = equipmentSlots.GetEquipment(item->itemData->equipmentType);
    GameParty::LoseItem(item);
    equipmentSlots.addEquipment(item);
    if (previous)
        GameParty::GainItem(previous);
    RecoverAll(false);
    AudioPlayer::PlayBGS("UI音效/装备音效");
    return true;
}

bool GameActor::EquipmentRemove(EquipmentType type)
{
    const GameItemPtr item = equipmentSlots.GetEquipment(type);
    if (!item)
        return false;
    equipmentSlots.removeEquipment(type);
    GameParty::GainItem(item);
    RecoverAll(false);
    AudioPlayer::PlayBGS("UI音效/装备音效");
    return true;
}

bool GameActor::EquipmentRemove(const GameItem& item)
{
    return equipmentSlots.Wears(item) && EquipmentRemove(item.itemData->equipmentType);
}

GameItemList GameActor::HandBackLoans()
{
    GameItemList lent;
    const std::vector<ItemIndex>& own = actorData().initialEquipment;
    const auto isOwn = [&](const GameItem& item)
    {
        // The tables' first equipment may have changed since the run began. Such plain pieces are found
        // nowhere, so these count as their own too.
        const bool isPlain = item.grade() == 1 && item.itemData->isPeculiar;
        return isPlain || std::ranges::find(own, item.itemIndex) != own.end();
    };
    for (const GameItemPtr& item : equipmentSlots.GetEquipmmentList())
        if (!isOwn(*item))
        {
            equipmentSlots.removeEquipment(item->itemData->equipmentType);
            lent.push_back(item);
        }
        else if (item->mythItem)
            lent.push_back(std::exchange(item->mythItem, nullptr));
    for (SoulStoneSlot& socket : soulStoneSlots)
        if (socket.soulStone)
            lent.push_back(std::exchange(socket.soulStone, nullptr));
    return lent;
}

std::unique_ptr<GameActor> GameActor::CopyWearing(const GameItemPtr& item) const
{
    auto copy = std::make_unique<GameActor>(actorData());
    CopySaved(*this, *copy);
    copy->equipmentSlots.addEquipment(item);
    copy->RecoverAll(false);
    return copy;
}
