#include "model/SoulStoneSlot.h"

#include "foundation/effects/AudioPlayer.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"

void SoulStoneSlot::SetSoulStone(const GameItemPtr& newSoulStone)
{
    if (newSoulStone && (newSoulStone->itemType() != ItemType::魂石 ||
                         newSoulStone->itemData->soulStoneType == SoulStoneType::Null))
    {
        ToastManager::ShowToast("该物品无法嵌入魂石孔！");
        return;
    }
    if (newSoulStone && !GameParty::Has(*newSoulStone))
    {
        ToastManager::ShowToast("物品缺失！");
        return;
    }
    const GameItemPtr previous = std::exchange(soulStone, newSoulStone);
    if (newSoulStone)
        GameParty::LoseItem(newSoulStone);
    if (previous)
        GameParty::GainItem(previous);
    AudioPlayer::PlayBGS("UI音效/装备音效");
}
