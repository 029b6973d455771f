#include "content/EnemyData.h"

#include "Random.h"
#include "config/names/EnemyIndex.h"
#include "config/registries/DifficultySetting.h"
#include "content/EnemyDrops.h"
#include "content/EnemyGroup.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "foundation/telling/GameRewards.h"
#include "model/GameItem.h"

// The attributes of one enemy of this kind. `stray` is called for each attribute and returns how far it
// differs, from -1 to 1.
template <class Stray>
static BattlerAttribute Single(const EnemyData& data, int difficulty, Stray stray)
{
    using namespace DifficultySetting;
    // The story's first brawl is spared the extras.
    const bool extras = data.index != EnemyIndex::恶霸;
    const auto strayed = [&](float scope, auto value)
    {
        return (scope * stray() + 1) * static_cast<float>(value);
    };

    const EnemyExtraData& scope = data.extraData;
    BattlerAttribute single = data.battlerAttribute;
    single.hpBase = Round(HpRate(difficulty) * strayed(scope.hpScope, single.hpBase));
    single.mpBase = Round(strayed(scope.mpScope, single.mpBase));
    single.atkBase = Round(AtkRate(difficulty) * strayed(scope.atkScope, single.atkBase) +
                           (extras ? AtkExtra(difficulty) : 0));
    single.defBase = Round(DefRate(difficulty) * strayed(scope.defScope, single.defBase) +
                           (extras ? DefExtra(difficulty) : 0));
    single.atkSpd = strayed(scope.atkSpdScope, single.atkSpd);
    single.criBase = strayed(scope.cirScope, single.criBase);
    single.dmgReduce = DmgReudce(difficulty);
    single.burnDamageReduce = BurnDmgReudce(difficulty);
    return single;
}

std::string_view EnemyData::GradeString() const
{
    return grade == EnemyGrade::BOSS ? "BOSS" : grade == EnemyGrade::Elite ? "精英" : "普通";
}

std::string EnemyData::GradeColorString() const
{
    return CommonTools::GetColorTextString(EnemyGroup::GetEnemyColor(grade), GradeString());
}

BattlerAttribute EnemyData::GetRandomAttribute(int difficulty) const
{
    BattlerAttribute single = Single(*this, difficulty, [] { return stage::Random::Float(-1, 1); });
    single.phyDmgAddition = DifficultySetting::PhyDmgAddition(difficulty);
    single.strengthPoint.fullStrengthenPoint = DifficultySetting::FullStrengthen(difficulty);
    return single;
}

BattlerAttribute EnemyData::GetMaxAttribute(int difficulty) const
{
    return Single(*this, difficulty, [] { return 1.f; });
}

BattlerAttribute EnemyData::GetMinAttribute(int difficulty) const
{
    return Single(*this, difficulty, [] { return -1.f; });
}

std::vector<EnemyDropItem> EnemyData::GetDorpItems() const
{
    std::vector<EnemyDropItem> items = EnemyDrops::GetInstance().Of(originIndex);
    if (mutantFlag)
    {
        const std::vector<EnemyDropItem> once = items;
        items.insert(items.end(), once.begin(), once.end());
    }
    return items;
}

GameRewards EnemyData::GetRewards(float dropRate) const
{
    GameRewards rewards{.gold = gold, .exp = exp};
    for (const EnemyDropItem& drop : GetDorpItems())
    {
        const float chance = drop.probability * dropRate;
        if (stage::Random::Float() >= chance && chance < 1)
            continue;
        if (const auto drawn = RandomSelectManager::GetRandomIndex(drop.dropEntries))
            rewards.items.push_back(
                MakeItem(drop.dropEntries[*drawn].itemIndex, drop.dropEntries[*drawn].count));
    }

    constexpr float marked = 0.35f;
    for (const GameItemPtr& item : rewards.items)
        if (mutantFlag && item->itemType() == ItemType::装备 && stage::Random::Float() < marked)
            item->mutantAtrribute = MutantAtrribute::GetRandomMutantAttribute();
    return rewards;
}
