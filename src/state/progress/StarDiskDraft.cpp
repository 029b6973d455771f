#include "state/progress/StarDiskDraft.h"

#include "config/names/ItemIndex.h"
#include "config/registries/ItemConfig.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"

namespace
{

constexpr int goldPerPointTakenBack = 20;

int SavedLevel(const StarDiskItem& star)
{
    return StarDiskManager::LevelOf(star.index, GameParty::StarPartyDic());
}

bool Lacks(ItemIndex item)
{
    ToastManager::ShowToast(ItemConfig::GetColorName(item) + "不足！");
    return false;
}

} // namespace

StarDiskDraft::StarDiskDraft() : starDiskDic(GameParty::StarPartyDic()) {}

int StarDiskDraft::FreePoints() const
{
    int points = GameParty::StartPoint();
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
        points -= Level(star) * star.starPointCost;
    return points;
}

bool StarDiskDraft::CanRaise(const StarDiskItem& star) const
{
    return IsOpen(star) && Level(star) < star.maxLevel && FreePoints() >= star.starPointCost;
}

bool StarDiskDraft::CanLower(const StarDiskItem& star) const
{
    const auto holdsItUp = [&](StarDiskIndex index)
    {
        const StarDiskItem& next = StarDiskManager::StarItemDic().at(index);
        return Level(next) >= 1 && next.RequiredLevel(star.index) >= Level(star);
    };
    return Level(star) >= 1 && std::ranges::none_of(star.nextIndexList, holdsItUp);
}

void StarDiskDraft::Raise(const StarDiskItem& star)
{
    if (CanRaise(star))
        starDiskDic[star.index]++;
}

void StarDiskDraft::Lower(const StarDiskItem& star)
{
    if (CanLower(star))
        starDiskDic[star.index]--;
}

bool StarDiskDraft::CheckNeedSave() const
{
    return std::ranges::any_of(StarDiskManager::StarItemDic(), [this](const auto& entry)
                               { return Level(entry.second) != SavedLevel(entry.second); });
}

int StarDiskDraft::GetGoldCost() const
{
    int points = 0;
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
        points += std::max(SavedLevel(star) - Level(star), 0) * star.starPointCost;
    return points * goldPerPointTakenBack;
}

bool StarDiskDraft::Save()
{
    const int price = GetGoldCost();
    if (FreePoints() < 0)
        return Lacks(ItemIndex::星石);
    if (GameParty::Gold() < price)
        return Lacks(ItemIndex::金钱);
    GameParty::GainGold(-price);
    GameParty::StarPartyDic() = starDiskDic;
    StarDiskManager::UpdateAttributeDic();
    for (GameActor* member : GameParty::GameBattlers())
        member->RecoverAll(false);
    return true;
}
