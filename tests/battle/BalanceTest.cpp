#include "battle/Fighting.h"
#include "battle/Regions.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/StateIndex.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/SkillConfig.h"

#include <numeric>

namespace
{

// The tests' parameter is a place in `regions`, or this for the trials.
constexpr int trials = std::size(regions);

class Balance : public Fighting, public testing::WithParamInterface<int>
{
protected:
    Balance()
    {
        const auto known = std::views::keys(ActorConfig::GetInstance().actorDataDic);
        const std::vector everybody(known.begin(), known.end());
        Region party = GetParam() == trials ? AtItsHeight() : Halfway();
        party.company = everybody;
        Muster(party, *this);
    }

    // Between what the party brings to the region and what it leaves with.
    Region Halfway() const
    {
        const Region before = GetParam() > 0 ? regions[GetParam() - 1] : Region{.level = 1};
        Region halfway = region;
        for (const auto figure : {&Region::level, &Region::stars, &Region::strengthened, &Region::myths})
            halfway.*figure = std::midpoint(before.*figure, region.*figure);
        halfway.pelletPrice = before.pelletPrice;
        return halfway;
    }

    Region AtItsHeight() const
    {
        Region party = region;
        party.level = GameActor::GetMaxLevel(GameActor::GetMaxBreach());
        party.strengthened = GameItem::GetMaxStrengthenLevel();
        return party;
    }

    bool IsMet(const EnemyData& kind) const
    {
        return &RegionOf(kind) == &region && (kind.originIndex > region.lastFoe) == (GetParam() == trials);
    }

    // The frailest companion of each role, since a role suffers more from some attackers than from others.
    std::map<BattlerRole, GameActor*> Frailest()
    {
        const auto toughness = [](const GameActor* actor)
        {
            return static_cast<double>(actor->GetMaxHp()) * (actor->GetDef() + 600);
        };
        std::map<BattlerRole, GameActor*> frailest;
        for (GameActor* actor : GameParty::GameBattlers())
        {
            GameActor*& known = frailest[actor->role()];
            if (!known || toughness(actor) < toughness(known))
                known = actor;
        }
        return frailest;
    }

    // The share of the companion's full life that the strongest foe of this kind takes, without a critical
    // hit.
    float ShareTaken(GameActor& companion, const EnemyData& kind, SkillIndex art)
    {
        const SkillData& skill = SkillConfig::GetSkillData(art);
        const bool passes = skill.targetSquareType == TargetSquareType::Space;
        companion.RecoverAll();
        Stage({{&companion, {1, 0}}}, {{kind.index, {0, 0}}});
        companion.removeState(StateIndex::寒霜护盾);
        GameEnemy& foe = Enemy();
        const int missing = kind.GetMaxAttribute(0).atkBase - foe.GetAtkBase();
        foe.AddState(StateIndex::神力符,
                     {{AttributeType::AtkBase, static_cast<float>(missing)}, {AttributeType::CriBase, -1}});
        EXPECT_TRUE(
            Cast(foe, foe.GetSkill(art), {passes ? 2 : std::min(skill.castingScope.maxDistance, 1), 0}));
        const float share =
            static_cast<float>(companion.combatStatistics.hurt) / static_cast<float>(companion.GetMaxHp());
        battle->Escape();
        WaitFor([this] { return !battle; });
        return share;
    }

    const Region& region = regions[std::min(GetParam(), trials - 1)];
};

TEST_P(Balance, NoArtOfAFoeFellsACompanionOfItsRegionFromFullHealth)
{
    const auto frailest = Frailest();
    for (const auto& [index, kind] : EnemyConfig::GetEnemyDataDic())
        for (const SkillIndex art : kind.skillIndexes)
        {
            const SkillData& skill = SkillConfig::GetSkillData(art);
            if (!IsMet(kind) || !skill.isActive || skill.isAttack ||
                skill.effectType != SkillEffectType::Attack)
                continue;
            for (const auto& [role, companion] : frailest)
            {
                const float share = ShareTaken(*companion, kind, art);
                EXPECT_TRUE(share > 0 && share < 1)
                    << NameOf(art) << " of " << NameOf(index) << " takes " << share << " of the life of "
                    << NameOf(companion->index);
            }
        }
}

INSTANTIATE_TEST_SUITE_P(Regions, Balance, testing::Range(0, trials + 1));

int WinsOfTheLastBattle(const Region& party, std::uint64_t tries, int enough)
{
    int wins = 0;
    for (std::uint64_t seed = 1; seed <= tries && wins < enough; seed++)
    {
        Arena arena(seed);
        Muster(party, arena);
        arena.Enter({GameEventType::陆鼎天逃走, 0}, "最终决战");
        PlayOutWithMedicine(party, arena);
        wins += arena.results.at(0) == EventTriggerResult::BattleVictory;
    }
    return wins;
}

// This party nearly always wins; the 20 tries only leave room for bad luck.
TEST(LastBattle, IsWithinReachOfTheLastRegionsParty)
{
    EXPECT_EQ(WinsOfTheLastBattle(std::end(regions)[-1], 20, 4), 4);
}

TEST(LastBattle, IsLostByWhoNeverForged)
{
    Region party = std::end(regions)[-1];
    party.strengthened = party.myths = 0;
    party.draws = 1;
    EXPECT_EQ(WinsOfTheLastBattle(party, 5, 1), 0);
}

} // namespace
